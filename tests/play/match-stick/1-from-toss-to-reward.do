# A match of two overs with the default controls: the thumbstick for batting and the small pitch for bowling.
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
until "COLLECT"
    tap "GOT IT"
    tap "I AM READY"
    tap Strokes/Stroke after 0.35
    tap "RUN"
    tap "LENGTH" after 0.8
    swipe "DRAW A LINE UP" 0 620
    tap "RELEASE" after 0.5
    tap "HEADS"
    tap Choice/Bat
    tap "CONTINUE"
    tap "PLAY"
    tap "SKIP"
    tap "YES"
    tap "HOME"
    tap "GO ON"
    tap Panel/Yes
    tap "OPEN"
    tap "NEXT"
tap "COLLECT"
wait "NEXT"
