"""The page's downloads, updates and error messages, and the server of ./phone."""
import collections, concurrent.futures, os, pathlib, resource, select, shutil, socket, ssl, tempfile, time, unittest
from unittest import mock

from browser import Browser, PageServer, serve

MAX_BYTES, MAX_BYTES_BEFORE_MENU = 25_000_000, 8_500_000  # limits for the downloads of the first visit


class Page(unittest.TestCase):
    def setUp(self):
        self.sent_bytes, self.refused = 0, set()  # refused: parts of paths for which the server answers with an error
        test, original_get = self, serve.RequestHandler.do_GET

        class CountingFile:
            def __init__(self, file):
                self.file = file

            def write(self, data):
                test.sent_bytes += len(data)
                return self.file.write(data)

            def __getattr__(self, name):
                return getattr(self.file, name)

        def count_bytes(page, *rest):
            if any(part in page.path for part in test.refused):
                return page.send_error(503)
            if not isinstance(page.wfile, CountingFile):
                page.wfile = CountingFile(page.wfile)
            original_get(page, *rest)

        patch = mock.patch.object(serve.RequestHandler, 'do_GET', count_bytes)
        patch.start()
        self.addCleanup(patch.stop)
        page_server = PageServer()
        self.address = page_server.__enter__()
        self.addCleanup(page_server.__exit__)

    def restart(self, phone):
        """Presses the button below the error message, and waits until the page has been reloaded."""
        phone.run("window.isOldPage = true; document.getElementById('retry').click()")
        phone.wait_for('return !window.isOldPage && window.Module?.calledRun')

    def test_page_starts_offline_after_the_first_visit(self):
        with Browser() as phone:
            self.refused = {'sounds-'}  # the game must start before the sounds are there
            phone.open(self.address, '--offline')
            phone.follow('wait "ACCEPT AND PLAY"')
            bytes_before_menu = self.sent_bytes
            self.assertLess(bytes_before_menu, MAX_BYTES_BEFORE_MENU)
            self.refused = set()
            phone.wait_for('return window.HasAllFiles')
            phone.wait_for('return navigator.serviceWorker.ready.then(worker => Boolean(worker.active))')
            self.assertGreater(self.sent_bytes, bytes_before_menu)
            self.assertLess(self.sent_bytes, MAX_BYTES)
            self.assertGreater(phone.run("return FS.stat('/assets/sounds/music/evening.ogg').size"), 100_000)

            phone.cut_network()
            self.refused = {'/'}  # the browser's offline mode does not affect the service worker
            phone.request('POST', '/refresh', {})
            phone.wait_for('return window.Module?.calledRun')
            phone.follow('wait "ACCEPT AND PLAY"')

    def test_update_replaces_all_files_at_once(self):
        folder = pathlib.Path(tempfile.mkdtemp(prefix='cricket-page-'))
        self.addCleanup(shutil.rmtree, folder)
        shutil.copytree(serve.PAGE_FOLDER, folder, dirs_exist_ok=True)
        with PageServer(folder) as address, Browser() as phone:
            phone.command('Page.addScriptToEvaluateOnNewDocument', source='''delete window.DecompressionStream; delete window.BroadcastChannel;
                delete Navigator.prototype.locks; delete Array.prototype.at''')  # as in Safari 15.2, the oldest version that can run the game
            phone.open(address, '--offline')
            phone.wait_for('return window.HasAllFiles && navigator.serviceWorker.ready.then(worker => Boolean(worker.active))')
            phone.wait_for('return Saves.storedVersions.size && !Saves.changedPaths.size')

            old, = folder.glob('page-*.html')
            new = folder / 'page-0123456789ab.html'
            new.write_text(old.read_text().replace('<title>Cricket', '<title>Newer cricket').replace(old.name, new.name))
            shutil.copy(new, folder / 'index.html')
            (folder / 'sw.js').write_text((folder / 'sw.js').read_text().replace(old.name, new.name))
            phone.request('POST', '/refresh', {})
            self.assertEqual(phone.run('return document.title'), 'Cricket')  # the old version, from the cache
            phone.wait_for('return navigator.serviceWorker.getRegistration().then(known => known.update()).then(known => Boolean(known.waiting))')
            phone.request('POST', '/refresh', {})
            self.assertEqual(phone.run('return document.title'), 'Newer cricket')
            phone.follow('wait "ACCEPT AND PLAY"')

    def test_error_messages(self):
        with Browser() as phone:
            self.refused = {'program-', 'assets-'}
            phone.open(self.address, '--offline')
            phone.wait_for("return !document.getElementById('retry').hidden")
            time.sleep(1)  # until the second download has failed, too
            self.assertIn('does not come through', phone.run('return document.body.innerText'))
            self.refused = set()
            self.restart(phone)
            phone.follow('wait "ACCEPT AND PLAY"')

            # Makes the game crash, with an invalid pointer.
            phone.run("setTimeout(() => Module.ccall('DescribeTouchTarget', 'string', ['number'], [-8]))")
            phone.wait_for("return document.body.innerText.includes('What you have won is kept')")
            self.restart(phone)
            phone.follow('wait "ACCEPT AND PLAY"')

            for source, expected_text in (('WebAssembly.instantiate = async () => { throw new RangeError("Out of memory"); }', 'too little memory'),
                                 ('HTMLCanvasElement.prototype.getContext = () => null', 'no picture at the moment'),
                                 ('WebAssembly.validate = () => false', 'needs a newer browser: Chrome 95')):
                phone.command('Page.addScriptToEvaluateOnNewDocument', source=source)
                phone.request('POST', '/refresh', {})
                phone.wait_for(f'return document.body.innerText.includes({expected_text!r})')

    def test_game_stops_when_the_webgl_context_is_lost(self):
        draws = 'return new Promise(done => { GLctx.drawElements = () => done(true); setTimeout(done, 2000, false); })'
        lose = "GLctx.getExtension('WEBGL_lose_context').loseContext()"
        with Browser() as phone:
            phone.open(self.address, '--offline', '--scene', 'AnimationSheet')
            phone.wait_for('return window.Module?.calledRun')
            self.assertTrue(phone.run(draws))
            phone.run(lose)
            phone.wait_for("return document.body.innerText.includes('What you have won is kept')")
            self.assertFalse(phone.run(draws), 'the match would go on unseen')

            # Phones may take the WebGL context from a page in the background. The page then reloads without a message.
            self.restart(phone)
            phone.run(f"window.isOldPage = true; document.addEventListener('visibilitychange', () => {lose}, {{once: true}})")
            phone.enter_background()
            phone.enter_foreground()
            phone.wait_for('return !window.isOldPage && window.Module?.calledRun')


class Connections(unittest.TestCase):
    """The server of ./phone, with a page of one file."""

    def serve(self, **others):
        folder = pathlib.Path(tempfile.mkdtemp(prefix='cricket-page-'))
        self.addCleanup(shutil.rmtree, folder)
        (folder / 'index.html').write_text('Welcome')
        page_server = PageServer(folder, **others)
        page_server.__enter__()
        self.addCleanup(page_server.__exit__)
        return page_server.server

    def connect(self, server, own_address='127.0.0.1', name=''):
        connection = socket.create_connection(('127.0.0.1', server.server_port), 5, (own_address, 0))
        self.addCleanup(connection.close)
        if name is not None:
            connection.sendall(f'GET /{name} HTTP/1.0\r\n\r\n'.encode())
        return connection

    def test_connection_limit_applies_to_each_client(self):
        server = self.serve()
        server.max_connections = 50
        connections = [self.connect(server, name=None) for _ in range(server.max_connections + 1)]
        self.assertEqual(connections[-1].recv(1), b'')
        self.assertIn(b'200 OK', self.connect(server, '127.0.0.2').recv(100))
        for connection in connections:
            connection.close()
        while server.connections['127.0.0.1']:
            time.sleep(0.01)
        self.assertIn(b'200 OK', self.connect(server).recv(100))

    def test_one_visitor_leaves_room_for_others_at_the_game_server(self):
        with socket.create_server(('127.0.0.1', 0)) as game:
            server = self.serve(game=f'127.0.0.1:{game.getsockname()[1] - 1}')
            server.max_players = 50

            phones = []

            def join(own_address):
                phone = self.connect(server, own_address, 'online')
                phones.append(phone)
                if select.select([phone, game], [], [], 5)[0] == [phone]:
                    return phone.recv(100).split(b'\r\n')[0]
                self.addCleanup(game.accept()[0].close)

            self.assertEqual([join('127.0.0.1') for _ in range(server.max_players)], [None] * server.max_players)
            self.assertEqual((join('127.0.0.1'), join('127.0.0.2')), (b'HTTP/1.1 503 Service Unavailable', None))
            phones[0].close()
            time.sleep(0.5)
            self.assertEqual(join('127.0.0.1'), b'HTTP/1.1 503 Service Unavailable', 'the game server still counts the closed connection')

    def test_addresses_of_one_visitor_count_together(self):
        server, visitors = self.serve(), collections.Counter()
        for address, expected_count in (('::ffff:10.0.0.1', 1), ('::ffff:10.0.0.2', 1), ('2001:db8::1', 1), ('2001:db8:0:ff00::1', 2), ('2001:db8:1::1', 1)):
            self.assertEqual(server.count(visitors, (address, 1234, 0, 0), 1), expected_count, address)
            server.report_limit((address, 1234, 0, 0), 'too much')
        self.assertEqual(len(server.reported), len(visitors), 'one visitor could fill the log')

    def test_clients_that_read_nothing_share_the_memory(self):
        server = self.serve()
        (server.folder / 'large.bin').write_bytes(bytes(10_000_000))
        before = resource.getrusage(resource.RUSAGE_SELF).ru_maxrss
        for connection in [self.connect(server, name='large.bin') for _ in range(50)]:
            connection.recv(1)
        self.assertLess(resource.getrusage(resource.RUSAGE_SELF).ru_maxrss - before, 100_000)  # in kB

    def test_websocket_proxy_works_with_many_open_files(self):
        with socket.create_server(('127.0.0.1', 0)) as game:
            server = self.serve(game=f'127.0.0.1:{game.getsockname()[1] - 1}')
            for _ in range(1100):
                self.addCleanup(os.close, os.dup(game.fileno()))
            phone = self.connect(server, name='online')
            far, _ = game.accept()
            with far:
                self.assertIn(b'GET / ', far.recv(1000))
                far.sendall(b'hello')
                self.assertEqual(phone.recv(100), b'hello')

    def test_renewed_certificate_is_used_once_its_key_fits(self):
        folder = pathlib.Path(tempfile.mkdtemp(prefix='cricket-page-'))
        self.addCleanup(shutil.rmtree, folder)
        certificate, key, _ = serve.create_certificate(folder, [])
        server = self.serve(certificate=certificate, key=key)
        first, first_key = certificate.read_text(), key.read_bytes()
        serve.create_certificate(folder, [])
        next_key = key.read_bytes()
        for key_on_disk, expected in (first_key, first), (next_key, certificate.read_text()):
            key.write_bytes(key_on_disk)
            self.assertTrue(expected.startswith(ssl.get_server_certificate(('127.0.0.1', server.server_port))))

    def test_phone_trusts_the_page_as_long_as_it_can(self):
        folder = pathlib.Path(tempfile.mkdtemp(prefix='cricket-page-'))
        self.addCleanup(shutil.rmtree, folder)
        phone = None
        for host, damaged_file, keeps_trust in (('old', None, False), ('old', 'page.key', True), ('new', None, True), ('new', 'signer.key', False)):
            with self.subTest(host=host, damaged_file=damaged_file), mock.patch.object(socket, 'gethostname', lambda: host):
                if damaged_file:
                    (folder / damaged_file).write_text('-----BEGIN')
                with concurrent.futures.ThreadPoolExecutor() as starts:  # ./phone may start twice at once
                    *_, (certificate, key, authority) = starts.map(serve.create_certificate, [folder] * 2, [[]] * 2)
                if not keeps_trust:
                    phone = ssl.create_default_context(cadata=authority.decode())
                connection = self.connect(self.serve(certificate=certificate, key=key), name=None)
                phone.wrap_socket(connection, server_hostname='127.0.0.1').close()
        self.assertFalse((folder / 'cricket.key').exists())


if __name__ == '__main__':
    unittest.main()
