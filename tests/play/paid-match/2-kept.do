# After a restart the main menu still shows the paid super over.
wait "YOUR MATCH WAITS"
expect Open "SL v AUS"
expect Open "Before the first ball"
pause 0.7
tap Open
wait "THE MATCH WAS TIED"
