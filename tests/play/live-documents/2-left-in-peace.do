# The game was closed: it is still the same day.
wait "MATCH OF THE DAY"
pause 1
tap "QUICK MATCH"
wait "AGAINST"
