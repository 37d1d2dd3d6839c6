# The coach's hint about the team disappears from the main menu when an unfinished match is shown there.
wait HintTeam
tap "QUICK MATCH"
wait "AGAINST"
tap "NEXT"
wait Bench
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "PLAY"
wait "CALL THE TOSS"
tap Home
wait "YOUR MATCH WAITS"
gone HintTeam
