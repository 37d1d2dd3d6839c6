"""WebKit, the engine of Safari, for tests: Debian's MiniBrowser on a virtual X screen.

    with PageServer() as address, WebKit() as phone:    # the rest is as in browser.py
        phone.kill('Network')                           # ends the process that stores the saves, as iPhones do while a page is in the background

The tests do not use WebKit's WebDriver program: its browser ends as soon as one of its processes ends, and keeps no saves. Instead each
page asks the test for the next script to run. The page also creates the touch events, because there is no touch screen.
"""
import functools, json, os, pathlib, shutil, signal, struct, subprocess, tempfile, threading, zlib

from browser import PageServer, StepRunner, options_script, serve, set_preload_script

BROWSER_PROGRAM = '/usr/lib/x86_64-linux-gnu/webkit2gtk-4.1/MiniBrowser'
END_WITH_TEST = 'setpriv', '--pdeathsig', 'TERM'  # ends a program together with the test, even if the test is killed
# Asks the test for scripts, runs them, and sends back their results.
POLLING_SCRIPT = '''(async () => {
    const page = Math.random(), Script = (async () => {}).constructor;
    for (let answer = null;;) try {
        const step = await (await fetch('/step', {method: 'POST', body: JSON.stringify({tab: window.name, page, answer})})).json();
        answer = step && await Script(step.script).apply(null, step.values).then(value => ({value: value ?? null}), problem => ({error: String(problem)}));
    } catch { // no connection: asks again
        await new Promise(done => setTimeout(done, 100));
    }
})();'''
# Simulates touches, for `touch` in browsers without touch input.
TOUCH_SCRIPT = '''
const [points, seconds, offset] = arguments, isMoving = offset.some(Boolean);
const targets = points.map(([x, y]) => document.elementFromPoint(x, y));
function send(type, progress) {
    const touches = points.map(([x, y], identifier) => {
        const clientX = x + offset[0] * progress, clientY = y + offset[1] * progress;
        return {identifier, target: targets[identifier], clientX, clientY, pageX: clientX, pageY: clientY, screenX: clientX, screenY: clientY};
    });
    const down = type === 'touchend' ? [] : touches, event = new Event(type, {bubbles: true, cancelable: true});
    return targets[0].dispatchEvent(Object.assign(event, {touches: down, targetTouches: down, changedTouches: touches}));
}
targets[0].dispatchEvent(new PointerEvent('pointerdown', {bubbles: true}));
send('touchstart', 0);
for (let elapsed = 0, last = performance.now(); elapsed < seconds;) {
    const now = await new Promise(requestAnimationFrame);
    elapsed += Math.min(0.1, Math.max(0, now - last) / 1000); // the game counts at most 0.1 seconds for each frame
    last = now;
    if (isMoving && elapsed < seconds) send('touchmove', elapsed / seconds);
}
if (isMoving) send('touchmove', 1);
if (send('touchend', 1) && !isMoving) targets[0].click();
'''


class ScriptChannel:
    """Passes scripts from a test to the page in one tab, and the results back."""

    def __init__(self):
        self.condition, self.step, self.page, self.answer, self.is_navigation = threading.Condition(), None, None, None, False

    def run(self, step, is_navigation=False, seconds=280):
        """Returns the script's result. is_navigation: the script opens another page, so this waits for that page and returns None."""
        with self.condition:
            self.step, self.page, self.answer, self.is_navigation = step, None, None, is_navigation
            self.condition.notify_all()
            if not self.condition.wait_for(lambda: self.answer, seconds):
                raise TimeoutError(f'the page does not answer: {step["script"]}')
            if 'error' in self.answer:
                raise RuntimeError(self.answer['error'])
            return self.answer['value']

    def exchange(self, page, answer):
        """Takes the last script's result, and returns the next script or None. page: a random number, which tells reloaded pages apart"""
        with self.condition:
            if self.page:
                if self.is_navigation and page == self.page:
                    return None
                self.answer, self.page = answer if answer and page == self.page else {'value': None}, None
                self.condition.notify_all()
            if not self.condition.wait_for(lambda: self.step, 0.2):
                return None
            step, self.step, self.page = self.step, None, page
            return step


class ScriptedRequestHandler(serve.RequestHandler):
    def do_POST(self):
        message = json.loads(self.rfile.read(int(self.headers['Content-Length'])))
        step = self.page_server.channels[message.pop('tab')].exchange(**message)
        data = json.dumps(step).encode()
        self.send_response(200)
        self.send_header('Content-Length', str(len(data)))
        self.end_headers()
        self.wfile.write(data)


class XvfbBrowser(StepRunner):
    """A browser without a WebDriver program, on a virtual X screen."""

    def __init__(self, width=844, height=390, profile=None):
        self.temporary_profile = None if profile else tempfile.mkdtemp(prefix='cricket-browser-')
        self.width, self.height, self.profile = width, height, str(profile or self.temporary_profile)
        self.x_server = subprocess.Popen([*END_WITH_TEST, 'Xvfb', '-displayfd', '1', '-screen', '0', f'{width}x{height}x24', '-nolisten', 'tcp', '-fbdir', self.profile],
                                         stdout=subprocess.PIPE, stderr=subprocess.DEVNULL, text=True, start_new_session=True)
        self.environment = {**os.environ, 'DISPLAY': ':' + self.x_server.stdout.readline().strip(), 'NO_AT_BRIDGE': '1',
                            **{f'XDG_{kind}_HOME': f'{self.profile}/{kind.lower()}' for kind in ('DATA', 'CACHE', 'CONFIG')}}
        self.console_lines, self.process = [], None

    def start(self, *command):
        self.process = subprocess.Popen([*END_WITH_TEST, *command], env=self.environment, stdout=subprocess.PIPE, stderr=subprocess.STDOUT, text=True,
                                        start_new_session=True)
        self.console_reader = threading.Thread(target=lambda: self.console_lines.extend(iter(self.process.stdout.readline, '')), daemon=True)
        self.console_reader.start()

    def console(self):
        return self.console_lines

    def __enter__(self):
        return self

    def __exit__(self, *_):
        if self.process:
            os.killpg(self.process.pid, signal.SIGTERM)
            self.process.wait()
            self.console_reader.join()  # returns when all processes of the browser have ended, so that another one can use the profile
        self.x_server.terminate()
        self.x_server.wait()
        if self.temporary_profile:
            shutil.rmtree(self.temporary_profile, ignore_errors=True)


class WebKit(XvfbBrowser):
    def __init__(self, *args, **kwargs):
        super().__init__(*args, **kwargs)
        self.tab, self.channels = '', {'': ScriptChannel()}

    def open(self, address, *options, files={}, preload=''):
        """As in browser.py. Each browser needs its own server, because the server keeps only one preload script."""
        server = PageServer.servers[address]
        server.RequestHandlerClass, server.channels = functools.partial(ScriptedRequestHandler, server), self.channels
        set_preload_script(server, f'{options_script(options, files)}\n{POLLING_SCRIPT}\n{preload}')
        if self.process:
            self.navigate(f'location.href = {json.dumps(address)}')
        else:
            self.start(BROWSER_PROGRAM, '--full-screen', '--enable-write-console-messages-to-stdout=true', '--javascript-can-open-windows-automatically=true', address)
            while self.run('return [innerWidth, innerHeight]') != [self.width, self.height]:  # the browser may replace its window at first
                subprocess.run(['xdotool', 'search', '--sync', '--onlyvisible', '--class', 'MiniBrowser', 'windowsize', str(self.width), str(self.height)],
                               env=self.environment, stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
        self.run('')

    def run(self, script, *values):
        return self.channels[self.tab].run({'script': script, 'values': values})

    def new_tab(self):
        tab = str(len(self.channels))
        self.channels[tab] = ScriptChannel()
        self.run("window.open('blank.html', arguments[0])", tab)
        self.switch_to(tab)

    def switch_to(self, tab):
        self.tab = tab

    def navigate(self, script):
        """Runs a script that opens another page, such as history.back(), and waits for that page."""
        self.channels[self.tab].run({'script': script, 'values': []}, is_navigation=True)

    def touch(self, *points, seconds=0.05, offset=(0, 0)):
        """As in browser.py."""
        self.run(TOUCH_SCRIPT, points, seconds, offset)

    def kill(self, kind='Web'):
        """Kills the browser's processes of one kind: "Web" runs the pages, "Network" stores their data."""
        found = subprocess.run(['pgrep', '-g', str(self.process.pid), '-f', f'WebKit{kind}Process'], capture_output=True, text=True).stdout
        for process in found.split():
            os.kill(int(process), signal.SIGKILL)

    def save_screenshot(self, file):
        """Converts the screen to PNG. Xvfb keeps it in an XWD file, which has a header, a colour table and the rows of pixels."""
        screen = pathlib.Path(self.profile, 'Xvfb_screen0').read_bytes()
        head = struct.unpack('>25I', screen[:100])
        width, height, row, at = head[4], head[5], head[12], head[0] + 12 * head[19]
        rows = b''
        for top in range(at, at + height * row, row):
            blue, green, red = (screen[top + i:top + 4 * width:4] for i in range(3))
            rows += b'\0' + bytes(part for pixel in zip(red, green, blue) for part in pixel)
        parts = (b'IHDR', struct.pack('>IIBBBBB', width, height, 8, 2, 0, 0, 0)), (b'IDAT', zlib.compress(rows)), (b'IEND', b'')
        pathlib.Path(file).write_bytes(b'\x89PNG\r\n\x1a\n' + b''.join(
            struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data)) for kind, data in parts))
