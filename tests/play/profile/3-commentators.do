# The user listens to one commentator and rents another, who speaks at once. Without video adverts the game does not offer to pay
# by watching one.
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
