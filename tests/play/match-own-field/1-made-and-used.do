# Before bowling, the user moves a fielder in the field editor, which first explains itself. The next ball is bowled with this
# field.
#! --seed 2
# With this seed the user wins the toss and can choose to bowl.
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
