# The season pass unlocks all matches of its season. The user has to confirm the purchase, and the pass is sold only once.
wait "MATCH OF THE DAY"
pause 0.5
tap "CAREER AND MORE"
pause 0.7
tap "THE VAULT"
wait "HARBOUR DAYS"
pause 1
tap "HARBOUR DAYS"
wait All
pause 0.7
tap "ONE BALL TOO MANY"
expect Info/Unlock "UNLOCK"
tap All
wait "CONFIRMATION"
expect "EVERY MATCH OF THIS SEASON"
tap Buttons/Yes
wait "CONGRATULATIONS!"
tap "OK"
gone "CONGRATULATIONS!"
gone All
expect Info/Start "PLAY"
expect Cash "45"
tap Back
wait "SEASON 4"
pause 0.7
tap "UNDER LAMPS"
wait All
