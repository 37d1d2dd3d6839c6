# The academy match is given up, so the main menu shows the unfinished quick match again.
wait "YOUR MATCH WAITS"
expect Open "IND v NEP"
pause 0.7
tap "GO ON"
wait "RUN RATE"
pause 0.5
tap "PLAY"
gone "RUN RATE"
until "QUIT MATCH" 60
    tap "GOT IT"
    tap Pause
pause 0.5
tap "QUIT MATCH"
wait "STAY"
pause 0.3
tap "QUIT"
wait "YOUR MATCH WAITS"
pause 0.5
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
tap Home
wait "YOUR MATCH WAITS"
expect Open "IND v ENG"
