# Where a server keeps the accounts, nobody hands cash over for a payment that takes no money: the store does not offer it.
wait "QUICK MATCH"
pause 0.5
tap Right/Cash
wait "CASH IS WON"
expect "PRIZE OF EVERY TOURNAMENT"
tap "OK"
gone "CASH IS WON"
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
