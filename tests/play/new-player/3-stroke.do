# No welcome any more: he takes guard, aims, strikes and runs. It is closed before the second ball.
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
