# Two devices find each other, toss and play. The opponent gives up in the first over, so this user wins.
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
tap "FIND OPPONENT"
until "GET READY" 60 # the opponent's game may have started later
expect Right/Name "AUS"
tap "GET READY"
until Result/Line 270
    tap "HEADS" after 0.5
    tap "BAT" after 0.5
    tap Right/Play after 0.5
    tap Strokes/Loft after 0.4
    tap "LENGTH" after 0.5
    swipe "DRAW A LINE UP" 20 620
    tap "RELEASE" after 0.7
expect Result/Line "WON THE MATCH BY OPPONENT DISCONNECTION"
until "QUICK MATCH" 60
    tap "NEXT" after 2
    tap "HOME" after 1
