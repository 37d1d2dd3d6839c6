# The survey's reward has waited for him.
wait "THANK YOU"
pause 0.5
expect Coins "25000"
tap "COLLECT"
gone "THANK YOU"
pause 2
expect Coins "25500"
