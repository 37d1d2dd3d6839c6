# A new user's first quick match, with hints from the coach: the user bats, runs and bowls, two overs per innings.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
wait "INDIA"
tap Settings
wait "CONTROLS"
tap "CONTROLS"
tap "METERS"
tap Back
wait "QUICK MATCH"
pause 0.5
tap "QUICK MATCH"
wait "AGAINST"
tap "2"
tap "NEXT"
wait "NEXT"
pause 0.5
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "PLAY"
# The match is paused while the coach speaks. The steps below then do what the coach has explained.
until "GOT IT"
    tap "HEADS"
    tap Choice/Bat
    tap "CONTINUE"
    tap "SKIP"
    tap "PLAY"
pause 1
until "COLLECT" 900
    tap "GOT IT"
    tap "I AM READY"
    tap Stroke/Now after 0.2
    tap "RUN"
    tap "STOP" after 0.5
    tap "CONTINUE"
    tap "PLAY"
    tap "SKIP"
    tap "GO ON"
    tap Panel/Yes
    tap "OPEN"
    tap "YES"
    tap "NEXT"
until "MATCH OF THE DAY"
    tap "COLLECT"
    tap "NEXT"
    tap "NO"
    tap "HOME"
