# Sets up a quick match up to the toss: both teams, ten overs, a changed eleven, and a rented ground in the evening.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
wait "INDIA"
tap "QUICK MATCH"
wait "AGAINST"
expect Own/Name "INDIA"
tap Own/Arrows/After
expect Own/Name "AUSTRALIA"
tap Other/Arrows/Before
expect Other/Name "INDIA"
tap "10"
expect Price/Fee "250"
tap "NEXT"
wait "Angus Polkinghorn"
tap "Angus Polkinghorn"
tap "Zac Garraway"
expect Bench "Angus Polkinghorn"
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "HARBOUR STADIUM"
tap "EVENING"
tap HARBOUR/Own
wait "NOT ENOUGH CASH"
tap GENERIC_DB/No
gone "NOT ENOUGH CASH"
tap HARBOUR/Rent
expect "RENT THIS GROUND FOR ONE MATCH?"
tap Buttons/Yes
wait HARBOUR/Free
expect Coins "24800"
# Going back one page keeps the changed eleven.
tap Back
wait Playing
expect Playing "Zac Garraway"
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "PLAY"
wait "CALL THE TOSS"
expect Sides "AUSTRALIA"
expect Sides "INDIA"
tap "HEADS"
wait "WON THE TOSS"
