# Starts a quick match. The game is closed in the middle of an over.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 0.5
gone "YOUR MATCH WAITS"
tap "QUICK MATCH"
wait "AGAINST"
tap "NEXT"
wait Bench
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "PLAY"
until "0.2" 200
    tap "HEADS"
    tap Choice/Bat
    tap "GOT IT"
    tap "PLAY"
    tap "SKIP"
    tap "I AM READY"
    tap "CONTINUE"
