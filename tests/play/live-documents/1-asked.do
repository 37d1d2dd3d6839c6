# Somebody who has played a while is asked for a rating, reads the news, and answers the survey. He closes the game before he is paid.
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
tap "READ MORE"
tap Back
wait "WHAT DO YOU PLAY MOST?"
pause 0.5
tap "TELL US"
wait "COLLECT"
pause 0.3
