# The tutorial resumes without the welcome page: the user moves the batsman, aims, hits the ball and runs. The game is closed
# before the second ball.
wait Lessons/Card
tap Crease/Arrows/Right
pause 0.3
tap Crease/Arrows/Left
wait Map/Wanted
drag Aim/Knob -107 -75
gone Lessons/Ring
wait Lessons/Ring
tap Strokes/Stroke
gone Lessons/Card
wait "RUN"
wait Lessons/Ring
tap "RUN"
wait "TAP TO BAT"
