# After a restart the player's new name and the bought commentator are still there. The player gets his real name back, although
# it is longer than a new one may be.
wait "MATCH OF THE DAY"
wait "Žan Müller"
pause 0.5
tap Header/Voice
wait "COMMENTARY"
expect VAREK_MOLTZ_HINDI "SPEAKS"
pause 0.3
tap EZRO_ENGLISH
expect EZRO_ENGLISH "RENT"
tap Header/Settings
wait "SETTINGS"
expect Account "Жанна b"
expect Account "LOGGED IN AS GUEST"
tap Home
wait "MATCH OF THE DAY"
pause 0.5
tap "Žan Müller"
wait "PLAYER PROFILE"
pause 0.5
tap Who/Rename
wait "WHAT IS HE CALLED?"
pause 0.3
type Raghav Nambisan
tap "SAVE"
gone "WHAT IS HE CALLED?"
expect Who "Nambisan"
