# He listens to a commentator and rents another one, who speaks at once. Where there are no films, none is offered.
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
gone "WATCH A VIDEO"
tap Close
gone "RENT THIS VOICE?"
tap EZRO_ENGLISH
tap EZRO_ENGLISH/Rent
wait "RENT THIS VOICE?"
pause 0.3
tap "200 COINS"
gone "RENT THIS VOICE?"
expect Coins "24800"
pause 2.5
expect EZRO_ENGLISH "SPEAKS"
tap Back
wait "MATCH OF THE DAY"
