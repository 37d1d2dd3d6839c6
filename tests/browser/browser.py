"""A real browser at a phone's size, with touch, for tests. It speaks WebDriver with Debian's chromium-driver.

    with Served() as address, Browser() as phone:
        phone.open(address, '--offline')
        phone.wait_for('return !!window.Module')     # until a script gives something true
        phone.touch((100, 200))                      # several points: several fingers
        phone.picture('menu.png')
        phone.cut_network(); phone.kill()            # the tab, as a phone does it
        print(phone.said)                            # the console so far
"""
import base64, http.client, json, os, pathlib, re, shutil, subprocess, sys, tempfile, threading, time

root = pathlib.Path(__file__).resolve().parents[2]
sys.path.append(str(root / 'tools/page'))
import serve


class Served:
    """The page on a port of its own."""

    def __init__(self, folder=root / 'build-phone/page'):
        self.server = serve.listen(folder)

    def __enter__(self):
        threading.Thread(target=self.server.serve_forever, daemon=True).start()
        return f'http://localhost:{self.server.server_port}/'

    def __exit__(self, *_):
        self.server.shutdown()
        self.server.server_close()


class Browser:
    def __init__(self, width=844, height=390, density=1, profile=None):
        self.own = None if profile else tempfile.mkdtemp(prefix='cricket-browser-')
        self.profile, self.said = str(profile or self.own), []
        self.driver = subprocess.Popen(['chromedriver', '--port=0'], stdout=subprocess.PIPE, text=True, start_new_session=True)
        for line in self.driver.stdout:
            if port := re.search(r'started successfully on port (\d+)', line):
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

    def ask(self, method, path, body=None):
        self.line.request(method, (self.session if path != '/session' else '') + path, json.dumps(body) if body is not None else None,
                          {'Content-Type': 'application/json'})
        value = json.loads(self.line.getresponse().read())['value']
        if isinstance(value, dict) and 'error' in value:
            raise RuntimeError(f"{value['error']}: {value['message'].splitlines()[0]}")
        return value

    def command(self, name, **values):  # of the browser's own protocol
        return self.ask('POST', '/goog/cdp/execute', {'cmd': name, 'params': values})

    def open(self, address, *options, files={}):
        """options: of the game, as --offline; files: what it finds, by path, as steps for --do"""
        self.command('Page.addScriptToEvaluateOnNewDocument',
                     source=f'window.Asked = {json.dumps({"options": options, "files": files})}')
        self.ask('POST', '/url', {'url': address})

    def run(self, script, *values):
        return self.ask('POST', '/execute/sync', {'script': script, 'args': values})

    def wait_for(self, script, seconds=120):
        end = time.monotonic() + seconds
        while not (value := self.run(script)):
            if time.monotonic() > end:
                raise TimeoutError(f'{script} does not come; the console: ' + '\n'.join(self.console()[-20:]))
            time.sleep(0.1)
        return value

    def console(self):
        self.said += [entry['message'] for entry in self.ask('POST', '/se/log', {'type': 'browser'})]
        return self.said

    def touch(self, *points, seconds=0.05, way=(0, 0)):
        """Fingers that come down together, move by "way" if there is one, and leave."""
        def fingers(share):
            return [{'x': x + way[0] * share, 'y': y + way[1] * share, 'id': i} for i, (x, y) in enumerate(points)]
        self.command('Input.dispatchTouchEvent', type='touchStart', touchPoints=fingers(0))
        begun = time.monotonic()
        while (gone := time.monotonic() - begun) < seconds:
            if any(way):
                self.command('Input.dispatchTouchEvent', type='touchMove', touchPoints=fingers(gone / seconds))
            time.sleep(0.016)
        if any(way):
            self.command('Input.dispatchTouchEvent', type='touchMove', touchPoints=fingers(1))
        self.command('Input.dispatchTouchEvent', type='touchEnd', touchPoints=[])

    def picture(self, file):
        pathlib.Path(file).write_bytes(base64.b64decode(self.ask('GET', '/screenshot')))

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
        self.driver.terminate()
        self.driver.wait()
        if self.own:
            shutil.rmtree(self.own, ignore_errors=True)
