# The game was closed during the task. The attempt stays paid (the coins are unchanged), and its match can be resumed.
wait "MATCH OF THE DAY"
pause 0.5
expect Coins "24960"
tap "CAREER AND MORE"
pause 0.7
tap "ACADEMY"
wait "NEXT DOOR"
pause 1
tap "NEXT DOOR"
wait "GO ON"
pause 0.5
tap "GO ON"
wait "RUN RATE"
pause 0.5
tap "PLAY"
gone "RUN RATE"
