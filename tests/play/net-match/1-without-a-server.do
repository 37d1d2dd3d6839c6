#! --scene MultiplayerMain
# Without a server no opponent can be found: the game says so, tries again on request, and leads back to the main menu.
wait "Connecting ..."
pause 11
wait "The server cannot be reached."
tap "FIND AN OPPONENT"
wait "Looking for an opponent ..."
pause 11
expect "The server cannot be reached."
key escape
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
