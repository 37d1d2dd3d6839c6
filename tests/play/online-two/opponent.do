# Steps of the second device: plays some balls and then gives up.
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
until "GET READY" 60 # the other device's game may have started later
expect Right/Name "IND"
tap "GET READY"
until "0.2" 300
    tap "HEADS" after 0.5
    tap "BAT" after 0.5
    tap Right/Play after 0.5
    tap Strokes/Loft after 0.4
    tap "LENGTH" after 0.5
    swipe "DRAW A LINE UP" 20 620
    tap "RELEASE" after 0.7
until "QUIT MATCH" 120 # after a wicket the next batsman has to be chosen first
    tap Right/Play after 0.5
    tap Pause
tap "QUIT MATCH"
wait "STAY"
tap "QUIT"
wait Result/Line
expect Result/Line "WON THE MATCH"
until "QUICK MATCH" 60
    tap "NEXT" after 2
    tap "HOME" after 1
