"""Plays whole online matches through ./serve, between two phones, and between a phone and the desktop game. During each match the server or a
phone's connection fails for some seconds. Both devices must end with the same scorecards. They draw nothing, so a match takes only minutes.
Also tests a payment after which the phone ends the game at once."""
import contextlib, json, os, pathlib, re, shutil, signal, sqlite3, subprocess, tempfile, time, unittest

from browser import Browser, PageServer, root

PLAY_BALLS = '''
    tap "HEADS" after 0.5
    tap "BAT" after 0.5
    tap Right/Play after 0.5
    tap Strokes/Loft after 0.4
    tap "LENGTH" after 0.5
    swipe "DRAW A LINE UP" 20 620
    tap "RELEASE" after 0.7
'''
READ_SCORECARD = '''pause 0.5
read Score/Card
tap Score/Card/Sides/Bowling
pause 0.5
read Score/Card
'''
FIND_OPPONENT = '''wait "ACCEPT AND PLAY"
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
until "2 OVERS A SIDE" 300''' + PLAY_BALLS + '''read "2 OVERS A SIDE"
'''
READ_RESULT = 'until Result/Line 1500' + PLAY_BALLS + 'read Result/Line\n'
WHOLE_MATCH = FIND_OPPONENT + 'until Score/Card/Sides 1500' + PLAY_BALLS + READ_SCORECARD + READ_RESULT + 'tap Result/Next\nwait Score/Card/Sides\n' + READ_SCORECARD
PAY_FOR_TASK = '''wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
until "MATCH OF THE DAY" 300
pause 1
tap "CAREER AND MORE"
pause 1
tap "ACADEMY"
wait "FAR COASTS"
pause 1
tap "NEXT DOOR"
wait "THIN AIR"
pause 1
tap c0
wait "TASK 1/3"
pause 1
tap Info/Play
pause 1000000
'''
# Stops the page for ever as soon as it has sent a payment, as if the phone had ended it at this moment.
STOP_AFTER_PAYMENT = '''const {send} = WebSocket.prototype;
WebSocket.prototype.send = function (bytes) {
    send.call(this, bytes);
    while (new TextDecoder('latin1').decode(bytes).includes('.ChangeCurrency ')) {}
};'''
SAVES = {'preferences.json': '{"Tutorial": true, "FirstRun": 0}'}  # without the tutorial
END_WITH_TEST = 'setpriv', '--pdeathsig', 'TERM'  # ends a program together with the test, even if the test is killed
MATCH_TIMEOUT = 900  # in seconds, for a busy machine; otherwise a match takes two minutes


class Server:
    """Runs ./serve at a loopback address that no other test uses."""

    def __init__(self):
        self.address = f'127.{os.getpid() // 250 % 250 + 1}.{os.getpid() % 250 + 1}.7'
        self.data = tempfile.mkdtemp(prefix='cricket-server-')
        self.content = pathlib.Path(self.data) / 'content'
        shutil.copytree(root / 'assets/backend', self.content / 'assets/backend')
        (self.content / 'serve').symlink_to(root / 'serve')
        # The game usually replaces a missing opponent by the computer after some seconds. On a busy machine the page may start much later
        # than the desktop game, so here they wait for an hour.
        settings = (root / 'assets/resources/Data/RemoteConfigData.json').read_text()
        changed, count = re.subn(r'(MPMatchMakingPage_TimerTime\W+Time\W+)\d+', r'\g<1>3600', settings)
        assert count == 1
        (self.content / 'assets/backend/title/RemoteConfigData.json').write_text(changed)

    def start(self):
        environment = {**os.environ, 'SERVER_DATA': self.data, 'WORKER': str(root / 'build/worker'),
                       'PATH': '/usr/local/bin:/usr/bin:/bin'}  # the usual PATH of users other than root
        self.process = subprocess.Popen([*END_WITH_TEST, self.content / 'serve', '', self.address], env=environment,
                                        stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL, start_new_session=True)

    def stop(self, how=signal.SIGTERM):
        os.killpg(self.process.pid, how)
        self.process.wait()

    def suspend_gateway(self, seconds):
        """Suspends the process that passes on the phones' messages: their connections stay open, but no data arrives. The browser's own
        offline mode does not affect open WebSockets."""
        workers = subprocess.run(['pgrep', '-g', str(self.process.pid), '-x', 'worker'], capture_output=True, text=True).stdout.split()
        gateway, = (int(pid) for pid in workers if b'\0gate\0' in pathlib.Path(f'/proc/{pid}/cmdline').read_bytes())
        os.kill(gateway, signal.SIGSTOP)
        time.sleep(seconds)
        os.kill(gateway, signal.SIGCONT)

    def coins(self):
        """Returns the coins of the only account, or None if there is no account yet."""
        with contextlib.suppress(sqlite3.Error), contextlib.closing(sqlite3.connect(f'file:{self.data}/players.sqlite?mode=ro', uri=True)) as accounts:
            return next((coins for coins, in accounts.execute("SELECT amount FROM currencies WHERE code='GC'")), None)

    def end(self):
        self.stop()
        shutil.rmtree(self.data, ignore_errors=True)


class PhonePlayer:
    def __init__(self, page, *options, steps=WHOLE_MATCH):
        self.browser = Browser()
        self.browser.open(page, '--offscreen', '--data', '/data', '--do', '/steps.do', *options,
                          files={'/steps.do': steps, **{'/data/' + name: text for name, text in SAVES.items()}})

    def lines(self):  # the browser's log has each line as a quoted JSON text
        return [json.loads(quoted[0]) for line in self.browser.console() if (quoted := re.search(r'".*"$', line))]

    def end(self):
        self.browser.__exit__()


class DesktopPlayer:
    def __init__(self, *options):
        self.folder = pathlib.Path(tempfile.mkdtemp(prefix='cricket-window-'))
        for name, text in SAVES.items():
            (self.folder / name).write_text(text)
        (self.folder / 'steps.do').write_text(WHOLE_MATCH)
        self.log = open(self.folder / 'said', 'w')
        self.process = subprocess.Popen([*END_WITH_TEST, root / 'build/cricket', '--offscreen', '--data', self.folder, '--do', self.folder / 'steps.do', *options],
                                        env={**os.environ, 'SDL_VIDEODRIVER': 'offscreen', 'ALSOFT_DRIVERS': 'null'},
                                        stdout=self.log, stderr=self.log, start_new_session=True)

    def lines(self):
        return (self.folder / 'said').read_text().splitlines()

    def end(self):
        self.process.terminate()
        self.process.wait()
        self.log.close()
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

    def serve_page(self, game=None):
        page_server = PageServer(game=game)
        self.addCleanup(page_server.__exit__)
        return page_server.__enter__()

    def wait_for(self, devices, count):
        """Waits until each device has done so many "read" steps, and returns the texts that these have printed."""
        end = time.monotonic() + MATCH_TIMEOUT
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
        self.assertEqual(len(set(first)), 6, first)  # the overs, two cards after each innings, and the result

    def test_two_phones_continue_after_a_server_restart(self):
        # The first phone gets the server's address as an option, the second one from the host of the page.
        phones = [self.device(PhonePlayer, self.serve_page(), '--server', self.server.address), self.device(PhonePlayer, self.serve_page(self.server.address))]
        self.wait_for(phones, 1)
        time.sleep(20)  # the first balls are played in this time
        self.server.stop(signal.SIGKILL)
        time.sleep(3)
        self.server.start()
        self.compare(phones)

    def test_player_who_switches_tabs_loses(self):
        leaver, other = phones = [self.device(PhonePlayer, self.serve_page(self.server.address), steps=FIND_OPPONENT + READ_RESULT) for _ in range(2)]
        self.wait_for(phones, 1)
        time.sleep(10)
        leaver.browser.enter_background()
        self.assertIn('YOU WON THE MATCH BY OPPONENT DISCONNECTION', self.wait_for([other], 2)[0][1])
        leaver.browser.enter_foreground()
        self.assertRegex(self.wait_for([leaver], 2)[0][1], 'GUEST_.* WON THE MATCH BY OPPONENT DISCONNECTION')

    def test_phone_with_interrupted_connection_plays_against_desktop(self):
        devices = [self.device(PhonePlayer, self.serve_page(self.server.address)), self.device(DesktopPlayer, '--server', self.server.address)]
        self.wait_for(devices, 1)
        time.sleep(20)
        self.server.suspend_gateway(3)
        self.compare(devices)

    def test_fee_comes_back_if_the_phone_ends_the_game_right_after_the_payment(self):
        profile, page = tempfile.mkdtemp(prefix='cricket-payment-'), self.serve_page(self.server.address)
        self.addCleanup(shutil.rmtree, profile, ignore_errors=True)

        def wait_for_coins(is_wanted):
            end = time.monotonic() + 300
            while (coins := self.server.coins()) is None or not is_wanted(coins):
                self.assertLess(time.monotonic(), end, coins)
                time.sleep(0.1)
            return coins
        with Browser(profile=profile) as phone:
            phone.open(page, '--offscreen', '--do', '/steps.do', preload=STOP_AFTER_PAYMENT,
                       files={'/steps.do': PAY_FOR_TASK, **{'/saves/cricket/' + name: text for name, text in SAVES.items()}})
            before = wait_for_coins(lambda coins: coins > 0)
            wait_for_coins(lambda coins: coins < before)
            phone.kill()
        with Browser(profile=profile) as phone:
            phone.open(page, '--offscreen')
            wait_for_coins(lambda coins: coins == before)


if __name__ == '__main__':
    unittest.main()
