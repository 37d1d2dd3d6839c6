# The main menu shows a match that is paid for but has not begun, and one tap leads back to it. This works in every mode; here it
# is a historic super over.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 1
gone "YOUR MATCH WAITS"
tap "SUPER OVER"
wait "FLASHBACK"
pause 0.5
tap "FLASHBACK"
wait "TIED MATCHES"
pause 0.7
tap "PLAY"
wait "THE MATCH WAS TIED"
