# The coins went once, and what they bought is there.
wait "MATCH OF THE DAY"
wait "Mihir Sengar"
