# The game was closed during the match of the daily world cup: the user can resume it, or give it up for a new one.
wait "MATCH OF THE DAY"
pause 0.7
tap "TOURNAMENTS"
pause 0.7
tap "DAILY WORLD CUP"
wait "CUP LEADERBOARD"
pause 0.7
tap "CONTINUE"
wait "GO ON"
pause 0.5
tap "GO ON"
wait "0.1"
gone "POWER PLAY" # the daily world cup is played without power plays
until "0.2" 200
    tap "GOT IT"
    tap "SKIP"
    tap "I AM READY"
    tap "LENGTH" after 0.8
    swipe "DRAW A LINE UP" 0 620
    tap "RELEASE" after 0.5
until "QUIT MATCH" 60
    tap "GOT IT"
    tap Pause
pause 0.5
key escape
gone "QUIT MATCH"
pause 0.5
key escape
wait "QUIT MATCH"
pause 0.5
tap "QUIT MATCH"
wait "STAY"
pause 0.3
expect Quit "You can go on with it later."
tap "QUIT"
wait "CUP LEADERBOARD"
pause 1
tap "CONTINUE"
wait "NEW MATCH"
pause 0.5
tap "NEW MATCH"
wait "CUP LEADERBOARD"
pause 1
tap "CONTINUE"
wait "WORLD CUP MATCH"
pause 0.5
tap Setup/Back
pause 0.5
tap Home
wait "QUICK MATCH"
pause 0.7
tap "QUICK MATCH"
wait "GO ON" # this match was paid before that of the cup
