# Starts today's match of the daily world cup and plays some balls.
wait "MATCH OF THE DAY"
pause 0.7
tap "TOURNAMENTS"
pause 0.7
tap "DAILY WORLD CUP"
wait "CUP LEADERBOARD"
pause 0.7
tap "CONTINUE"
wait "WORLD CUP MATCH"
pause 0.5
tap "2"
tap "PLAY"
until "0.1" 200
    tap "HEADS"
    tap Choice/Bat
    tap "GOT IT"
    tap "PLAY"
    tap "SKIP"
    tap "I AM READY"
    tap "LENGTH" after 0.8
    swipe "DRAW A LINE UP" 0 620
    tap "RELEASE" after 0.5
