# After a restart the player's new name and the bought commentator are still there.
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
