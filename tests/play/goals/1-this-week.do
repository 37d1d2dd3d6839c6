# The weekly goals open from the main menu, and close with their button or with the Escape key.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 0.5
tap Header/Right/Goals
wait "GOALS OF THE WEEK"
pause 0.5
expect Goals/Panel/Left "HR"
tap Close
pause 0.5
tap Header/Right/Goals
wait "GOALS OF THE WEEK"
key escape
gone "GOALS OF THE WEEK"
tap "QUICK MATCH"
