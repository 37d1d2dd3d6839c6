# Whoever was here before reaches the menu by himself.
wait "QUICK MATCH"
wait "INDIA"
expect Coins "25000"
