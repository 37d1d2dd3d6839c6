"""Browsers with a phone's screen size and touch, for tests. This file has Chromium, controlled through Debian's chromium-driver. firefox.py
has Firefox, and webkit.py has WebKit, the engine of Safari. All three run the same steps.

    with PageServer() as address, Browser() as phone:
        phone.open(address, '--offline')
        phone.wait_for('return !!window.Module')     # waits until the script returns a true value
        phone.follow('tap "NEXT"')                   # steps as in tests/play, carried out with the browser's touch events
        phone.touch((100, 200))                      # each point is a finger
        phone.save_screenshot('menu.png')
        phone.new_tab()                              # phone.switch_to(tab) goes back to an earlier value of phone.tab
        phone.cut_network()
        phone.kill()                                 # ends the tab's process, as a phone does when it is short of memory
        print(phone.console())                       # all lines of the console so far
"""
import base64, http.client, json, os, pathlib, re, shutil, subprocess, sys, tempfile, threading, time

root = pathlib.Path(__file__).resolve().parents[2]
sys.path.append(str(root / 'tools/page'))
import serve


class PageServer:
    """Serves the built page on a free port."""
    servers = {}  # the HTTP servers by address

    def __init__(self, folder=serve.PAGE_FOLDER, **others):
        self.server = serve.create_server(folder, **others)

    def __enter__(self):
        threading.Thread(target=self.server.serve_forever, daemon=True).start()
        address = f'http://localhost:{self.server.server_port}/'
        PageServer.servers[address] = self.server
        return address

    def __exit__(self, *_):
        self.server.shutdown()
        self.server.server_close()


PRELOAD_FILE = 'preload.js'


def set_preload_script(server, script):
    """Makes all pages of this server run a script before their own. Only Chromium's driver has a command for that."""
    if not hasattr(server, 'preload_script'):
        find = server.find

        def find_with_preload(name):
            if name == PRELOAD_FILE:
                return server.preload_script.encode()
            data = b'<title></title>' if name == 'blank.html' else find(name)
            return data.replace(b'<title>', f'<script src="{PRELOAD_FILE}"></script><title>'.encode(), 1) if data and name.endswith('.html') else data
        server.find = find_with_preload
    server.preload_script = script


def options_script(options, files):
    """Returns a script that passes command-line options and additional files to the game."""
    return f'window.LaunchOptions = {json.dumps({"options": options, "files": files})};'


def split_words(line):
    """Splits a step into words. A quoted text is one word and keeps its first quote, by which the game tells texts from names."""
    return [word[:-1] if word[0] == '"' else word for word in re.findall(r'"[^"]*"|[^\s"]+', line.split(' #')[0])]


# Waits until a touch has lasted for the given seconds of game time. On a slow machine this takes longer, because each frame adds at most
# 0.1 seconds to the game time.
HOLD_SCRIPT = '''const [seconds] = arguments;
return (async () => {
    for (let elapsed = 0, last = performance.now(); elapsed < seconds;) {
        const now = await new Promise(requestAnimationFrame);
        elapsed += Math.min(0.1, Math.max(0, now - last) / 1000);
        last = now;
    }
})()'''
# Waits for the next frame, in which the game handles the last touch. Gives up after a second, because a hidden page draws no frames.
NEXT_FRAME_SCRIPT = 'return new Promise(done => { requestAnimationFrame(() => done(true)); setTimeout(done, 1000, false); })'


class StepRunner:
    """Runs the steps that src/platform/application/ScriptedInput.h explains: wait, gone, tap, hold, drag, swipe, pause, picture and until.
    Subclasses have run, touch, save_screenshot and console, and the screen's width and height."""

    def wait_for(self, script, seconds=120):
        end = time.monotonic() + seconds
        while not (value := self.run(script)):
            if time.monotonic() > end:
                raise TimeoutError(f'{script} does not come; the console: ' + '\n'.join(self.console()[-20:]))
            time.sleep(0.1)
        return value

    def locate(self, name):
        """Returns an element's x and y, the size of a layout unit, all in CSS pixels, and whether a touch reaches the element. Returns None
        if the element is not visible."""
        found = self.run("return window.Module?.calledRun ? Module.ccall('DescribeTouchTarget', 'string', ['string'], arguments[0]) : ''", [name])
        if not found:
            return None
        x, y, unit, is_touchable = map(float, found.split())
        canvas_top = self.run('return Phone.canvas().getBoundingClientRect().top')  # above 0 while the phone's keyboard is open
        return x * self.width, y * self.height + canvas_top, unit * self.width, bool(is_touchable)

    def find(self, name, seconds, is_touchable=False):
        end = time.monotonic() + seconds
        while not ((target := self.locate(name)) and (target[3] or not is_touchable)):
            if time.monotonic() > end:
                raise TimeoutError(f"{name.strip(chr(34))} {'lies under something' if target else 'does not come'}\n" + '\n'.join(self.console()[-20:]))
            time.sleep(0.1)
        return target

    def follow(self, steps, seconds=120):
        lines = [line for line in steps.splitlines() if line.strip() and not line.strip().startswith('#')]
        while lines:
            line = lines.pop(0)
            words = split_words(line)
            if words[0] != 'until':
                self.run_step(words, seconds)
                continue
            nested_steps = []
            while lines and lines[0].startswith(' '):
                nested_steps.append(split_words(lines.pop(0)))
            end = time.monotonic() + float(words[2] if len(words) > 2 else 600)
            while not self.locate(words[1]):
                if time.monotonic() > end:
                    self.find(words[1], 0)
                for step in nested_steps:
                    if (target := self.locate(step[1])) and target[3]:
                        if 'after' in step:
                            time.sleep(float(step[step.index('after') + 1]))
                        try:
                            self.run_step(step[:step.index('after')] if 'after' in step else step, 1)
                        except TimeoutError:
                            pass  # the element has disappeared meanwhile
                        break

    def run_step(self, words, seconds):
        verb, name = words[0], words[1] if len(words) > 1 else ''
        if verb == 'pause':
            return time.sleep(float(name))
        if verb == 'picture':
            return self.save_screenshot(name)
        if verb == 'gone':
            end = time.monotonic() + seconds
            while self.locate(name):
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
            self.touch((x, y), seconds=0.5 if verb == 'drag' else 0.15, offset=(numbers[0] * unit, -numbers[1] * unit))
        else:
            raise ValueError(f'there is no step {verb}')
        self.run(NEXT_FRAME_SCRIPT)  # otherwise the next step could find an element that this touch is about to remove


class WebDriverBrowser(StepRunner):
    """A browser that understands WebDriver commands. Subclasses send them with `request`."""

    def run(self, script, *values):
        return self.request('POST', '/execute/sync', {'script': script, 'args': values})

    def new_tab(self):
        self.switch_to(self.request('POST', '/window/new', {'type': 'tab'})['handle'])

    def switch_to(self, tab):
        self.request('POST', '/window', {'handle': tab})
        self.tab = tab

    def save_screenshot(self, file):
        pathlib.Path(file).write_bytes(base64.b64decode(self.request('GET', '/screenshot')))


class Browser(WebDriverBrowser):
    def __init__(self, width=844, height=390, pixel_ratio=1, profile=None):
        self.temporary_profile = None if profile else tempfile.mkdtemp(prefix='cricket-browser-')
        self.width, self.height = width, height
        self.profile, self.console_lines = str(profile or self.temporary_profile), []
        for _ in range(5):  # the driver ends if another program has just taken its port
            self.driver = subprocess.Popen(['chromedriver', '--port=0'], stdout=subprocess.PIPE, text=True, start_new_session=True)
            matches = (re.search(r'started successfully on port (\d+)', line) for line in self.driver.stdout)
            if port := next(filter(None, matches), None):
                break
        else:
            raise RuntimeError('chromium-driver does not start')
        self.connection = http.client.HTTPConnection('localhost', int(port[1]), timeout=300)
        flags = ['--headless=new', '--disable-quic', '--no-first-run', '--disable-background-networking', '--disable-component-update',
                 '--disable-sync', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--autoplay-policy=user-gesture-required',
                 f'--window-size={width},{height}', f'--user-data-dir={self.profile}']
        if os.getuid() == 0:
            flags.append('--no-sandbox')
        self.session = ''
        session = self.request('POST', '/session', {'capabilities': {'alwaysMatch': {
            'browserName': 'chrome', 'goog:loggingPrefs': {'browser': 'ALL'}, 'timeouts': {'script': 280000, 'pageLoad': 280000},
            'goog:chromeOptions': {'args': flags, 'mobileEmulation': {
                'deviceMetrics': {'width': width, 'height': height, 'pixelRatio': pixel_ratio, 'touch': True, 'mobile': True}}}}}})
        self.session = '/session/' + session['sessionId']
        self.tab = self.request('GET', '/window')

    def request(self, method, path, body=None):
        self.connection.request(method, (self.session if path != '/session' else '') + path, json.dumps(body) if body is not None else None,
                                {'Content-Type': 'application/json'})
        value = json.loads(self.connection.getresponse().read())['value']
        if isinstance(value, dict) and 'error' in value:
            raise RuntimeError(f"{value['error']}: {value['message'].splitlines()[0]}")
        return value

    def command(self, name, **values):  # of the Chrome DevTools Protocol
        return self.request('POST', '/goog/cdp/execute', {'cmd': name, 'params': values})

    def open(self, address, *options, files={}, preload=''):
        """options: arguments of the game, such as --offline; files: texts of additional files for the game, by path; preload: a script that
        runs before the page's own"""
        self.command('Page.addScriptToEvaluateOnNewDocument', source=f'{options_script(options, files)}\n{preload}')
        self.request('POST', '/url', {'url': address})

    def console(self):
        self.console_lines += [entry['message'] for entry in self.request('POST', '/se/log', {'type': 'browser'})]
        return self.console_lines

    def touch(self, *points, seconds=0.05, offset=(0, 0)):
        """Touches all points at once, with one finger each, for the given seconds. offset: how far the fingers move meanwhile, in CSS pixels"""
        def touch_points(progress):
            return [{'x': x + offset[0] * progress, 'y': y + offset[1] * progress, 'id': i} for i, (x, y) in enumerate(points)]
        self.command('Input.dispatchTouchEvent', type='touchStart', touchPoints=touch_points(0))
        if any(offset):
            start = time.monotonic()
            while (elapsed := time.monotonic() - start) < seconds:
                self.command('Input.dispatchTouchEvent', type='touchMove', touchPoints=touch_points(elapsed / seconds))
                time.sleep(0.016)
            self.command('Input.dispatchTouchEvent', type='touchMove', touchPoints=touch_points(1))
        else:
            self.run(HOLD_SCRIPT, seconds)
        self.command('Input.dispatchTouchEvent', type='touchEnd', touchPoints=[])

    def enter_background(self):
        """Switches to another tab, which hides the page as a phone call does."""
        self.background_tab = self.tab
        self.new_tab()
        self.command('Page.bringToFront')

    def enter_foreground(self):
        self.switch_to(self.background_tab)
        self.command('Page.bringToFront')

    def kill(self):
        """Kills the tab's process, so that the page has no chance to save anything."""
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
            self.request('DELETE', '')
        except Exception:
            pass
        self.connection.close()
        self.driver.terminate()
        self.driver.communicate()
        if self.temporary_profile:
            shutil.rmtree(self.temporary_profile, ignore_errors=True)
