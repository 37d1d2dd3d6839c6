# Chooses a team in the "only batting" mode, starts its first chase and quits it.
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
until "GOT IT"
    tap "PLAY"
    tap "SKIP"
pause 1
expect "SCORE 20 RUNS FROM 12 BALLS"
until "QUIT MATCH"
    tap "GOT IT"
    tap Pause
pause 0.3
tap "QUIT MATCH"
wait "STAY"
pause 0.3
tap "QUIT"
wait "ANOTHER SIDE"
pause 0.5
tap Header/Back
wait "THE WORLD CUPS"
