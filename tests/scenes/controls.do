# Uses every widget of the interface once by touch.
wait Controls
picture controls.png
tap Field
type Ada Lovelace
expect Field "Ada Lovelace"
tap Overs
pause 0.3
picture controls-open.png
tap "20 overs"
expect Overs/Caption "20 overs"
tap Switches/Off
wait Switches/Off/On
drag Volume/Track/Knob 100 0
tap "BOWLING"
tap "Twelfth man"
wait Rows/E/On
gone Rows/A/On
hold Stick 0.2
picture controls-used.png
