# Where a server keeps the accounts, nobody hands cash over for a payment that takes no money: the store does not offer it, and who
# lacks cash reads where it is won, or what takes coins.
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
# What only takes cash leads to where it is won.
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
