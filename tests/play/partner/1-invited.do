# While a partner broadcasts a match, the user is invited once to watch it.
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
