# The rented commentator is still chosen after a restart; the user buys another one. Then a player of the squad gets a new name,
# after a name that is too long was refused.
wait "MATCH OF THE DAY"
pause 0.5
tap Header/Voice
wait "COMMENTARY"
expect EZRO_ENGLISH "SPEAKS"
pause 0.3
tap EZRO_ENGLISH
pause 0.3
gone EZRO_ENGLISH/Rent
tap VAREK_MOLTZ_HINDI
tap "BUY"
wait "CONFIRMATION"
expect "NO REAL MONEY"
tap Buttons/Yes
gone "CONFIRMATION"
pause 2
tap "CHOOSE"
pause 2.5
expect VAREK_MOLTZ_HINDI "SPEAKS"
tap Back
wait "MATCH OF THE DAY"
pause 0.5
tap "Raghav Nambisan"
wait "PLAYER PROFILE"
pause 0.5
tap Who/Rename
wait "WHAT IS HE CALLED?"
pause 0.3
type Raghavendra
tap "SAVE"
expect Problem "The name may have 10 letters at most"
tap Field
key backspace 11
type Žan Müller
tap "SAVE"
gone "WHAT IS HE CALLED?"
expect Who "Müller"
tap Home
wait "MATCH OF THE DAY"
expect Eleven "Žan Müller"
