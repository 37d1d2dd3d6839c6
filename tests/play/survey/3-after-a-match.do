# The user sees no other request on the day of the survey, not even after a match.
wait "MATCH OF THE DAY"
pause 1
tap "QUICK MATCH"
wait "AGAINST"
tap "2"
tap "NEXT"
wait Bench
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "PLAY"
until "HOME"
    tap "I PLAY ALONE"
    tap "GOT IT"
    tap Innings/Pay
    tap "SIMULATE"
    tap "RESUME" after 0.3
    tap "HEADS"
    tap Choice/Bat
    tap "CONTINUE"
    tap "PLAY"
    tap "SKIP"
    tap "GO ON"
    tap "OPEN"
    tap "COLLECT"
    tap "YES"
    tap "NEXT"
    tap Pause after 1
tap "HOME"
wait "MATCH OF THE DAY"
pause 1
tap "QUICK MATCH"
wait "AGAINST"
tap Home
wait "MATCH OF THE DAY"
