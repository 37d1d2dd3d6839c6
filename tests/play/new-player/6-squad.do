# The user gets the first squad. The game is closed before the user takes the welcome gift.
wait "YOUR FIRST SQUAD"
wait "CONTINUE"
pause 0.5
tap "CONTINUE"
wait "TAKE IT"
