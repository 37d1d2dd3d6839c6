# In a match of five overs the user has each innings simulated from the pause menu, and still gets the reward.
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
