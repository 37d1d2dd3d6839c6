# After a restart on the same day the user sees no request at all.
wait "MATCH OF THE DAY"
pause 1
tap "QUICK MATCH"
wait "AGAINST"
