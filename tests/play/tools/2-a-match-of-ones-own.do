# Starts a match that was written in the developer window "Match maker", and leaves it.
wait "MATCH OF THE DAY"
pause 0.5
key f1
tap "Match maker"
tap "check"
expect "Nothing is wrong with it"
tap "play it now"
wait "FROM THE WORKSHOP"
tap "PLAY"
until "I AM READY"
    tap "GOT IT"
    tap "SKIP"
tap "I AM READY"
pause 3
until "I AM READY"
    tap "GOT IT"
    tap "SKIP"
    tap "GO ON"
# It is not saved, so it does not take the place of the match of the day.
key f1 # closes the console, which opens by itself since the user has enabled it
pause 0.3
key escape
wait "RESUME"
pause 0.5
tap "QUIT MATCH"
wait "LEAVING?"
pause 0.5
expect "give this up"
tap "QUIT"
wait "MATCH OF THE DAY"
pause 0.5
gone "YOUR MATCH WAITS"
