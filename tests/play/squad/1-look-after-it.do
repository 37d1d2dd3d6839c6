# The eleven is changed, a tired player rests, and he is bettered.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
wait "Raghav Nambisan"
pause 0.5
tap "Raghav Nambisan"
wait "LET HIM REST?"
pause 0.3
tap "NO"
gone "LET HIM REST?"
expect Coins "25000"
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
expect Playing/Six "TIRED"
tap "Nambisan"
tap Buttons/Upgrade
wait "REST HIM"
expect Who "Nambisan"
tap Rest
gone "REST HIM"
expect Coins "24500"
tap Batting/Plus
expect Cost "1200"
expect Batting/Plan "Power +"
tap Foot/Upgrade
wait "BATTING UPGRADE"
tap Result/Panel/Ok
gone "BATTING UPGRADE"
expect Coins "23300"
tap Back
wait "SUBSTITUTES"
tap "SUBSTITUTES"
wait "Marathe"
tap Home
wait "MATCH OF THE DAY"
expect Eleven "Mihir Sengar"
