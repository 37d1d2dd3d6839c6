# His first squad, and the gift that he has not taken yet.
wait "YOUR FIRST SQUAD"
wait "CONTINUE"
pause 0.5
tap "CONTINUE"
wait "TAKE IT"
