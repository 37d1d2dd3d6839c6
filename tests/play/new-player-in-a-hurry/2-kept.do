# After the restart the main menu appears at once: the skipped tutorial does not come back.
wait "QUICK MATCH"
wait "INDIA"
