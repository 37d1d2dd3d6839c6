# The welcome begins again, and leads into the match. It is closed while he takes guard.
wait "WELCOME!"
tap "NEXT"
wait "HOW TO SCORE"
tap "NEXT"
wait "HOW YOU GET OUT"
tap "LET ME TRY"
wait Lessons/Card
wait Lessons/Skip
tap Crease/Arrows/Right
