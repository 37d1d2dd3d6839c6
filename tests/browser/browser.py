"""A real browser at a phone's size, with touch, for tests: Chromium, through Debian's chromium-driver. firefox.py has Firefox, and
webkit.py has WebKit, the engine of Safari; both follow the same steps.

    with Served() as address, Browser() as phone:
        phone.open(address, '--offline')
        phone.wait_for('return !!window.Module')     # until a script gives something true
        phone.follow('tap "NEXT"')                   # steps as in tests/play, but the browser's own finger does them
        phone.touch((100, 200))                      # several points: several fingers
        phone.picture('menu.png')
        phone.new_tab()                              # phone.switch_to(tab) goes back to an earlier value of phone.tab
        phone.cut_network()
        phone.kill()                                 # the tab's process, as a phone does that is short of memory
        print(phone.said)                            # the console so far
"""
import base64, http.client, json, os, pathlib, re, shutil, subprocess, sys, tempfile, threading, time

root = pathlib.Path(__file__).resolve().parents[2]
sys.path.append(str(root / 'tools/page'))
import serve


class Served:
    """The page on a port of its own."""
    servers = {}  # by address

    def __init__(self, folder=serve.BUILT, **others):
        self.server = serve.listen(folder, **others)

    def __enter__(self):
        threading.Thread(target=self.server.serve_forever, daemon=True).start()
        address = f'http://localhost:{self.server.server_port}/'
        Served.servers[address] = self.server
        return address

    def __exit__(self, *_):
        self.server.shutdown()
        self.server.server_close()


def run_first(server, script):
    """Makes the pages of this server run a script before their own. Only Chromium's driver has a command for that."""
    if not hasattr(server, 'first_script'):
        find = server.find

        def found(name):
            if name == 'first.js':
                return server.first_script.encode()
            data = b'<title></title>' if name == 'blank.html' else find(name)
            return data.replace(b'<title>', b'<script src="first.js"></script><title>', 1) if data and name.endswith('.html') else data
        server.find = found
    server.first_script = script


def options_script(options, files):
    return f'window.Asked = {json.dumps({"options": options, "files": files})};'


def words_of(line):
    """What stands in quotes is one word, and keeps the first of them, as the game wants it."""
    return [word[:-1] if word[0] == '"' else word for word in re.findall(r'"[^"]*"|[^\s"]+', line.split(' #')[0])]


# As long as the game sees a finger: at least one frame, and of a long one it counts a tenth of a second.
HOLD = '''const [seconds] = arguments;
return (async () => {
    for (let gone = 0, last = performance.now(); gone < seconds;) {
        const now = await new Promise(requestAnimationFrame);
        gone += Math.min(0.1, Math.max(0, now - last) / 1000);
        last = now;
    }
})()'''
# Until the game has done what a touch asks for; a page that the touch has hidden draws no more.
ANSWERED = 'return new Promise(done => { requestAnimationFrame(() => done(true)); setTimeout(done, 1000, false); })'


class Hand:
    """Follows steps as src/platform/application/ScriptedInput.h explains them: wait, gone, tap, hold, drag, swipe, pause, picture, until. A
    browser has run, touch, picture and console for it, and its width and height."""

    def wait_for(self, script, seconds=120):
        end = time.monotonic() + seconds
        while not (value := self.run(script)):
            if time.monotonic() > end:
                raise TimeoutError(f'{script} does not come; the console: ' + '\n'.join(self.console()[-20:]))
            time.sleep(0.1)
        return value

    def spot(self, name):
        """Where that is now: x, y, the size of a layout's unit, and whether a touch reaches it. Nothing if it cannot be seen."""
        found = self.run("return window.Module?.calledRun ? Module.ccall('SpotOf', 'string', ['string'], arguments[0]) : ''", [name])
        if not found:
            return None
        x, y, unit, is_free = map(float, found.split())
        lifted = self.run('return Phone.canvas().getBoundingClientRect().top')  # while one writes
        return x * self.width, y * self.height + lifted, unit * self.width, bool(is_free)

    def find(self, name, seconds, is_free=False):
        end = time.monotonic() + seconds
        while not ((spot := self.spot(name)) and (spot[3] or not is_free)):
            if time.monotonic() > end:
                raise TimeoutError(f"{name.strip(chr(34))} {'lies under something' if spot else 'does not come'}\n" + '\n'.join(self.console()[-20:]))
            time.sleep(0.1)
        return spot

    def follow(self, steps, seconds=120):
        lines = [line for line in steps.splitlines() if line.strip() and not line.strip().startswith('#')]
        while lines:
            line = lines.pop(0)
            words = words_of(line)
            if words[0] != 'until':
                self.step(words, seconds)
                continue
            within = []
            while lines and lines[0].startswith(' '):
                within.append(words_of(lines.pop(0)))
            end = time.monotonic() + float(words[2] if len(words) > 2 else 600)
            while not self.spot(words[1]):
                if time.monotonic() > end:
                    self.find(words[1], 0)
                for step in within:
                    if (spot := self.spot(step[1])) and spot[3]:
                        if 'after' in step:
                            time.sleep(float(step[step.index('after') + 1]))
                        try:
                            self.step(step[:step.index('after')] if 'after' in step else step, 1)
                        except TimeoutError:
                            pass  # it has gone meanwhile
                        break

    def step(self, words, seconds):
        verb, name = words[0], words[1] if len(words) > 1 else ''
        if verb == 'pause':
            return time.sleep(float(name))
        if verb == 'picture':
            return self.picture(name)
        if verb == 'gone':
            end = time.monotonic() + seconds
            while self.spot(name):
                if time.monotonic() > end:
                    raise TimeoutError(f'{name} does not go')
                time.sleep(0.1)
            return
        x, y, unit, _ = self.find(name, seconds, verb != 'wait')
        numbers = [float(word) for word in words[2:]]
        if verb == 'wait':
            return
        if verb in ('tap', 'hold'):
            self.touch((x, y), seconds=numbers[0] if numbers else 0.06)
        elif verb in ('drag', 'swipe'):
            self.touch((x, y), seconds=0.5 if verb == 'drag' else 0.15, way=(numbers[0] * unit, -numbers[1] * unit))
        else:
            raise ValueError(f'there is no step {verb}')
        self.run(ANSWERED)  # else the next step looks at what was there before, and touches what has come in its place


class Driven(Hand):
    """A browser that takes the commands of WebDriver. Its own class has `ask`, which sends one."""

    def run(self, script, *values):
        return self.ask('POST', '/execute/sync', {'script': script, 'args': values})

    def new_tab(self):
        self.switch_to(self.ask('POST', '/window/new', {'type': 'tab'})['handle'])

    def switch_to(self, tab):
        self.ask('POST', '/window', {'handle': tab})
        self.tab = tab

    def picture(self, file):
        pathlib.Path(file).write_bytes(base64.b64decode(self.ask('GET', '/screenshot')))


class Browser(Driven):
    def __init__(self, width=844, height=390, density=1, profile=None):
        self.own = None if profile else tempfile.mkdtemp(prefix='cricket-browser-')
        self.width, self.height = width, height
        self.profile, self.said = str(profile or self.own), []
        for _ in range(5):  # it ends when somebody has just taken its port
            self.driver = subprocess.Popen(['chromedriver', '--port=0'], stdout=subprocess.PIPE, text=True, start_new_session=True)
            told = (re.search(r'started successfully on port (\d+)', line) for line in self.driver.stdout)
            if port := next(filter(None, told), None):
                break
        else:
            raise RuntimeError('chromium-driver does not start')
        self.line = http.client.HTTPConnection('localhost', int(port[1]), timeout=300)
        flags = ['--headless=new', '--disable-quic', '--no-first-run', '--disable-background-networking', '--disable-component-update',
                 '--disable-sync', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--autoplay-policy=user-gesture-required',
                 f'--window-size={width},{height}', f'--user-data-dir={self.profile}']
        if os.getuid() == 0:
            flags.append('--no-sandbox')
        self.session = ''
        made = self.ask('POST', '/session', {'capabilities': {'alwaysMatch': {
            'browserName': 'chrome', 'goog:loggingPrefs': {'browser': 'ALL'}, 'timeouts': {'script': 280000, 'pageLoad': 280000},
            'goog:chromeOptions': {'args': flags, 'mobileEmulation': {
                'deviceMetrics': {'width': width, 'height': height, 'pixelRatio': density, 'touch': True, 'mobile': True}}}}}})
        self.session = '/session/' + made['sessionId']
        self.tab = self.ask('GET', '/window')

    def ask(self, method, path, body=None):
        self.line.request(method, (self.session if path != '/session' else '') + path, json.dumps(body) if body is not None else None,
                          {'Content-Type': 'application/json'})
        value = json.loads(self.line.getresponse().read())['value']
        if isinstance(value, dict) and 'error' in value:
            raise RuntimeError(f"{value['error']}: {value['message'].splitlines()[0]}")
        return value

    def command(self, name, **values):  # of the browser's own protocol
        return self.ask('POST', '/goog/cdp/execute', {'cmd': name, 'params': values})

    def open(self, address, *options, files={}, first=''):
        """options: of the game, as --offline; files: what it finds, by path, as steps for --do; first: a script that runs before the page's own"""
        self.command('Page.addScriptToEvaluateOnNewDocument', source=f'{options_script(options, files)}\n{first}')
        self.ask('POST', '/url', {'url': address})

    def console(self):
        self.said += [entry['message'] for entry in self.ask('POST', '/se/log', {'type': 'browser'})]
        return self.said

    def touch(self, *points, seconds=0.05, way=(0, 0)):
        """Fingers that come down together, move by "way" if there is one, and leave."""
        def fingers(share):
            return [{'x': x + way[0] * share, 'y': y + way[1] * share, 'id': i} for i, (x, y) in enumerate(points)]
        self.command('Input.dispatchTouchEvent', type='touchStart', touchPoints=fingers(0))
        if any(way):
            begun = time.monotonic()
            while (gone := time.monotonic() - begun) < seconds:
                self.command('Input.dispatchTouchEvent', type='touchMove', touchPoints=fingers(gone / seconds))
                time.sleep(0.016)
            self.command('Input.dispatchTouchEvent', type='touchMove', touchPoints=fingers(1))
        else:
            self.run(HOLD, seconds)
        self.command('Input.dispatchTouchEvent', type='touchEnd', touchPoints=[])

    def leave(self):
        """For another tab, as a phone does when somebody calls."""
        self.left = self.tab
        self.new_tab()
        self.command('Page.bringToFront')

    def come_back(self):
        self.switch_to(self.left)
        self.command('Page.bringToFront')

    def kill(self):
        """Ends the tab at once, without a word to it."""
        for line in subprocess.run(['ps', '-eo', 'pid,args'], capture_output=True, text=True).stdout.splitlines():
            if '--type=renderer' in line and self.profile in line:
                os.kill(int(line.split()[0]), 9)

    def cut_network(self, is_cut=True):
        self.command('Network.enable')
        self.command('Network.emulateNetworkConditions', offline=is_cut, latency=0, downloadThroughput=-1, uploadThroughput=-1)

    def __enter__(self):
        return self

    def __exit__(self, *_):
        try:
            self.ask('DELETE', '')
        except Exception:
            pass
        self.line.close()
        self.driver.terminate()
        self.driver.communicate()
        if self.own:
            shutil.rmtree(self.own, ignore_errors=True)
