# The game was closed.
wait "YOUR MATCH WAITS"
expect Open "SL v AUS"
expect Open "Before the first ball"
pause 0.7
tap Open
wait "THE MATCH WAS TIED"
