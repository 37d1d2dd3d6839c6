# Resumes a cup match that an older version of the game has saved.
wait "QUICK MATCH"
pause 1
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "THE WORLD CUPS"
pause 0.5
tap "PLAY"
wait "GO ON"
pause 0.5
tap "GO ON"
until "LENGTH" 60
    tap "GOT IT"
    tap "CONTINUE"
expect "4/0"
expect "0.1"
until Result/Line 300
    tap Innings/Pay
    tap "SIMULATE"
    tap "RESUME" after 0.3
    tap "SKIP"
    tap "GO ON"
    tap Pause after 1
