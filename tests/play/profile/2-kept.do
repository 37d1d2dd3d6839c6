# After a restart the profile still shows the new name and motto.
wait "MATCH OF THE DAY"
pause 0.5
tap Header/Profile
wait "YOUR PROFILE"
expect Who "Жанна b"
expect Who "Σωκράτης is my hero"
