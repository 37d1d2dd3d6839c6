# The welcome page appears again and leads to the batting lesson. The game is closed while the user moves the batsman along the
# crease.
wait "WELCOME!"
tap "LET ME TRY"
wait Lessons/Card
wait Lessons/Skip
tap Crease/Arrows/Right
