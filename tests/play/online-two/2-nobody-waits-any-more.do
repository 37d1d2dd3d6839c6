# The game was closed after the online match. A new search for an opponent starts with an empty room and can be cancelled.
wait "QUICK MATCH"
pause 1
tap "CAREER AND MORE"
pause 1
tap "MULTIPLAYER"
wait "ONE AGAINST ONE"
tap "ONE AGAINST ONE"
tap "NEXT"
wait "FIND OPPONENT"
pause 1
tap "FIND OPPONENT"
wait "CANCEL"
pause 6
expect "FINDING OPPONENT"
tap "CANCEL"
wait "QUICK MATCH"

# A second search for an opponent, cancelled by the back gesture.
pause 1
tap "MULTIPLAYER"
wait "ONE AGAINST ONE"
tap "ONE AGAINST ONE"
tap "NEXT"
wait "FIND OPPONENT"
pause 1
tap "FIND OPPONENT"
wait "CANCEL"
pause 1
key escape
wait "QUICK MATCH"
