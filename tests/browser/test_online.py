"""An online match through ./serve, to its last ball: on two phones, and on a phone and in a window. Meanwhile the server dies, or
the phone's line does, for some seconds. Both devices end with the same cards. They draw nothing, so they play faster than life."""
import json, os, pathlib, re, shutil, signal, subprocess, tempfile, time, unittest

from browser import Browser, Served, root

BALLS = '''
    tap "HEADS" after 0.5
    tap "BAT" after 0.5
    tap Right/Play after 0.5
    tap Strokes/Loft after 0.4
    tap "LENGTH" after 0.5
    swipe "DRAW A LINE UP" 20 620
    tap "RELEASE" after 0.7
'''
CARD = '''pause 0.5
read Score/Card
tap Score/Card/Sides/Bowling
pause 0.5
read Score/Card
'''
MEET = '''wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
until "QUICK MATCH" 300
until "INDIA" 60
tap "CAREER AND MORE"
pause 1
tap "MULTIPLAYER"
wait "ONE AGAINST ONE"
tap "ONE AGAINST ONE"
tap "NEXT"
wait "FIND OPPONENT"
pause 1
tap "FIND OPPONENT"
until "GET READY" 900
tap "GET READY"
until "2 OVERS A SIDE" 300''' + BALLS + '''read "2 OVERS A SIDE"
'''
RESULT = 'until Result/Line 1500' + BALLS + 'read Result/Line\n'
MATCH = MEET + 'until Score/Card/Sides 1500' + BALLS + CARD + RESULT + 'tap Result/Next\nwait Score/Card/Sides\n' + CARD
SAVES = {'preferences.json': '{"Tutorial": true, "FirstRun": 0}'}  # he knows the game
WITH_US = 'setpriv', '--pdeathsig', 'TERM'  # ends with the test, also if that is killed
WHOLE_MATCH = 900  # seconds, on a busy machine; else it takes two minutes


class Server:
    """./serve on an address of its own."""

    def __init__(self):
        self.address = f'127.{os.getpid() // 250 % 250 + 1}.{os.getpid() % 250 + 1}.7'
        self.data = tempfile.mkdtemp(prefix='cricket-server-')
        self.content = pathlib.Path(self.data) / 'content'
        shutil.copytree(root / 'assets/backend', self.content / 'assets/backend')
        (self.content / 'serve').symlink_to(root / 'serve')
        # Who finds nobody soon plays the computer. On a busy machine a page may come much later than a window: here they wait.
        settings = (root / 'assets/resources/Data/RemoteConfigData.json').read_text()
        longer, found = re.subn(r'(MPMatchMakingPage_TimerTime\W+Time\W+)\d+', r'\g<1>3600', settings)
        assert found == 1
        (self.content / 'assets/backend/title/RemoteConfigData.json').write_text(longer)

    def start(self):
        surroundings = {**os.environ, 'SERVER_DATA': self.data, 'WORKER': str(root / 'build/worker'),
                        'PATH': '/usr/local/bin:/usr/bin:/bin'}  # as whoever is not root has it
        self.process = subprocess.Popen([*WITH_US, self.content / 'serve', '', self.address], env=surroundings,
                                        stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL, start_new_session=True)

    def stop(self, how=signal.SIGTERM):
        os.killpg(self.process.pid, how)
        self.process.wait()

    def deaden_phones(self, seconds):
        """Their lines stay open, but nothing passes. Browsers' own "offline" leaves a WebSocket that is open alone."""
        workers = subprocess.run(['pgrep', '-g', str(self.process.pid), '-x', 'worker'], capture_output=True, text=True).stdout.split()
        gate, = (int(pid) for pid in workers if b'\0gate\0' in pathlib.Path(f'/proc/{pid}/cmdline').read_bytes())
        os.kill(gate, signal.SIGSTOP)
        time.sleep(seconds)
        os.kill(gate, signal.SIGCONT)

    def end(self):
        self.stop()
        shutil.rmtree(self.data, ignore_errors=True)


class Phone:
    def __init__(self, page, *options, steps=MATCH):
        self.browser = Browser()
        self.browser.open(page, '--offscreen', '--data', '/data', '--do', '/steps.do', *options,
                          files={'/steps.do': steps, **{'/data/' + name: text for name, text in SAVES.items()}})

    def lines(self):  # the console has them as quoted texts
        return [json.loads(told[0]) for line in self.browser.console() if (told := re.search(r'".*"$', line))]

    def end(self):
        self.browser.__exit__()


class Window:
    def __init__(self, *options):
        self.folder = pathlib.Path(tempfile.mkdtemp(prefix='cricket-window-'))
        for name, text in SAVES.items():
            (self.folder / name).write_text(text)
        (self.folder / 'steps.do').write_text(MATCH)
        self.said = open(self.folder / 'said', 'w')
        self.process = subprocess.Popen([*WITH_US, root / 'build/cricket', '--offscreen', '--data', self.folder, '--do', self.folder / 'steps.do', *options],
                                        env={**os.environ, 'SDL_VIDEODRIVER': 'offscreen', 'ALSOFT_DRIVERS': 'null'},
                                        stdout=self.said, stderr=self.said, start_new_session=True)

    def lines(self):
        return (self.folder / 'said').read_text().splitlines()

    def end(self):
        self.process.terminate()
        self.process.wait()
        self.said.close()
        shutil.rmtree(self.folder, ignore_errors=True)


class OnlineMatch(unittest.TestCase):
    def setUp(self):
        self.server = Server()
        self.server.start()
        self.addCleanup(self.server.end)

    def device(self, kind, *options, **others):
        device = kind(*options, **others)
        self.addCleanup(device.end)
        return device

    def page(self, game=None):
        served = Served(game=game)
        self.addCleanup(served.__exit__)
        return served.__enter__()

    def wait_for(self, devices, count):
        """What each has read, once it has read so much."""
        end = time.monotonic() + WHOLE_MATCH
        while True:
            lines = [device.lines() for device in devices]
            read = [[line.split('reads:')[1] for line in said if 'reads:' in line] for said in lines]
            if all(len(texts) >= count for texts in read):
                return read
            for said in lines:
                self.assertFalse([line for line in said if 'steps.do:' in line], '\n'.join(said[-30:]))
            self.assertLess(time.monotonic(), end, [said[-10:] for said in lines])
            time.sleep(1)

    def compare(self, devices):
        first, second = self.wait_for(devices, 6)
        self.assertEqual(first, second)
        self.assertEqual(len(set(first)), 6, first)  # what one reads first, two cards of each innings, and the result

    def test_two_phones_play_on_when_the_server_was_gone(self):
        # One knows the server's address, the other has it from who serves the page.
        phones = [self.device(Phone, self.page(), '--server', self.server.address), self.device(Phone, self.page(self.server.address))]
        self.wait_for(phones, 1)
        time.sleep(20)  # in the midst of the first balls
        self.server.stop(signal.SIGKILL)
        time.sleep(3)
        self.server.start()
        self.compare(phones)

    def test_whoever_leaves_for_another_tab_has_lost(self):
        gone, other = phones = [self.device(Phone, self.page(self.server.address), steps=MEET + RESULT) for _ in range(2)]
        self.wait_for(phones, 1)
        time.sleep(10)
        gone.browser.leave()
        self.assertIn('YOU WON THE MATCH BY OPPONENT DISCONNECTION', self.wait_for([other], 2)[0][1])
        gone.browser.come_back()
        self.assertRegex(self.wait_for([gone], 2)[0][1], 'GUEST_.* WON THE MATCH BY OPPONENT DISCONNECTION')

    def test_a_phone_with_a_broken_line_plays_with_a_window(self):
        devices = [self.device(Phone, self.page(self.server.address)), self.device(Window, '--server', self.server.address)]
        self.wait_for(devices, 1)
        time.sleep(20)
        self.server.deaden_phones(3)
        self.compare(devices)


if __name__ == '__main__':
    unittest.main()
