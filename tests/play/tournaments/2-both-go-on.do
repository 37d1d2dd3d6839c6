# After a restart one tournament resumes at the toss, the other one on its own page, where the user starts it anew.
wait "MATCH OF THE DAY"
pause 0.5
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "THE WORLD CUPS"
pause 0.3
tap "PLAY"
wait "CALL THE TOSS"
expect Sides "NEW ZEALAND"
pause 0.5
tap Home
wait "MATCH OF THE DAY"
expect Coins "23900"
tap "ALL TOURNAMENTS"
wait "THE WORLD CUPS"
pause 0.3
tap "MEN'S T20 WORLD CUP"
pause 0.5
tap "PLAY"
wait "GROUP B"
expect Matches "AUSTRALIA"
tap "NEXT MATCH"
wait "CHOOSE THE GROUND"
pause 0.5
tap Back
wait "GROUP B"
pause 0.3
tap "START ANEW"
wait "PLAY ON"
pause 0.3
tap Panel/Foot/Yes
wait "THE WORLD CUPS"
pause 0.3
tap "MEN'S T20 WORLD CUP"
pause 0.5
tap "PLAY"
wait "TEAM SELECTION"
