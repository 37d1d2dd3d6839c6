# Every developers' window opens and is used once.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 0.5
key f1
tap "Console"
tap "enable"
pause 0.3
tap "command"
type over 3
expect "No of balls ===>3"
tap "Console"
tap "Balancing"
tap "give"
pause 0.5
expect Coins "26000"
tap "Balancing"
tap "Switches"
tap "m_TossWin"
tap "Switches"
tap "Event bus"
tap "Raise Event with Data"
expect "heard: 1"
tap "Event bus"
tap "Situation"
expect "there is no match"
key f1
gone "Situation"
tap "QUICK MATCH"
