# Without a server no opponent can join: after some seconds the AI takes the opponent's place and plays the whole match.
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
tap "ONE AGAINST ONE"
tap "NEXT"
wait "FIND OPPONENT"
pause 1
tap Flags/Australia
pause 2
expect "AUSTRALIA"
tap "FIND OPPONENT"
pause 1
expect "AUS"
wait "GET READY"
pause 3
tap "GET READY"
until Result/Line 1200 # a match of two overs per innings takes about ten minutes of game time
    tap "HEADS" after 0.5
    tap "BAT" after 0.5
    tap Right/Play after 0.5
    tap Strokes/Loft after 0.35
    tap "RUN" after 0.5
    tap "LENGTH" after 0.5
    swipe "DRAW A LINE UP" 20 620
    tap "RELEASE" after 0.7
    tap "SKIP"
    tap "GO ON"
until "QUICK MATCH"
    tap "NEXT" after 2
    tap "HOME" after 1
