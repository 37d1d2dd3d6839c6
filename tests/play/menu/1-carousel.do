# The menu's pages turn by their bullets and by a swipe, without end; home leads to the first one.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
expect Eleven/P11/Value "6"
tap "TOURNAMENTS"
wait "ALL TOURNAMENTS"
wait Bullets/Cups/On
pause 0.5
swipe Window -900 0
wait "THE VAULT"
wait Bullets/Careers/On
pause 0.5
swipe Window -900 0
wait "SUPER OVER"
wait Bullets/Today/On
pause 0.5
swipe Window 900 0
wait "TEST MATCH"
wait Bullets/Careers/On
tap Feedback
tap Settings
wait "Write to us"
tap Home
wait "MATCH OF THE DAY"
wait Bullets/Today/On
