#! --scene tests/scenes/Squad
# After a restart eleven and upgrade are still there. This scene adds many coins, with which the user upgrades the whole team.
wait "MATCH OF THE DAY"
wait "Mihir Sengar"
expect Header "323800"
tap Team
wait "ALL PLAYERS"
pause 0.5
tap "ALL PLAYERS"
wait "Nambisan"
pause 0.5
tap "Nambisan"
tap Buttons/Upgrade
wait "PLAYER PROFILE"
expect Batting/Value "95"
expect Coins "323800"
tap Back
wait "UPGRADE TEAM"
tap "UPGRADE TEAM"
wait "TEAM OVERALL"
pause 0.5
tap Foot/Plus
expect Budget "10000"
tap Foot/Plus
expect Budget "20000"
tap Foot/Upgrade
pause 1
expect Budget "0"
gone "323800"
