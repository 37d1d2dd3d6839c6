# A user who has already rated the game is asked in a survey what they play. The game is closed before the reward is collected.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "WHAT DO YOU PLAY MOST?"
pause 0.5
tap "TELL US"
wait "COLLECT"
pause 0.3
