# The game was closed again, and the user gives the match up: the later tasks stay locked.
wait "MATCH OF THE DAY"
pause 0.5
expect Coins "24960"
tap "CAREER AND MORE"
pause 0.7
tap "ACADEMY"
wait "NEXT DOOR"
pause 1
tap "NEXT DOOR"
wait "GO ON"
pause 0.5
tap "NEW MATCH"
wait "THIN AIR"
pause 0.5
tap c0
wait "TASK 1/3"
pause 0.5
tap Info/Tasks/Task3
pause 0.3
expect Info/Locked "LOCKED"
tap Home
wait "MATCH OF THE DAY"
