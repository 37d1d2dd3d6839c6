# The pages of the main menu change by a tap on their name or by a swipe, and start over after the last one. The home button leads
# to the first page.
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
