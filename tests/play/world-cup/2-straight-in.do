# The entry fee of the daily world cup is only due once. A quick match afterwards costs its usual fee, and the user has the same
# team in it.
wait "MATCH OF THE DAY"
pause 0.7
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "ONLY BATTING"
pause 0.5
tap "ONLY BATTING" # this page uses the teams of quick matches instead of those of the cup
wait "WHOM DO YOU BAT FOR?"
pause 0.5
tap Header/Back
wait "THE WORLD CUPS"
pause 0.7
tap "DAILY WORLD CUP"
pause 0.5
tap "PLAY"
wait "CUP LEADERBOARD"
pause 0.7
tap "CONTINUE"
wait "WORLD CUP MATCH"
pause 0.5
tap "PLAY"
wait "CALL THE TOSS"
pause 0.5
tap Home
wait "QUICK MATCH"
pause 0.5
tap "QUICK MATCH"
wait "AGAINST"
expect Own/Name "INDIA"
tap "10"
expect Price/Fee "250"
tap "NEXT"
wait "NEXT"
pause 0.5
tap "NEXT"
wait "CHOOSE THE GROUND"
pause 0.3
tap "PLAY"
wait "CALL THE TOSS"
pause 0.5
tap Home
wait "QUICK MATCH"
expect Coins "24250"
