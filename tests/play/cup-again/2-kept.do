# After the restart PLAY leads to the toss of the repeated match, which is not paid for again.
wait "MATCH OF THE DAY"
pause 0.5
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "THE WORLD CUPS"
pause 0.3
tap "PLAY"
wait "CALL THE TOSS"
