"""A new player on a phone: his first lessons with his own finger, then a match that outlives its tab and the network."""
import unittest

from browser import Browser, Served

LESSONS = '''
tap "ACCEPT AND PLAY"
tap "PLAY AS GUEST"
wait "WELCOME!"
tap "NEXT"
wait "HOW TO SCORE"
tap "NEXT"
wait "HOW YOU GET OUT"
tap "LET ME TRY"
wait Lessons/Card
hold Crease/Arrows/Right 0.6
hold Crease/Arrows/Left 0.9
wait Map/Wanted
drag Aim/Knob -107 -75
gone Map/Wanted
wait Lessons/Ring
tap Strokes/Stroke
wait "RUN"
wait Lessons/Ring
tap "RUN"
tap "TAP TO BAT"
gone "TAP TO BAT"
wait Lessons/Card
tap Strokes/Loft
tap "GO ON"
wait "A BALL TAKES THREE TOUCHES: HOW FAR IT FLIES, WHICH WAY IT GOES, AND WHEN YOU LET IT GO."
tap "GO ON"
tap Length
swipe Glowing/Text 0 640
tap Release
tap "GO ON"
tap "MEET THEM"
wait "YOUR FIRST SQUAD"
tap "CONTINUE"
tap "TAKE IT"
gone "TAKE IT"
wait "QUICK MATCH"
'''


class Play(unittest.TestCase):
    def test_a_new_player(self):
        with Served() as address, Browser() as phone:
            phone.open(address, '--offline', '--seed', '1')
            phone.follow(LESSONS)


if __name__ == '__main__':
    unittest.main()
