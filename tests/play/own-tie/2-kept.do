# The game was closed before the super over began: it is still paid for.
wait "MATCH OF THE DAY"
pause 1
tap "SUPER OVER"
wait "FLASHBACK"
pause 0.5
tap "YOUR OWN TIE"
wait "GO ON"
expect "this one is lost"
pause 0.5
tap "GO ON"
wait "CHOOSE THE GROUND"
expect Coins "24850"
