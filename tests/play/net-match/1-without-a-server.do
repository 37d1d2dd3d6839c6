#! --scene MultiplayerMain
# Nobody can be met without a server: the game says so, tries again when asked to, and leads back to its menu.
wait "Connecting ..."
pause 11
wait "The server cannot be reached."
tap "FIND AN OPPONENT"
wait "Looking for an opponent ..."
pause 11
expect "The server cannot be reached."
tap Lobby/Head/Back
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
