# Who has rated the game is asked what he plays. He answers, and closes the game before he is paid.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "WHAT DO YOU PLAY MOST?"
pause 0.5
tap "TELL US"
wait "COLLECT"
pause 0.3
