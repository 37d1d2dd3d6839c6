# After a restart the main menu still shows the paid test match, and the substitute who was put into the eleven plays.
wait "YOUR MATCH WAITS"
expect Open "IND v PAK"
expect Open "Before the first ball"
pause 0.7
tap Open
wait "CALL THE TOSS"
expect Sides "PAKISTAN"
until "MIHIR SENGAR" 60
    tap "HEADS"
    tap "BAT"
    tap "NEXT"
