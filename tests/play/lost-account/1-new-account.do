# His account is lost, and no older game noted where it was: at a server, or on this device.
wait "YOUR ACCOUNT"
expect "IF YOU HAVE PLAYED ELSEWHERE"
tap "OK"
gone "YOUR ACCOUNT"
