# Resumes a test match that an older version of the game has saved.
wait "QUICK MATCH"
pause 1
tap "CAREER AND MORE"
wait "TEST MATCH"
pause 0.5
tap "TEST MATCH"
wait "GO ON"
pause 0.5
tap "GO ON"
until Strokes/Loft 60
    tap "GOT IT"
    tap "PLAY"
    tap "CONTINUE"
expect "69/5"
expect "10.1"
until "10.3" 200
    tap Strokes/Loft after 0.35
    tap "PLAY"
    tap "SKIP"
    tap "CONTINUE"
