# The tutorial resumes with the bowling lesson, because the batting lesson is done. The game is closed right after the lessons.
wait "GO ON"
tap "GO ON"
wait "A BALL TAKES THREE TOUCHES. I WILL SHOW YOU."
tap "GO ON"
wait Length
tap Length
wait Glowing/Text
swipe Glowing/Text 0 640
wait Release
tap Release
wait "GO ON"
tap "GO ON"
wait "MEET MY TEAM"
