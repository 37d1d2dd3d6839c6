# The store shows its prices even if it is the first page that the user opens. Bought items are still there. A user without enough
# coins for an upgrade is led to the store and back.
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
