# A new user pays the entry fee of the daily world cup, opens its pages, and goes on to the toss of today's match.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
tap "TOURNAMENTS"
pause 0.7
tap "DAILY WORLD CUP"
wait Enter
pause 1.5
tap Enter
wait "ENTER THIS TOURNAMENT?"
pause 0.3
tap "PAY"
gone "ENTER THIS TOURNAMENT?"
expect Coins "24500"
tap "PLAY"
wait "CUP LEADERBOARD"
pause 1.5
tap "PRIZES"
wait "PRIZES OF THE CUP"
tap "TERMS"
pause 0.3
expect Terms "How the world cup works"
tap "BACK"
expect Panel/List "4-10"
tap "BACK"
gone "PRIZES OF THE CUP"
tap "CUP LEADERBOARD"
wait "Nobody is here yet. Win and you lead it."
tap BackToMatches
wait "CONTINUE"
tap "CONTINUE"
wait "WORLD CUP MATCH"
pause 0.5
tap "SWAP SIDES"
tap "5"
tap "PLAY"
wait "CALL THE TOSS"
pause 0.5
tap Home
wait "QUICK MATCH"
expect Coins "24500"
