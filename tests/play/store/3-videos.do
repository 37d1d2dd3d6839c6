# With video adverts, watching a video brings coins, and a payment removes the adverts.
#! --adverts
wait "MATCH OF THE DAY"
pause 0.5
tap Right/Coins
wait "WATCH A VIDEO"
tap "WATCH A VIDEO"
wait "CONGRATULATIONS!"
tap "OK"
pause 3
expect Right/Coins "14000"
tap "NO MORE VIDEOS"
wait "CONFIRMATION"
tap Buttons/Yes
wait "CONGRATULATIONS!"
tap "OK"
gone "NO MORE VIDEOS"
