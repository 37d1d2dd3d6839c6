#! --tier 5 --size 480x270
# With the best graphics the match is blurred behind the pause menu. The offscreen game only draws for screenshots, so these steps
# take some.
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
until "RESUME"
    tap "HEADS"
    tap Choice/Bat
    tap "CONTINUE"
    tap "SKIP"
    tap "PLAY"
    tap "GOT IT"
    tap Pause
wait Pause/Match
picture /dev/null
tap "RESUME"
gone "RESUME"
picture /dev/null
until "RESUME"
    tap "GOT IT"
    tap Pause
tap "SETTINGS"
wait "CONTROLS"
picture /dev/null
