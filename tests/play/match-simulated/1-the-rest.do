# Five overs that the player leaves to the computer, innings by innings, from the pause; the reward is his all the same.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
wait "INDIA"
tap "QUICK MATCH"
wait "AGAINST"
tap "5"
tap "NEXT"
wait Bench
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "PLAY"
until "COLLECT"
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
    tap "YES"
    tap "NEXT"
    tap Pause after 1
tap "COLLECT"
wait "NEXT"
