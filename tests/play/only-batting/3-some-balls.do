# Starts a chase and plays some balls. The game is closed in the middle of it.
wait "MATCH OF THE DAY"
pause 0.5
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "ONLY BATTING"
pause 0.5
tap "ONLY BATTING"
wait "ANOTHER SIDE"
pause 0.5
tap "BAT"
until "0.2" 200
    tap "GOT IT"
    tap "PLAY"
    tap "SKIP"
    tap "I AM READY"
