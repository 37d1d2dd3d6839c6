wait "MATCH OF THE DAY"
wait "Žan Müller"
pause 0.5
tap Header/Voice
wait "COMMENTARY"
expect VAREK_MOLTZ_HINDI "SPEAKS"
pause 0.3
tap EZRO_ENGLISH
expect EZRO_ENGLISH "RENT"
