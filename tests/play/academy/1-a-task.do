# A new user looks at a season of the academy, goes back, and starts the season's first task.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 0.5
tap "CAREER AND MORE"
pause 0.7
tap "ACADEMY"
wait "FAR COASTS"
pause 1
tap "NEXT DOOR"
wait "THIN AIR"
pause 0.5
tap Back
wait "SEASON 4"
pause 1
tap "NEXT DOOR"
wait "THIN AIR"
pause 0.5
tap c0
wait "TASK 1/3"
pause 0.5
expect Info/Amounts/Fee "40"
tap Info/Tasks/Task2
pause 0.3
expect Info/Locked "LOCKED"
tap Info/Close
pause 0.5
tap c0
wait "TASK 1/3"
pause 0.5
key escape
gone "TASK 1/3"
wait "THIN AIR"
tap c0
pause 0.5
tap Info/Play
wait "RUN RATE"
pause 0.5
tap "PLAY"
gone "RUN RATE"
