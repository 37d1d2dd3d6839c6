# The user unlocks a match of the vault and starts it.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 0.5
tap "CAREER AND MORE"
pause 0.7
tap "THE VAULT"
wait "HARBOUR DAYS"
pause 1
tap "HARBOUR DAYS"
wait "IF YOU WIN"
pause 0.5
expect Info "PLAY AS NEW ZEALAND"
tap "UNLOCK"
wait "UNLOCK THIS MATCH?"
pause 0.3
tap "YES"
wait "IF YOU WIN"
pause 0.7
tap Info/Start
wait "RUN RATE"
