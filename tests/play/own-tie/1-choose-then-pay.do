# A custom super over is paid for when the user has chosen a team; opening the page costs nothing.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 1
tap "SUPER OVER"
wait "FLASHBACK"
pause 0.5
tap "YOUR OWN TIE"
wait "CHOOSE YOUR SIDE"
pause 1.5
expect Coins "25000"
tap Back
wait "MATCH OF THE DAY"
pause 1
tap "SUPER OVER"
wait "FLASHBACK"
pause 0.5
expect Fee "150"
tap "YOUR OWN TIE"
wait "CHOOSE YOUR SIDE"
pause 1
tap Play
wait "CHOOSE THE GROUND"
expect Coins "24850"
