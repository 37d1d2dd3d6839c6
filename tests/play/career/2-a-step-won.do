# Wins the first career step with two hits. The game is closed as soon as "GOAL REACHED" appears.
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
