# The user changes the eleven and upgrades a player. A player whom an older version saved as tired is not tired any more.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
wait "Raghav Nambisan"
pause 0.5
gone "REST"
tap Team
wait "ALL PLAYERS"
pause 0.5
tap "PLAYING 11"
wait "SAVE"
pause 0.5
tap "Tejas Marathe"
tap "Mihir Sengar"
tap "SAVE"
wait "ALL PLAYERS"
pause 0.5
tap "ALL PLAYERS"
wait "Sengar"
gone "TIRED"
tap "Nambisan"
tap Buttons/Upgrade
wait "PLAYER PROFILE"
pause 0.5
gone "REST HIM"
expect Who "Nambisan"
expect Coins "25000"
tap Batting/Plus
expect Cost "1200"
expect Batting/Plan "Power +"
tap Foot/Upgrade
wait "BATTING UPGRADE"
tap Result/Panel/Ok
gone "BATTING UPGRADE"
expect Coins "23800"
tap Back
wait "SUBSTITUTES"
tap "SUBSTITUTES"
wait "Marathe"
expect "PLAYER CARDS"
tap Home
wait "MATCH OF THE DAY"
expect Eleven "Mihir Sengar"
