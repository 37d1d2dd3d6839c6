# A new user enters one tournament of each kind and chooses a team for it.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "THE WORLD CUPS"
pause 0.5
tap Cups/Right
pause 1.2
tap "PLAY" # the chosen tournament is out of sight: it comes back, instead of being entered unseen
pause 1.2
tap "MEN'S CONTINENTAL CUP"
pause 0.5
tap Enter
wait "ENTER WITHOUT INDIA?"
pause 0.3
tap "LATER"
gone "ENTER WITHOUT INDIA?"
tap "MEN'S T20 WORLD CUP"
pause 0.5
tap Enter
wait "ENTER THIS TOURNAMENT?"
expect "up to 100"
pause 0.3
tap "PAY"
gone "ENTER THIS TOURNAMENT?"
expect Coins "24000"
tap "PLAY"
wait "TEAM SELECTION"
tap Own/Arrows/After
expect Own/Name "AUSTRALIA"
tap "5"
tap "NEXT"
wait "GROUP B"
expect Foot "4 matches left"
expect Foot/Fee "150"
tap Back
wait "THE WORLD CUPS"
tap "THE WORLD CUPS"
wait "TWO GROUPS"
pause 0.3
tap "EVERYBODY MEETS EVERYBODY"
wait "TEAM SELECTION"
expect Own/Name "INDIA" # the user's own team, not that of the other cup
tap Right/Coins
tap "CARDS"
expect "Packs hold cards for players of India"
tap Back
wait "TEAM SELECTION"
tap "2"
tap "NEXT"
wait "YOUR MATCHES"
expect Foot "9 matches left"
tap "NEXT MATCH"
wait "CHOOSE THE GROUND"
pause 0.3
tap Home
wait "MATCH OF THE DAY"
tap "TOURNAMENTS"
pause 0.7
tap "ALL TOURNAMENTS"
wait "THE WORLD CUPS"
pause 0.5
tap "PLAY"
wait "CHOOSE THE GROUND"
pause 0.3
tap Back # to the tournament, which is not paid for yet
wait "YOUR MATCHES"
pause 0.3
tap "NEXT MATCH"
wait "CHOOSE THE GROUND"
pause 0.3
tap "PLAY"
wait "CALL THE TOSS"
expect Sides "NEW ZEALAND"
pause 0.5
tap Home
wait "MATCH OF THE DAY"
expect Coins "23900"
