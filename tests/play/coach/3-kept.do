# After a restart the match resumes with the changed settings: no coach, and the small pitch for bowling.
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
    tap Pause
pause 0.5
tap "SETTINGS"
wait Assist/Switch/Off
wait Bowling/Pitch/On
pause 0.5
tap Settings/Header/Right/Home
wait "MATCH OF THE DAY"
