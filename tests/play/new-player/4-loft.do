# The batting lesson starts again from its beginning, and ends with a lofted shot over the rope. The game is closed before the
# bowling lesson.
wait Lessons/Card
hold Crease/Arrows/Right 0.6
hold Crease/Arrows/Left 0.9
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
tap "TAP TO BAT"
gone Lessons/Ring
wait Lessons/Ring
tap Strokes/Loft
wait "GO ON"
