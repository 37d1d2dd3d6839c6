# A match of two overs in which the user bats and bowls by swipes.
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
tap Batting/Swipe
tap Bowling/Swipe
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
    swipe Swipes 0 -260 after 0.45
    tap "RUN"
    swipe "Swipe up the pitch from where the ball should land" 0 220
    tap "Tap to release in the green" after 0.7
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
