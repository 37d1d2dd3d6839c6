"""The engine of Safari, for tests: the small browser that comes with Debian's WebKit, on a screen of its own.

    with PageServer() as address, WebKit() as phone:    # and on as in browser.py
        phone.kill('Network')                       # what keeps the saves, which iPhones end while a page sleeps

No driver leads it: such a browser ends with any of its processes, and keeps nothing. Instead each page asks the test what to do next.
There is no touch screen either, so the page makes the fingers' events itself.
"""
import functools, json, os, pathlib, shutil, signal, struct, subprocess, tempfile, threading, zlib

from browser import PageServer, StepRunner, options_script, serve, set_preload_script

BROWSER_PROGRAM = '/usr/lib/x86_64-linux-gnu/webkit2gtk-4.1/MiniBrowser'
END_WITH_TEST = 'setpriv', '--pdeathsig', 'TERM'  # ends with the test, also if that is killed
POLLING_SCRIPT = '''(async () => {
    const page = Math.random(), Script = (async () => {}).constructor;
    for (let answer = null;;) try {
        const step = await (await fetch('/step', {method: 'POST', body: JSON.stringify({tab: window.name, page, answer})})).json();
        answer = step && await Script(step.script).apply(null, step.values).then(value => ({value: value ?? null}), problem => ({error: String(problem)}));
    } catch { // the line has gone, or the page had
        await new Promise(done => setTimeout(done, 100));
    }
})();
'''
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
    elapsed += Math.min(0.1, Math.max(0, now - last) / 1000); // a long frame counts no more in the game
    last = now;
    if (isMoving && elapsed < seconds) send('touchmove', elapsed / seconds);
}
if (isMoving) send('touchmove', 1);
if (send('touchend', 1) && !isMoving) targets[0].click();
'''


class ScriptChannel:
    """Between a test and the page that it plays."""

    def __init__(self):
        self.condition, self.step, self.page, self.answer, self.is_navigation = threading.Condition(), None, None, None, False

    def run(self, step, is_navigation=False, seconds=280):
        """What the page answers; nothing once another page is there, for which a step that is_navigation waits."""
        with self.condition:
            self.step, self.page, self.answer, self.is_navigation = step, None, None, is_navigation
            self.condition.notify_all()
            if not self.condition.wait_for(lambda: self.answer, seconds):
                raise TimeoutError(f'the page does not answer: {step["script"]}')
            if 'error' in self.answer:
                raise RuntimeError(self.answer['error'])
            return self.answer['value']

    def exchange(self, page, answer):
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
    """A browser that is started without a driver, on an X server of its own."""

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
            self.console_reader.join()  # until the last of its processes has gone, and the next one may have the profile
        self.x_server.terminate()
        self.x_server.wait()
        if self.temporary_profile:
            shutil.rmtree(self.temporary_profile, ignore_errors=True)


class WebKit(XvfbBrowser):
    def __init__(self, *args, **kwargs):
        super().__init__(*args, **kwargs)
        self.tab, self.channels = '', {'': ScriptChannel()}

    def open(self, address, *options, files={}, preload=''):
        """As in browser.py. Two of these browsers need two servers."""
        server = PageServer.servers[address]
        server.RequestHandlerClass, server.channels = functools.partial(ScriptedRequestHandler, server), self.channels
        set_preload_script(server, f'{options_script(options, files)}\n{POLLING_SCRIPT}\n{preload}')
        if self.process:
            self.navigate(f'location.href = {json.dumps(address)}')
        else:
            self.start(BROWSER_PROGRAM, '--full-screen', '--enable-write-console-messages-to-stdout=true', '--javascript-can-open-windows-automatically=true', address)
            while self.run('return [innerWidth, innerHeight]') != [self.width, self.height]:  # it may just have replaced its window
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
        """To another page, as by history.back(), until that is there."""
        self.channels[self.tab].run({'script': script, 'values': []}, is_navigation=True)

    def touch(self, *points, seconds=0.05, offset=(0, 0)):
        """Fingers that come down together, move by "offset" if there is one, and leave."""
        self.run(TOUCH_SCRIPT, points, seconds, offset)

    def kill(self, kind='Web'):
        """Ends the tab's process at once, without a word to it."""
        found = subprocess.run(['pgrep', '-g', str(self.process.pid), '-f', f'WebKit{kind}Process'], capture_output=True, text=True).stdout
        for process in found.split():
            os.kill(int(process), signal.SIGKILL)

    def save_screenshot(self, file):
        """What is on the screen, which lies in a file: a head, the colours' names, and the rows."""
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
