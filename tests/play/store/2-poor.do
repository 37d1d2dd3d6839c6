# Who goes straight to the store reads its prices, too. What was bought is still there, and who lacks coins is led from his squad to the store and back.
wait Right/Cash
tap Right/Cash
wait "$2.99"
tap Right/Settings
wait "Vibration"
tap Right/Coins
wait "144000"
tap Back
wait "MATCH OF THE DAY"
tap Team
wait "ALL PLAYERS"
pause 0.5
tap "ALL PLAYERS"
wait "SUBSTITUTES"
tap "Nambisan"
tap Buttons/Upgrade
wait "PLAYER PROFILE"
tap Bowling/Plus
tap Bowling/Plus
tap Bowling/Plus
tap Foot/Upgrade
wait "NOT ENOUGH COINS"
tap "GET MORE"
wait "144000"
tap Shop/Tabs/Grounds
wait "HARBOUR STADIUM"
expect "OWNED"
tap Back
wait "PLAYER PROFILE"
