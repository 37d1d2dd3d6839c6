# He listens to a commentator, rents him, and chooses him. A film that does not come rents nobody.
wait "MATCH OF THE DAY"
pause 0.5
tap Header/Voice
wait "COMMENTARY"
pause 0.3
expect VAREK_MOLTZ_ENGLISH "SPEAKS"
tap VAREK_MOLTZ_HINDI
tap VAREK_MOLTZ_HINDI/Listen
expect VAREK_MOLTZ_HINDI "STOP"
pause 7
expect VAREK_MOLTZ_HINDI "LISTEN"
tap VAREK_MOLTZ_HINDI/Rent
wait "RENT THIS VOICE?"
pause 0.3
tap "WATCH A FILM"
wait "NO FILM"
pause 0.3
tap "OK"
gone "NO FILM"
tap Close
gone "RENT THIS VOICE?"
tap EZRO_ENGLISH
tap EZRO_ENGLISH/Rent
wait "RENT THIS VOICE?"
pause 0.3
tap "200 COINS"
gone "RENT THIS VOICE?"
expect Coins "24800"
tap "CHOOSE"
pause 2.5
expect EZRO_ENGLISH "SPEAKS"
tap Back
wait "MATCH OF THE DAY"
