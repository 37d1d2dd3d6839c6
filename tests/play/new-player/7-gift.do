# After a restart the welcome gift is offered again. It is paid once.
wait "TAKE IT"
expect Coins "5000"
tap "TAKE IT"
gone "TAKE IT"
pause 3
expect Right/Coins "30000"
expect Right/Cash "60"
