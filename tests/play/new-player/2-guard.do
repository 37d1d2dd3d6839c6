# The welcome begins again, and leads into the match. It is closed while he takes guard.
wait "WELCOME!"
tap "LET ME TRY"
wait Lessons/Card
wait Lessons/Skip
tap Crease/Arrows/Right
