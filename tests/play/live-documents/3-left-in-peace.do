# He is asked no more; the partner's match is on.
wait "WATCH THE MATCH"
pause 0.5
tap Panel/Close
gone "WATCH THE MATCH"
pause 1
tap "QUICK MATCH"
pause 1
tap Home
wait "MATCH OF THE DAY"
pause 1
expect Coins "25500"
