# The user gives up the paid super over for a new one: the fee is only due when a team has been chosen again.
wait "MATCH OF THE DAY"
pause 1
tap "SUPER OVER"
wait "FLASHBACK"
pause 0.5
tap "YOUR OWN TIE"
wait "GO ON"
pause 0.5
tap "NEW MATCH"
wait "CHOOSE YOUR SIDE"
pause 1.5
expect Coins "24850"
expect Fee "150"
tap Play
wait "CHOOSE THE GROUND"
expect Coins "24700"
# Back leads to the choice of the team, which is still paid for.
tap Back
wait "CHOOSE YOUR SIDE"
pause 1.5
tap Play
wait "CHOOSE THE GROUND"
expect Coins "24700"
