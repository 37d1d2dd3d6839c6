# The coins went (how many, lies in the plan that was drawn), and what they bought is still there.
wait "MATCH OF THE DAY"
wait "Mihir Sengar"
gone "323800"
tap "Raghav Nambisan"
wait "PLAYER PROFILE"
pause 0.5
expect Who "Nambisan"
