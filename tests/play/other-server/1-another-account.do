# The saved account belongs to a server that this game does not use: a message says that everything won there still exists.
wait "YOUR ACCOUNT"
expect "WHAT YOU HAVE WON AT A SERVER WAITS THERE"
tap "OK"
gone "YOUR ACCOUNT"
