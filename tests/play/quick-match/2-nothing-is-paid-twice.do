# The game was closed before the first ball. The match resumes with the same teams and the same result of the toss, without
# another fee.
wait "QUICK MATCH"
pause 1
expect Coins "24550"
tap "QUICK MATCH"
wait "GO ON"
tap "GO ON"
wait "WON THE TOSS"
expect Sides "AUSTRALIA"
expect Sides "INDIA"
pause 1
tap Home
wait "QUICK MATCH"
expect Coins "24550"
