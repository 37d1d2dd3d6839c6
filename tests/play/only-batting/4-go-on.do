# The chase resumes after the restart with the balls that are left.
wait "MATCH OF THE DAY"
pause 0.5
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "ONLY BATTING"
pause 0.5
tap "ONLY BATTING"
wait "ANOTHER SIDE"
pause 0.5
tap "BAT"
wait "GO ON"
pause 0.5
tap "GO ON"
until Strokes 60
    tap "GOT IT"
pause 1
expect "0.2"
