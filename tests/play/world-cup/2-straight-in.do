# Whoever has paid once goes straight to the matches; a quick match costs what it always does.
wait "MATCH OF THE DAY"
pause 0.7
tap "TOURNAMENTS"
pause 0.7
tap "DAILY WORLD CUP"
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
