# Nobody is there to play against: after a minute the computer steps in, and the match begins.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
wait "INDIA"
tap "CAREER AND MORE"
pause 1
tap "MULTIPLAYER"
wait "ONE AGAINST ONE"
expect League/Fee "500"
tap Back
wait "QUICK MATCH"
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
tap "CANCEL"
wait "QUICK MATCH"
tap "CAREER AND MORE"
pause 1
tap "MULTIPLAYER"
wait "ONE AGAINST ONE"
pause 0.5
tap "NEXT"
wait "FIND OPPONENT"
pause 1
tap Flags/Australia
pause 2
expect "AUSTRALIA"
tap "FIND OPPONENT"
pause 1
expect "AUS"
pause 57
wait "GET READY"
pause 3
tap "GET READY"
wait "CALL THE TOSS"
tap "HEADS"
wait "WON THE TOSS"
pause 1
expect "BAT"
pause 22
