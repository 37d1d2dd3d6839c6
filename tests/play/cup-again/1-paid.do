# After a lost cup match the user pays to repeat it. The game is closed at the toss of the repeated match.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "THE WORLD CUPS"
pause 0.5
tap "THE WORLD CUPS"
wait "TWO GROUPS"
pause 0.3
tap "EVERYBODY MEETS EVERYBODY"
wait "TEAM SELECTION"
tap "2"
tap "NEXT"
wait "YOUR MATCHES"
tap "NEXT MATCH"
wait "CHOOSE THE GROUND"
pause 0.3
tap "PLAY"
wait "CALL THE TOSS"
until GENERIC_DB/Pay 600
    tap "TO THE CUP"
    tap "GOT IT"
    tap Innings/Pay
    tap "SIMULATE"
    tap "RESUME" after 0.3
    tap "HEADS"
    tap Choice/Bat
    tap "CONTINUE"
    tap "PLAY"
    tap "SKIP"
    tap "GO ON"
    tap "OPEN"
    tap "NEXT"
    tap "NEXT MATCH"
    tap Pause after 1
pause 0.5
tap GENERIC_DB/Pay
wait "CALL THE TOSS"
