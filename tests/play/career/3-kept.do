# The won career step was saved although the game was closed at once: the next step is unlocked.
wait "CAREER AND MORE"
pause 1
tap "CAREER AND MORE"
pause 0.5
tap Both/Career
wait "THE FIRST CLUB"
expect "GET YOUR BAT BEHIND 2 OF 6 BALLS"
tap "PLAY"
expect "REMAINING BALLS: 6/6"
