# The chosen team was saved, and the user can change it.
wait "MATCH OF THE DAY"
pause 0.5
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "ONLY BATTING"
pause 0.5
tap "ONLY BATTING"
wait "ANOTHER SIDE"
pause 0.5
tap "ANOTHER SIDE"
wait "WHOM DO YOU BAT FOR?"
pause 0.5
tap "NEPAL"
wait "ANOTHER SIDE"
expect Foot "Score"
tap Home
wait "MATCH OF THE DAY"
