# Whoever was here before reaches the menu by himself, plays, or leaves.
wait "QUICK MATCH"
wait "INDIA"
pause 1
gone "TAKE IT"
expect Right/Coins "30000"
tap Back
wait "Do you want to quit the game?"
tap "STAY"
gone "Do you want to quit the game?"
key escape
wait "Do you want to quit the game?"
key escape
gone "Do you want to quit the game?"
tap "QUICK MATCH"
wait "AGAINST"
