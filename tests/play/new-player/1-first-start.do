# Terms, logos, a guest's account, the menu, and the way out.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
wait "INDIA"
expect Coins "25000"
tap Back
wait "Do you want to quit the game?"
tap "STAY"
gone "Do you want to quit the game?"
key escape
wait "Do you want to quit the game?"
key escape
gone "Do you want to quit the game?"
