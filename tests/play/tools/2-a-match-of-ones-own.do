# Starts a match that was written in the developer window "Match maker".
wait "MATCH OF THE DAY"
pause 0.5
key f1
tap "Match maker"
tap "check"
expect "Nothing is wrong with it"
tap "play it now"
wait "FROM THE WORKSHOP"
