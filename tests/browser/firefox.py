"""Firefox for tests, on a virtual X screen.

    with PageServer() as address, Firefox() as phone:    # the rest is as in browser.py

Debian has no WebDriver program for Firefox. This class uses Marionette instead, the protocol of Firefox itself: it has the same commands
under other names.
"""
import json, pathlib, socket, time

from browser import PageServer, WebDriverBrowser, options_script, set_preload_script
from webkit import TOUCH_SCRIPT, XvfbBrowser

COMMANDS = {'POST /execute/sync': 'ExecuteScript', 'GET /screenshot': 'TakeScreenshot', 'POST /url': 'Navigate',
            'GET /window': 'GetWindowHandle', 'POST /window': 'SwitchToWindow', 'POST /window/new': 'NewWindow'}
SETTINGS = {'marionette.port': 0,  # any free port
            'webgl.force-enabled': True, 'devtools.console.stdout.content': True, 'app.update.enabled': False, 'browser.aboutwelcome.enabled': False,
            'browser.shell.checkDefaultBrowser': False, 'datareporting.policy.dataSubmissionEnabled': False, 'toolkit.telemetry.enabled': False,
            'network.captive-portal-service.enabled': False, 'network.connectivity-service.enabled': False}


class Firefox(WebDriverBrowser, XvfbBrowser):
    def __init__(self, *args, **kwargs):
        super().__init__(*args, **kwargs)
        self.environment['HOME'] = self.profile  # Firefox refuses a home folder that belongs to another user
        folder = pathlib.Path(self.profile)
        (folder / 'user.js').write_text(''.join(f'user_pref({json.dumps(name)}, {json.dumps(value)});\n' for name, value in SETTINGS.items()))
        port = folder / 'MarionetteActivePort'
        port.unlink(missing_ok=True)
        self.start('firefox-esr', '--marionette', '--kiosk', '--no-remote', '--profile', self.profile)
        while not port.exists() or not port.read_text():
            if self.process.poll() is not None:
                raise RuntimeError('Firefox does not start: ' + ''.join(self.console_lines))
            time.sleep(0.1)
        self.connection = socket.create_connection(('localhost', int(port.read_text())), timeout=300).makefile('rwb')
        self.read_reply()  # Firefox begins with its version
        self.command('NewSession', {'timeouts': {'script': 280000, 'pageLoad': 280000}})
        # Fills the screen, because there is no window manager that would do it.
        self.command('SetWindowRect', {'x': 0, 'y': 0, 'width': self.width, 'height': self.height})
        self.tab = self.request('GET', '/window')

    def read_reply(self):
        size = b''
        while (digit := self.connection.read(1)) not in (b':', b''):
            size += digit
        return json.loads(self.connection.read(int(size)))

    def command(self, name, values):
        message = json.dumps([0, 0, 'WebDriver:' + name, values]).encode()
        self.connection.write(b'%d:%s' % (len(message), message))
        self.connection.flush()
        _, _, error, result = self.read_reply()
        if error:
            raise RuntimeError(f"{error['error']}: {error['message']}")
        return result['value'] if 'value' in result else result

    def request(self, method, path, body=None):
        return self.command(COMMANDS[f'{method} {path}'], body or {})

    def open(self, address, *options, files={}, preload=''):
        """As in browser.py. Each browser needs its own server, because the server keeps only one preload script."""
        set_preload_script(PageServer.servers[address], f'{options_script(options, files)}\n{preload}')
        self.request('POST', '/url', {'url': address})

    def touch(self, *points, seconds=0.05, offset=(0, 0)):
        """As in browser.py."""
        self.run(f'return (async function () {{ {TOUCH_SCRIPT} }})(...arguments)', points, seconds, offset)
