# The main menu also shows a paid custom super over, a paid cup match and a paid test match.
wait "YOUR MATCH WAITS"
pause 0.5
tap "SUPER OVER"
wait "FLASHBACK"
pause 0.5
tap "YOUR OWN TIE"
wait "CHOOSE YOUR SIDE"
pause 1
tap Play
wait "CHOOSE THE GROUND"
pause 0.5
tap Home
wait "YOUR MATCH WAITS"
expect Open "IND v "
pause 0.5
tap Open
wait "CHOOSE THE GROUND"
pause 0.5
tap Home
wait "YOUR MATCH WAITS"
pause 0.5
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "THE WORLD CUPS"
pause 0.5
tap "THE WORLD CUPS"
wait "TWO GROUPS"
pause 0.3
tap "EVERYBODY MEETS EVERYBODY"
wait "TEAM SELECTION"
tap "2"
tap "NEXT"
wait "YOUR MATCHES"
tap "NEXT MATCH"
wait "CHOOSE THE GROUND"
pause 0.3
tap "PLAY"
wait "CALL THE TOSS"
pause 0.5
tap Home
wait "YOUR MATCH WAITS"
pause 0.5
tap Open
wait "CALL THE TOSS"
expect Sides "NEW ZEALAND"
pause 0.5
tap Home
wait "YOUR MATCH WAITS"
pause 0.5
tap "CAREER AND MORE"
pause 0.7
tap "TEST MATCH"
wait "OVERS A DAY"
pause 0.5
tap "NEXT"
wait Bench
pause 0.5
tap "Mihir Sengar"
pause 0.3
tap "Samar Gokhale"
pause 0.3
tap "NEXT"
wait "CHOOSE THE GROUND"
pause 0.5
tap "PLAY"
wait "CALL THE TOSS"
pause 0.5
tap Home
wait "YOUR MATCH WAITS"
expect Open "IND v PAK"
