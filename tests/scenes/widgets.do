wait "RIVERSIDE"
pause 0.3
tap Snap/Right
pause 1.4
picture snap.png
tap "PLAYERS"
wait "Player 3"
tap "Player 3"
expect "Selected: 2"
tap "TOAST"
pause 0.4
picture list.png
expect "Welcome to the ground"
