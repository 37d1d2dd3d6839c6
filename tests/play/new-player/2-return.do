# Whoever was here before reaches the menu by himself, and finds his settings.
wait "QUICK MATCH"
wait "INDIA"
expect Coins "25000"
tap Settings
wait "How you choose the shot"
expect Quality/Value "MEDIUM"
tap Back
wait "QUICK MATCH"
