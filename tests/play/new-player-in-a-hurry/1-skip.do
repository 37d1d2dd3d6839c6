# A new user skips the rest of the tutorial, and still gets the first squad and the welcome gift.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "WELCOME!"
tap "LET ME TRY"
wait Lessons/Card
hold Crease/Arrows/Right 0.6
hold Crease/Arrows/Left 0.9
wait Map/Wanted
pause 3
tap Lessons/Skip
wait "YOUR FIRST SQUAD"
pause 0.5
tap "CONTINUE"
wait "TAKE IT"
tap "TAKE IT"
gone "TAKE IT"
wait "QUICK MATCH"
