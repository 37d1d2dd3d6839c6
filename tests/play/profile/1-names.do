# A new user changes name and motto. The game refuses invalid texts, gives the reason, and keeps the old ones.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "MATCH OF THE DAY"
pause 0.5
tap Header/Profile
wait "YOUR PROFILE"
expect Cards "No match finished yet"
pause 0.3
tap EditName
tap NameField
type Жанна <b>
tap "SAVE"
expect Who "Жанна b"
tap EditName
tap NameField
type Aveneverendingname
tap "SAVE"
expect Who "No more than 12 letters"
expect Who "Жанна b"
tap EditDetails
tap DetailsField
type what an Idiot
tap "SAVE"
expect Who "Please choose a friendlier name"
tap EditDetails
tap DetailsField
type Σωκράτης is my hero
tap "SAVE"
expect Who "Σωκράτης is my hero"
tap "ALL FIGURES"
wait "HAT-TRICKS"
tap "SUMMARY"
wait "No match finished yet"
tap Back
wait "MATCH OF THE DAY"
