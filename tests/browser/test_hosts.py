"""The page on web hosts that change, cut off or withhold its files, and its updates. A script of two lines replaces the game."""
import gzip, os, pathlib, re, sys, tempfile, time, unittest
from unittest import mock

from browser import PRELOAD_FILE, Browser, PageServer, root, serve
from webkit import WebKit

sys.path.append(str(root / 'tools/page'))
import pack

GAME = '''var ABORT = false, calledRun = false, ENV = {}, FS = {mkdirTree() {}, writeFile() {}}, version = "%s";
for (const step of Module.preRun) step(); calledRun = Module.calledRun = true; for (const step of Module.postRun) step();'''


def build_version(name, more=b''):
    """Returns all files of a page, by name. more: additional data that the page downloads before it starts"""
    first = [pack.name_by_hash(kind, gzip.compress(data, mtime=0)) for kind, data in
             (('program', b'\0asm\1\0\0\0'), ('glue', (GAME % name).encode()), ('assets', pack.pack({'/assets/a': b'a' + more})))]
    return pack.build_page(first, [pack.name_by_hash('sounds', pack.pack({'/assets/sounds/a': b'a' * 1000}))])


class Hosts(unittest.TestCase):
    browser = Browser

    def setUp(self):
        page_server = PageServer()
        self.address, self.host = page_server.__enter__(), page_server.server
        self.addCleanup(page_server.__exit__)
        self.folders = {'': build_version('old')}  # the files of each folder by name; the file 'any other' is sent for all missing ones
        self.unanswered = set()  # names of files whose next request gets no response
        self.max_reply_size = None  # bytes after which each reply breaks off
        self.answer_range = None  # replaces the server's handler for requests with a Range header
        self.is_offline = False  # makes the server refuse all requests, because a browser's own offline mode does not affect service workers
        original_find, original_get, test = self.host.find, serve.RequestHandler.do_GET, self

        def find(path):
            folder, _, name = path.rpartition('/')
            files = self.folders.get(folder, {})
            return files.get(name) or (original_find(name) if name == 'server.txt' and 'server.txt' not in files else files.get('any other'))

        def get(page, *rest):
            page.path += 'index.html' * page.path.endswith('/')
            name = page.path.split('/')[-1]
            if test.is_offline and name != PRELOAD_FILE:  # this script lets tests control WebKit
                page.close_connection = True
                return
            if name in test.unanswered:
                test.unanswered.remove(name)
                return time.sleep(60)
            if name.startswith('page-') and name.endswith('.html'):  # some hosts redirect from page.html to page
                page.send_response(308)
                page.send_header('Location', page.path.removesuffix('.html'))
                page.send_header('Content-Length', '0')
                return page.end_headers()
            page.path += '.html' * name.startswith('page-')
            if 'Range' in page.headers and test.answer_range:
                return test.answer_range(page)
            if test.max_reply_size:
                write = page.wfile.write
                page.wfile = mock.Mock(wraps=page.wfile, write=lambda data: write(data[:test.max_reply_size]))
                page.close_connection = True
            original_get(page, *rest)

        self.host.find = find
        patch = mock.patch.object(serve.RequestHandler, 'do_GET', get)
        patch.start()
        self.addCleanup(patch.stop)
        browser = self.browser()
        self.phone = browser.__enter__()
        self.addCleanup(browser.__exit__)

    def open(self, folder='', seconds=20):
        self.phone.open(self.address + folder)
        self.phone.wait_for('return window.Module?.calledRun', seconds)
        return self.phone.run('return version')

    def wait_until_cached(self):
        self.phone.wait_for('return window.HasAllFiles && navigator.serviceWorker.ready.then(worker => Boolean(worker.active))', 20)

    def update_service_worker(self):
        """Looks for a new version of the page. Browsers also do this by themselves, but later."""
        self.phone.run('return navigator.serviceWorker.getRegistration().then(known => known.update()).catch(() => {})')
        self.phone.wait_for('return navigator.serviceWorker.getRegistration().then(known => !known.installing)', 20)

    def server_option(self):
        return self.phone.run('''const given = Module.arguments, at = given.indexOf('--server');
            return at < 0 ? '' : given[at + 1].split('/').slice(3).join('/')''')

    def test_old_version_runs_while_new_one_is_uploaded(self):
        new, old = build_version('new'), self.folders['']
        self.open()
        self.wait_until_cached()
        for kind in 'page-', 'glue-':
            before = next(data for name, data in old.items() if name.startswith(kind))
            for what, sent in (('another page', lambda data: b'<title>Welcome</title>'), ('half of it', lambda data: data[:len(data) // 2]),
                               ('the old one', lambda data: before)):
                with self.subTest(kind + what):
                    self.folders[''] = {name: sent(data) if name.startswith(kind) else data for name, data in new.items()}
                    self.update_service_worker()
                    self.assertEqual(self.open(), 'old')
        self.folders[''] = new
        self.update_service_worker()
        self.assertEqual(self.open(), 'new')

    def test_update_works_if_host_edits_the_html(self):
        self.open()
        self.wait_until_cached()
        for change, edit in (('a line above', lambda page: page.replace(b'<title>', b'<script>/* Who visits this page? */</script><title>')),
                             ('a line below', lambda page: page + b'<script>/* Who visits this page? */</script>'),
                             ('squeezed', lambda page: re.sub(rb'<!--.*?-->|\n\s*', b'\n', page))):
            with self.subTest(change):
                self.folders[''] = {name: edit(data) if name.endswith('.html') else data for name, data in build_version(change).items()}
                self.update_service_worker()
                self.assertEqual(self.open(), change)
        self.is_offline = True
        self.assertEqual(self.open(), 'squeezed')

    def test_address_can_only_name_a_scene(self):
        for words, expected_options in (('--scene Stadium-Lucknow', ['--scene', 'Stadium-Lucknow']), ('--server ws://127.0.0.1:9', []),
                                        ('--server%00 ws://127.0.0.1:9', []), ('--scene Ground --server%00 ws://127.0.0.1:9', []), ('%', [])):
            with self.subTest(words):
                self.phone.request('POST', '/url', {'url': f'{self.address}?{words}'})
                self.phone.wait_for('return window.Module?.calledRun', 20)
                self.assertEqual(self.phone.run('return Module.arguments.slice(2)'), expected_options)  # the first two are the size

    def test_damaged_or_deleted_cache_is_restored(self):
        self.open()
        self.wait_until_cached()
        self.phone.run("""return caches.open('cricket-files').then(async cache => {
            for (const {url} of await cache.keys()) if (!url.endsWith('newest')) await cache.put(url, new Response('Welcome'));
        })""")
        self.assertEqual(self.open(), 'old')
        self.wait_until_cached()
        self.phone.run("return caches.delete('cricket-files')")
        self.open()
        self.phone.wait_for("return caches.match('newest').then(Boolean)", 20)
        self.is_offline = True
        self.assertEqual(self.open(), 'old')

    def test_player_is_told_when_the_server_changes(self):
        self.host.game = 'play.example.org'
        self.open()
        self.wait_until_cached()
        self.is_offline = True
        self.open()
        self.assertEqual(self.server_option(), 'online/play.example.org:4334')
        self.is_offline = False
        for game, more, expected_text, place in (
                ('other.example.org', {}, 'at another server now', 'online/other.example.org:4334'),
                (None, {}, 'without a server now', ''),
                (None, {'any other': b'<title>Welcome</title>'}, '', ''),
                ('other.example.org', {}, 'at a server now', 'online/other.example.org:4334'),
                (None, {'server.txt': b'<title>Welcome</title>'}, 'without a server now', '')):
            with self.subTest(game=game, more=more):
                self.host.game = game
                self.folders[''] = build_version('old') | more
                self.phone.open(self.address)
                if expected_text:
                    self.phone.wait_for(f'return document.body.innerText.includes({expected_text!r})', 20)
                    self.assertFalse(self.phone.run('return Boolean(window.Module)'))
                    self.phone.run("document.getElementById('retry').click()")
                self.phone.wait_for('return window.Module?.calledRun', 20)
                self.assertEqual(self.server_option(), place)
                self.open()  # the message appears only once
                self.assertEqual(self.server_option(), place)

    def test_two_versions_on_one_host_keep_separate_files(self):
        self.folders['beta'] = build_version('beta')
        for folder in '', 'beta/', '':
            self.open(folder)
            self.wait_until_cached()
        self.folders[''] = build_version('new')
        self.update_service_worker()
        self.phone.request('POST', '/url', {'url': self.address + 'beta/icon-192.png'})
        # Waits until the new service worker is active, which then deletes old files.
        self.phone.wait_for("return navigator.serviceWorker.getRegistration('/').then(known => !known.waiting)")
        time.sleep(1)
        self.is_offline = True
        self.assertEqual((self.open('beta/'), self.open()), ('beta', 'new'))

    def test_requests_without_response_time_out(self):
        self.unanswered = {'server.txt', next(name for name in self.folders[''] if name.startswith('assets-'))}
        self.host.game = 'play.example.org'
        self.phone.command('Page.addScriptToEvaluateOnNewDocument',
                           source='const later = setTimeout; window.setTimeout = (work, time) => later(work, time / 10)')
        self.open()
        self.assertEqual(self.server_option(), 'online/play.example.org:4334')

    def test_download_resumes_after_each_broken_connection(self):
        self.folders[''], self.max_reply_size = build_version('long', os.urandom(650_000)), 100_000
        self.assertEqual(self.open(seconds=60), 'long')

    def test_resumed_download_never_mixes_two_files(self):
        for host, status, rest, heads in (
                ('sends all of it', 200, lambda file, at: file, {}),
                ('knows no such place', 416, lambda file, at: b'', {}),
                ('has another file by now', 206, lambda file, at: os.urandom(len(file) - at), {'ETag': '"another"'}),
                ('has a longer one', 206, lambda file, at: os.urandom(len(file) - at + 1), {}),
                ('squeezes', 206, lambda file, at: gzip.compress(file)[at:], {'Content-Encoding': 'gzip'})):
            def answer(page):
                self.max_reply_size = None
                name = page.path.removeprefix('/')
                file, at = self.host.find(name), int(re.search(r'\d+', page.headers['Range'])[0])
                sent = rest(file, at)
                page.send_response(status)
                for head, value in {'ETag': f'"{name[-16:-4]}"', 'Content-Length': len(sent),
                                    'Content-Range': f'bytes {at}-{at + len(sent) - 1}/{at + len(sent)}', **heads}.items():
                    page.send_header(head, value)
                page.end_headers()
                page.wfile.write(sent)
            with self.subTest(host):
                files = build_version(host, os.urandom(200_000))
                # Leaves out sw.js, which would cache this version for the next subtest.
                self.folders[''] = {name: data for name, data in files.items() if name != 'sw.js'}
                self.max_reply_size, self.answer_range = 100_000, answer
                self.assertEqual(self.open(), host)
                self.assertIsNone(self.max_reply_size)


class HostsInSafari(Hosts):  # without tests that a script in each page would disturb, as webkit.py adds it
    browser = WebKit
    test_address_can_only_name_a_scene = None
    test_update_works_if_host_edits_the_html = None
    test_two_versions_on_one_host_keep_separate_files = None  # tests can control WebKit only in the root folder
    test_requests_without_response_time_out = None


class Address(unittest.TestCase):
    def test_notice_when_the_page_address_changes(self):
        with tempfile.TemporaryDirectory() as home, mock.patch.object(serve, 'DATA_FOLDER', pathlib.Path(home, 'new')):
            for address, words, expected_text in (
                    ('http://192.168.1.5:8123/', [], ''),
                    ('http://192.168.1.5:8123/', ['--server'], ''),
                    ('https://192.168.1.5:8123/', ['--https'], 'This leads there again: ./phone --server\n'),
                    ('https://192.168.1.7:8123/', ['--https'], 'played at https://192.168.1.5:8123/.')):
                with self.subTest(address):
                    now = serve.address_change_notice(address, words)
                    self.assertTrue(expected_text in now and bool(expected_text) == bool(now), now)


if __name__ == '__main__':
    unittest.main()
