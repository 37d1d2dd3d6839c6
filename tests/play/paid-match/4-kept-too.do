# The game was closed.
wait "YOUR MATCH WAITS"
expect Open "IND v PAK"
expect Open "Before the first ball"
pause 0.7
tap Open
wait "CALL THE TOSS"
expect Sides "PAKISTAN"
