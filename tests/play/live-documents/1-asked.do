# A user with several finished matches is asked to rate the game, and sees no other request on that day. Then the user reads the
# news.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "HOW DO YOU LIKE IT?"
pause 0.5
tap Row/Two
pause 0.3
wait "WHAT SHOULD BE BETTER?"
tap Words
type More rain
pause 0.3
tap Feedback/Send
wait "THANK YOU"
tap "OK"
gone "THANK YOU"
tap News
wait "THE ACADEMY IS OPEN"
pause 0.7
pause 6
tap Cards/Right
pause 1
tap Back
wait "MATCH OF THE DAY"
pause 1
tap "QUICK MATCH"
wait "AGAINST"
