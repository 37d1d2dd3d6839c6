# What is paid for, but has had no ball, waits on the menu, whatever its kind, and one touch leads back to it: here a super over of old.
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
