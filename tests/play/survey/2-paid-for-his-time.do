# After a restart the reward of the survey can still be collected.
wait "THANK YOU"
pause 0.5
expect Coins "25000"
tap "COLLECT"
gone "THANK YOU"
pause 2
expect Coins "25500"
