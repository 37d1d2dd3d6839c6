# After a restart all settings are as the user left them.
wait "QUICK MATCH"
wait "INDIA"
tap Settings
wait "Write to us"
tap "CONTROLS"
wait Batting/Swipe/On
wait Bowling/Meters/On
wait Vibration/Switch/Off
tap "GRAPHICS"
pause 0.5
expect Quality/Value "MEDIUM"
tap "SOUND"
wait Effects/Switch/Off
wait Commentary/Switch/Off
wait Shuffle/Switch/On
wait Music/Switch/Off
tap Back
wait "QUICK MATCH"
