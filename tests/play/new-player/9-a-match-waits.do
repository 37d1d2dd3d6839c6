# What the coach says about his team makes room for a match that waits.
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
