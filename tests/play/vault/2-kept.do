# After a restart this match is still unlocked and can be resumed; the other matches are locked.
wait "MATCH OF THE DAY"
pause 0.5
tap "CAREER AND MORE"
pause 0.7
tap "THE VAULT"
wait "HARBOUR DAYS"
pause 1
tap "HARBOUR DAYS"
wait "IF YOU WIN"
pause 0.7
expect Cash "45"
expect Info/Start "PLAY"
tap "ONE BALL TOO MANY"
expect Info/Unlock "UNLOCK"
tap Back
wait "SEASON 4"
pause 0.7
tap "HARBOUR DAYS"
wait "IF YOU WIN"
pause 0.7
tap "THE GULL OVER"
pause 0.3
tap Info/Start
wait "GO ON"
pause 0.5
tap "GO ON"
wait "RUN RATE"
