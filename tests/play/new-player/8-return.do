# After the tutorial the game starts with the main menu. The user opens and cancels the dialog for quitting, then plays the first
# quick match.
wait "QUICK MATCH"
wait "INDIA"
pause 1
gone "TAKE IT"
expect Right/Coins "30000"
tap Back
wait "Do you want to quit the game?"
tap "STAY"
gone "Do you want to quit the game?"
key escape
wait "Do you want to quit the game?"
key escape
gone "Do you want to quit the game?"
wait HintQuick
tap "QUICK MATCH"
wait "AGAINST"
tap "2"
tap "NEXT"
wait Bench
tap "NEXT"
wait "CHOOSE THE GROUND"
tap "PLAY"
until "COLLECT"
    tap "GOT IT"
    tap "I AM READY"
    tap Strokes/Stroke after 0.35
    tap "RUN"
    tap "LENGTH" after 0.8
    swipe "DRAW A LINE UP" 0 620
    tap "RELEASE" after 0.5
    tap "HEADS"
    tap Choice/Bat
    tap "CONTINUE"
    tap "PLAY"
    tap "SKIP"
    tap "GO ON"
    tap Panel/Yes
    tap "OPEN"
    tap "YES"
    tap "NEXT"
tap "COLLECT"
until HintTeam
    tap "GOT IT"
    tap "HOME"
    tap "NEXT"
    tap "CONTINUE"
