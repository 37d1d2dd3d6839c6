# When a server keeps the accounts, the store does not sell cash, because payments are only simulated. A user without enough cash
# is told how to win it, or what can be bought with coins instead.
wait "QUICK MATCH"
pause 0.5
tap Right/Cash
wait "CASH IS WON"
expect "PRIZE OF EVERY TOURNAMENT"
tap "OK"
gone "CASH IS WON"
tap "QUICK MATCH"
wait "AGAINST"
tap "NEXT"
wait Bench
tap "NEXT"
wait "CHOOSE THE GROUND"
pause 0.5
tap "80"
wait "NOT ENOUGH CASH"
expect "SELLS THIS GROUND FOR COINS"
tap GENERIC_DB/No
gone "NOT ENOUGH CASH"
tap Home
wait "MATCH OF THE DAY"
pause 0.5
tap Right/Store
wait "144000"
expect Shop/Tabs "CARDS"
tap "20"
wait "CONFIRMATION"
tap Buttons/Yes
wait "CONGRATULATIONS!"
tap "OK"
gone "CONGRATULATIONS!"
tap Shop/Tabs/Grounds
wait "15000"
tap "15000"
wait "CONFIRMATION"
tap Buttons/Yes
wait "CONGRATULATIONS!"
tap "OK"
gone "CONGRATULATIONS!"
expect "OWNED"
# If something can only be paid in cash, the user is told how to win cash.
tap Shop/Tabs/Coins
wait "144000"
tap "20"
wait "CONFIRMATION"
tap Buttons/Yes
wait "CONGRATULATIONS!"
tap "OK"
gone "CONGRATULATIONS!"
tap Home
wait "MATCH OF THE DAY"
pause 0.5
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "THE WORLD CUPS"
pause 0.5
tap "MEN'S WORLD CUP 2022"
pause 0.5
tap Enter
wait "ENTER THIS TOURNAMENT?"
pause 0.3
tap "PAY"
gone "ENTER THIS TOURNAMENT?"
tap "PLAY"
wait "TEAM SELECTION"
tap Overs/Tabs/O10
tap "NEXT"
wait "NOT ENOUGH CASH"
tap "GET MORE"
wait "CASH IS WON"
gone "NOT ENOUGH CASH"
tap "OK"
gone "CASH IS WON"
