# The main menu shows the unfinished quick match, and one tap resumes it. Then an academy match is started, which takes its place
# on the menu.
wait "YOUR MATCH WAITS"
expect Open "IND v ENG"
expect Open "0.2 overs"
pause 0.7
tap "GO ON"
wait "0.2"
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
wait "THIN AIR"
pause 0.5
tap c0
wait "TASK 1/3"
pause 0.5
tap Info/Play
wait "RUN RATE"
