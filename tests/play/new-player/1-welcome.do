# From an empty folder to the first words about cricket. The game is closed there.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
gone "SIGN IN"
tap "PLAY AS GUEST"
wait "WELCOME!"
