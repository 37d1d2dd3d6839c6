# First start, without any saves, up to the welcome page of the tutorial. The game is closed there.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
gone "SIGN IN"
tap "PLAY AS GUEST"
wait "WELCOME!"
