# The upgrade of the team was saved. The test does not check how many coins it cost, because that depends on the random upgrade
# plan.
wait "MATCH OF THE DAY"
wait "Mihir Sengar"
gone "323800"
tap "Raghav Nambisan"
wait "PLAYER PROFILE"
pause 0.5
expect Who "Nambisan"
