# Opens the career map, starts a drill and quits it, then starts free practice in the nets.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
tap "CAREER AND MORE"
pause 0.5
tap Both/Career
wait "THE FIRST CLUB"
expect "HIT 2 OF 6 BALLS"
tap "THE DISTRICT SIDE"
expect "Against pace"
tap "THE FIRST CLUB"
tap "PLAY"
expect "REMAINING BALLS: 6/6"
wait Strokes
pause 1
tap Pause
wait "QUIT MATCH"
tap "QUIT MATCH"
wait Panel/Yes
tap Panel/Yes
wait "THE FIRST CLUB"
tap Back
wait "MATCH OF THE DAY"
tap "NETS"
wait "BAT"
tap "BAT"
expect "PLAY AS YOU LIKE"
wait Strokes
pause 2
