# A partner's match is on: he is invited to it once.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "WATCH THE MATCH"
pause 0.5
tap Panel/Close
gone "WATCH THE MATCH"
pause 0.5
tap "QUICK MATCH"
wait "AGAINST"
