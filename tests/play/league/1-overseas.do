# A team of the premier league may have at most four players from overseas: the game refuses a fifth one.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 1
tap "TOURNAMENTS"
pause 1
tap "PREMIER LEAGUE"
wait "ENTER"
pause 0.7
tap "ENTER"
wait "PAY"
pause 0.4
tap "PAY"
wait "PLAY"
pause 0.5
tap "PLAY"
wait "TEAM SELECTION"
pause 0.7
tap "2"
tap "NEXT"
wait "YOUR MATCHES"
pause 0.7
tap "NEXT MATCH"
pause 1.5
tap "Eamon Mulvihill"
pause 0.2
tap "Fahim Munshi"
pause 0.2
tap Foot/Next
pause 0.5
wait "NO MORE THAN 4 FROM OVERSEAS"
tap "OK"
gone "NO MORE THAN 4"
pause 0.5
tap "UNDO ALL"
wait "DO YOU WANT THE SAVED LINE-UP BACK?"
pause 0.3
tap "YES"
gone "DO YOU WANT THE SAVED LINE-UP BACK?"
pause 0.5
tap Foot/Next
wait "CHOOSE THE GROUND"
