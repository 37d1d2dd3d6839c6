wait "QUICK MATCH"
wait "INDIA"
