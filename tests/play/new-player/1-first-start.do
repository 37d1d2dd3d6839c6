# Terms, logos, a guest's account, the menu, its settings and the way back.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
wait "INDIA"
expect Coins "25000"
tap Settings
wait "How you choose the shot"
tap "SWIPE"
tap Vibration/Switch
tap "GRAPHICS"
pause 0.6
tap Quality/Less
tap "SOUND"
pause 0.6
tap Music/Switch
tap "INFORMATION"
pause 0.6
tap Terms/Open
wait "PRIVACY POLICY"
tap Close
gone "PRIVACY POLICY"
tap Home
wait "QUICK MATCH"
tap Back
wait "Do you want to quit the game?"
tap "STAY"
gone "Do you want to quit the game?"
key escape
wait "Do you want to quit the game?"
key escape
gone "Do you want to quit the game?"
