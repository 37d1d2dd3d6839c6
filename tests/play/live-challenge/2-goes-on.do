# The game was closed during the live challenge. The attempt stays paid, and its match can be resumed.
wait "MATCH OF THE DAY"
pause 0.5
expect Coins "24950"
tap "LIVE CHALLENGE"
wait "A TRY COSTS"
expect Fee/Value "PAID"
pause 0.5
tap LiveChallenge/Play
wait "GO ON"
pause 0.5
tap "GO ON"
wait "RUN RATE"
pause 0.5
tap "PLAY"
gone "RUN RATE"
