# The coins went once, and what they bought is still there.
wait "MATCH OF THE DAY"
wait "Mihir Sengar"
expect Header "114900"
tap "Raghav Nambisan"
wait "PLAYER PROFILE"
pause 0.5
expect Who "Nambisan"
