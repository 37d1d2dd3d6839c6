# He has played at a server until now: what he has won there is not lost.
wait "YOUR ACCOUNT"
expect "WHAT YOU HAVE WON AT A SERVER WAITS THERE"
tap "OK"
gone "YOUR ACCOUNT"
