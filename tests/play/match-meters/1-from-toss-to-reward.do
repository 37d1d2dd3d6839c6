# A match of two overs with lofted shots only, and with the meters as bowling control.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
wait "INDIA"
tap Settings
wait "Write to us"
tap "CONTROLS"
wait Tabs/Controls/On
tap Bowling/Meters
key escape
wait "QUICK MATCH"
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
    tap Strokes/Loft after 0.35
    tap "RUN"
    tap "STOP" after 0.5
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
