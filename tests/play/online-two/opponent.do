# The second game: it bats or bowls for some balls and gives up.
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
tap "ONE AGAINST ONE"
tap "NEXT"
wait "FIND OPPONENT"
pause 1
tap Flags/Australia
pause 2
tap "FIND OPPONENT"
wait "GET READY"
expect Right/Name "IND"
tap "GET READY"
until "0.2" 240
    tap "HEADS" after 0.5
    tap "BAT" after 0.5
    tap Right/Play after 0.5
    tap Strokes/Loft after 0.4
    tap "LENGTH" after 0.5
    swipe "DRAW A LINE UP" 20 620
    tap "RELEASE" after 0.7
tap Pause
wait "QUIT MATCH"
tap "QUIT MATCH"
wait "STAY"
tap "QUIT"
wait Result/Line
expect Result/Line "WON THE MATCH"
until "QUICK MATCH" 60
    tap "NEXT" after 2
    tap "HOME" after 1
