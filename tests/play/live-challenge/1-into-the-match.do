# A new user looks at today's live challenge, goes back, and then starts it.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 0.5
tap "LIVE CHALLENGE"
wait "A TRY COSTS"
expect Fee/Value "50"
pause 0.3
tap Head/Back
gone "A TRY COSTS"
tap "LIVE CHALLENGE"
wait "A TRY COSTS"
pause 0.5
tap LiveChallenge/Play
wait "RUN RATE"
pause 0.5
tap "PLAY"
gone "RUN RATE"
