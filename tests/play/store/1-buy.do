# Buys one item of every kind. An item that costs too much is refused.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 0.5
tap Right/Cash
wait "RECOMMENDED"
tap Popular/Buy
wait "CONFIRMATION"
expect "NO REAL MONEY"
tap Buttons/Yes
wait "CONGRATULATIONS!"
expect Right/Cash "50"
tap "OK"
pause 3
expect Right/Cash "215"
tap Shop/Tabs/Coins
wait "144000"
tap "480"
wait "CONFIRMATION"
tap Buttons/Yes
wait "NOT BOUGHT"
expect "COSTS MORE THAN YOU HAVE"
tap "OK"
gone "NOT BOUGHT"
tap "20"
wait "CONFIRMATION"
tap Buttons/Yes
wait "CONGRATULATIONS!"
tap "OK"
pause 0.6
pause 3
expect Right/Coins "30000"
expect Right/Cash "195"
tap Shop/Tabs/Grounds
wait "HARBOUR STADIUM"
tap "15000"
wait "CONFIRMATION"
tap Buttons/Yes
wait "CONGRATULATIONS!"
tap "OK"
gone "CONGRATULATIONS!"
expect "OWNED"
expect Right/Coins "15000"
tap Shop/Tabs/Music
wait "NIGHT GAME"
tap "LISTEN"
tap "15"
wait "CONFIRMATION"
tap Buttons/Yes
wait "CONGRATULATIONS!"
tap "OK"
gone "LISTEN"
expect Right/Cash "180"
tap "CARDS"
wait "CLUB PACK"
tap "1500"
wait "CONFIRMATION"
expect Right/Coins "15000"
tap Buttons/Yes
wait "OVERALL"
pause 0.6
expect Opened "3 CARDS"
key escape
gone "OK"
wait "TRAIN"
expect Right/Coins "13500"
expect "3 CARDS"
tap "TRAIN"
wait "TRAINING"
expect "3 POINTS FOR HIS"
key escape
gone "TRAIN"
tap Back
wait "MATCH OF THE DAY"
