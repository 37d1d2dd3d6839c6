# The game was closed after the match. Online play goes on from the menu, and the next search begins with an empty room.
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

# Another search, which the back gesture ends.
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
