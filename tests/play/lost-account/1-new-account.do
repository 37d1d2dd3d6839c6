# The user was signed in, but the account is missing on this device, and the saves do not say whether a server has it. The message
# mentions both possibilities.
wait "YOUR ACCOUNT"
expect "IF YOU HAVE PLAYED ELSEWHERE"
tap "OK"
gone "YOUR ACCOUNT"
