# Plays the first balls of a match and takes a screenshot just after the bat has hit one.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
wait "INDIA"
tap "QUICK MATCH"
wait "AGAINST"
tap "2"
tap "NEXT"
wait Bench
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "PLAY"
until "0.1" 200
    tap "GOT IT"
    tap "I AM READY"
    tap "HEADS"
    tap Choice/Bat
    tap "CONTINUE"
    tap "PLAY"
    tap "SKIP"
    tap "GO ON"
    tap "RUN"
    tap Strokes/Stroke after 0.35
until "RUN" 200
    tap "GOT IT"
    tap "I AM READY"
    tap "PLAY"
    tap "SKIP"
    tap "GO ON"
    tap Strokes/Stroke after 0.35
picture match.png
