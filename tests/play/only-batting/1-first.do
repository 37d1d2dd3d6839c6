# A side is chosen, its first chase begins, shows what is needed, and is left.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "ONLY BATTING"
pause 0.5
tap "ONLY BATTING"
wait "WHOM DO YOU BAT FOR?"
pause 0.5
tap "INDIA"
wait "ANOTHER SIDE"
expect Foot "Score 20 in 2 overs"
pause 0.3
tap "BAT"
wait "WHO OPENS THE BATTING?"
pause 0.5
tap "PLAY"
wait "SKIP"
tap "SKIP"
wait "GOT IT"
pause 0.5
tap "GOT IT"
pause 1
expect "SCORE"
tap Pause
wait "QUIT MATCH"
pause 0.3
tap "QUIT MATCH"
wait "STAY"
pause 0.3
tap "QUIT"
wait "ANOTHER SIDE"
pause 0.5
tap Header/Back
wait "THE WORLD CUPS"
