"""Plays the tutorial by touch, and a match that is resumed without a network after its tab was killed."""
import shutil, tempfile, unittest

from browser import Browser, PageServer

TUTORIAL_STEPS = '''
tap "ACCEPT AND PLAY"
tap "PLAY AS GUEST"
wait "WELCOME!"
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
gone Lessons/Ring
wait Lessons/Ring
tap Strokes/Loft
tap "GO ON"
wait "A BALL TAKES THREE TOUCHES. I WILL SHOW YOU."
tap "GO ON"
tap Length
swipe Glowing/Text 0 640
tap Release
tap "GO ON"
tap "MEET MY TEAM"
wait "YOUR FIRST SQUAD"
tap "CONTINUE"
tap "TAKE IT"
gone "TAKE IT"
wait "QUICK MATCH"
'''
# Steps for the game's own scripted input, which plays the match without drawing. This takes seconds instead of a quarter of an hour.
START_MATCH = '''
until "ACCEPT AND PLAY" 300
tap "ACCEPT AND PLAY"
until "PLAY AS GUEST" 100
tap "PLAY AS GUEST"
until "QUICK MATCH" 200
pause 1
tap "QUICK MATCH"
until "AGAINST" 100
tap "2"
tap "NEXT"
until Bench 100
tap "NEXT"
until "CHOOSE THE GROUND" 100
tap "PLAY"
until "0.3" 900'''
RESUME_MATCH = '''
until "QUICK MATCH" 300
pause 1
tap "QUICK MATCH"
until "GO ON" 100
tap "GO ON"
until "0.3" 100
    tap "GOT IT"
until Result/Line 1500''' # won, lost or tied
PLAY_BALLS = '''
    tap "GOT IT"
    tap "I AM READY"
    tap Strokes/Stroke after 0.35
    tap "RUN"
    tap "LENGTH" after 0.8
    swipe "DRAW A LINE UP" 0 620
    tap "RELEASE" after 0.5
    tap "HEADS"
    tap Choice/Bat
    tap "CONTINUE"
    tap "PLAY"
    tap "SKIP"
    tap "GO ON"
'''
RETURN_TO_MENU = '''
until "QUICK MATCH" 100
    tap "NO"
    tap "COLLECT" after 0.5
    tap "NEXT" after 0.5
    tap "HOME" after 0.5
'''  # "NO" declines the super over after a tie


class Play(unittest.TestCase):
    def setUp(self):
        page_server = PageServer()
        self.address = page_server.__enter__()
        self.addCleanup(page_server.__exit__)

    def test_tutorial_by_touch(self):
        with Browser() as phone:
            phone.open(self.address, '--offline', '--seed', '1')
            phone.follow(TUTORIAL_STEPS)

    def test_match_resumes_offline_after_a_killed_tab(self):
        profile = tempfile.mkdtemp(prefix='cricket-play-')
        self.addCleanup(shutil.rmtree, profile, ignore_errors=True)
        with Browser(profile=profile) as phone:
            phone.open(self.address, '--offscreen', '--offline', '--seed', '1', '--do', '/steps.do', files={
                '/saves/cricket/preferences.json': '{"Tutorial": true, "FirstRun": 0}',
                '/steps.do': START_MATCH + PLAY_BALLS + 'tap Pause\nuntil "NOBODY GOES ON" 1000000'})
            phone.wait_for('return window.HasAllFiles && navigator.serviceWorker.ready.then(worker => Boolean(worker.active))')
            phone.follow('wait "RESUME"', 900)
            phone.kill()
        with Browser(profile=profile) as phone:
            phone.cut_network()
            phone.open(self.address, '--offscreen', '--offline', '--seed', '2', '--do', '/steps.do',
                       files={'/steps.do': RESUME_MATCH + PLAY_BALLS + RETURN_TO_MENU})
            self.assertEqual(phone.wait_for("return window.GameExitStatus === undefined ? '' : String(GameExitStatus)", 1500), '0', phone.console()[-20:])
            waiting = phone.run("return [...Saves.storedVersions.keys()].filter(path => path.includes('Match') && FS.analyzePath(path).exists)")
            self.assertEqual(waiting, [], 'what is over must not wait on the menu')


if __name__ == '__main__':
    unittest.main()
