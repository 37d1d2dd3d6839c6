# In the next match the user turns the coach off in the settings, and chooses another control for bowling.
wait "MATCH OF THE DAY"
pause 1
tap "QUICK MATCH"
wait "AGAINST"
tap "2"
tap "NEXT"
wait "NEXT"
pause 0.5
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "PLAY"
until "RESUME"
    tap "HEADS"
    tap Choice/Bat
    tap "CONTINUE"
    tap "SKIP"
    tap "PLAY"
    tap Pause
pause 0.5
tap "SETTINGS"
wait Assist/Switch/On
tap Assist/Switch
wait Assist/Switch/Off
tap "SMALL PITCH"
pause 0.5
tap Settings/Header/Back
wait "RESUME"
tap "RESUME"
gone "RESUME"
# The new bowling control appears when the user bowls, which may be only after the user's own innings.
until "LENGTH"
    tap "I AM READY"
    tap Strokes/Stroke after 0.35
    tap "RUN"
    tap "CONTINUE"
    tap "PLAY"
    tap "SKIP"
    tap "GO ON"
    tap Panel/Yes
    tap "NEXT"
