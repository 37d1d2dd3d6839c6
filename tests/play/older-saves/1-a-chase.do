# Resumes matches that an older version of the game has saved. Classes and members may get new names in the code, but not in the
# saved files.
wait "QUICK MATCH"
pause 1
tap "QUICK MATCH"
wait "GO ON"
pause 0.5
tap "GO ON"
until "LENGTH" 60
    tap "GOT IT"
    tap "CONTINUE"
expect "ENG"
expect "1/0"
expect "0.1"
pause 1
until "COLLECT" 300
    tap Innings/Pay
    tap "SIMULATE"
    tap "RESUME" after 0.3
    tap "SKIP"
    tap "GO ON"
    tap "NEXT"
    tap Pause after 1
tap "COLLECT"
wait "NEXT"
