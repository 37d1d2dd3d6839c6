# Before he bowls, a player moves one of his fielders, and learns how; the next ball is bowled to his own field.
#! --seed 2
# With this seed he wins the toss.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
wait "INDIA"
tap "QUICK MATCH"
wait "AGAINST"
tap "2"
tap "NEXT"
wait Bench
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "PLAY"
until "LENGTH"
    tap "GOT IT"
    tap "I AM READY"
    tap "HEADS"
    tap Choice/Bowl
    tap "CONTINUE"
    tap "PLAY"
    tap "SKIP"
    tap "GO ON"
    tap "NEXT"
until "YOUR FIELD"
    tap "GOT IT"
    tap Field/Own
wait "Choose a fielder. The best one stands at the top."
tap "R Nambisan"
until "GOT IT"
    tap "NEXT"
tap "GOT IT"
tap "R Nambisan"
wait "CANCEL"
key escape
gone "CANCEL"
key escape
gone "YOUR FIELD"
tap Field/Own
tap "R Nambisan"
tap "N Bhagwat"
wait "YES"
tap "YES"
gone "YOUR FIELD"
until "LENGTH"
    tap "SKIP"
tap "LENGTH"
swipe "DRAW A LINE UP" 0 620
tap "RELEASE"
gone "RELEASE"
until "LENGTH"
    tap "SKIP"
    tap "GO ON"
    tap Panel/Yes
