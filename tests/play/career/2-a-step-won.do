# Two balls are met, and the game is closed as soon as it says so.
wait "CAREER AND MORE"
pause 1
tap "CAREER AND MORE"
pause 0.5
tap Both/Career
wait "THE FIRST CLUB"
tap "PLAY"
wait "I AM READY"
pause 1
tap "I AM READY"
pause 3
tap "STROKE"
pause 4
wait "I AM READY"
pause 1
tap "I AM READY"
pause 3
tap "STROKE"
wait "GOAL REACHED"
