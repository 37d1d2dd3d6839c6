wait Page
tap Tell
pause 0.4
expect GENERIC_DB "INTERNET CONNECTION LOST"
tap "RETRY"
expect Answer told
tap Ask
pause 0.4
tap "NO"
expect Answer no
tap Sell
pause 0.4
tap Pay
expect Answer paid
