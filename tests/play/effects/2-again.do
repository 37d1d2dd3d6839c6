#! --tier 5 --size 480x270
# Draws the blurred match again after a restart, and then the main menu.
wait "MATCH OF THE DAY"
pause 1
tap "QUICK MATCH"
wait "GO ON"
tap "GO ON"
until "RESUME"
    tap "HEADS"
    tap Choice/Bat
    tap "CONTINUE"
    tap "SKIP"
    tap "PLAY"
    tap "GO ON"
    tap "GOT IT"
    tap Pause
wait Pause/Match
picture /dev/null
tap "QUIT MATCH"
wait "LEAVING?"
expect Panel "You can go on with it later."
tap Panel/Yes
wait "MATCH OF THE DAY"
picture /dev/null
