"""What strange hosts do to the page, and what it remembers of them. It stands around a game of two lines, which starts at once."""
import gzip, os, pathlib, re, sys, tempfile, time, unittest
from unittest import mock

from browser import Browser, Served, root, serve
from webkit import WebKit

sys.path.append(str(root / 'tools/page'))
import pack

GAME = '''var ABORT = false, calledRun = false, ENV = {}, FS = {mkdirTree() {}, writeFile() {}}, version = "%s";
for (const step of Module.preRun) step(); calledRun = Module.calledRun = true; for (const step of Module.postRun) step();'''


def version(name, more=b''):
    """All files of one, by name. more: what else must have come before it starts"""
    first = [pack.named(kind, gzip.compress(data, mtime=0)) for kind, data in
             (('program', b'\0asm\1\0\0\0'), ('glue', (GAME % name).encode()), ('assets', pack.pack({'/assets/a': b'a' + more})))]
    return pack.page_around(first, [pack.named('sounds', pack.pack({'/assets/sounds/a': b'a' * 1000}))])


class Hosts(unittest.TestCase):
    browser = Browser

    def setUp(self):
        served = Served()
        self.address, self.host = served.__enter__(), served.server
        self.addCleanup(served.__exit__)
        self.folders, self.silent = {'': version('old')}, set()
        self.longest, self.rest = None, None  # bytes after which each line breaks; how the host answers who wants the rest of a file
        self.is_away = False  # the browser's own "offline" holds for pages, not for their service worker
        own, answer, test = self.host.find, serve.Page.do_GET, self

        def find(path):
            folder, _, name = path.rpartition('/')
            files = self.folders.get(folder, {})
            return files.get(name) or (own(name) if name == 'server.txt' and 'server.txt' not in files else files.get('any other'))

        def get(page, *rest):
            page.path += 'index.html' * page.path.endswith('/')
            name = page.path.split('/')[-1]
            if test.is_away and name != 'asks.js':  # by which tests lead WebKit
                page.close_connection = True
                return
            if name in test.silent:
                test.silent.remove(name)
                return time.sleep(60)
            if name.startswith('page-') and name.endswith('.html'):  # some hosts lead from page.html to page
                page.send_response(308)
                page.send_header('Location', page.path.removesuffix('.html'))
                page.send_header('Content-Length', '0')
                return page.end_headers()
            page.path += '.html' * name.startswith('page-')
            if 'Range' in page.headers and test.rest:
                return test.rest(page)
            if test.longest:
                write = page.wfile.write
                page.wfile = mock.Mock(wraps=page.wfile, write=lambda data: write(data[:test.longest]))
                page.close_connection = True
            answer(page, *rest)

        self.host.find = find
        patch = mock.patch.object(serve.Page, 'do_GET', get)
        patch.start()
        self.addCleanup(patch.stop)
        browser = self.browser()
        self.phone = browser.__enter__()
        self.addCleanup(browser.__exit__)

    def open(self, folder='', seconds=20):
        self.phone.open(self.address + folder)
        self.phone.wait_for('return window.Module?.calledRun', seconds)
        return self.phone.run('return version')

    def wait_until_all_is_kept(self):
        self.phone.wait_for('return window.IsWhole && navigator.serviceWorker.ready.then(worker => Boolean(worker.active))', 20)

    def look_for_a_new_version(self):
        """As browsers do by themselves, but later."""
        self.phone.run('return navigator.serviceWorker.getRegistration().then(known => known.update()).catch(() => {})')
        self.phone.wait_for('return navigator.serviceWorker.getRegistration().then(known => !known.installing)', 20)

    def server(self):
        return self.phone.run('''const given = Module.arguments, at = given.indexOf('--server');
            return at < 0 ? '' : given[at + 1].split('/').slice(3).join('/')''')

    def test_while_a_new_version_is_laid_down_the_old_one_plays(self):
        new, old = version('new'), self.folders['']
        self.open()
        self.wait_until_all_is_kept()
        for kind in 'page-', 'glue-':
            before = next(data for name, data in old.items() if name.startswith(kind))
            for what, sent in (('another page', lambda data: b'<title>Welcome</title>'), ('half of it', lambda data: data[:len(data) // 2]),
                               ('the old one', lambda data: before)):
                with self.subTest(kind + what):
                    self.folders[''] = {name: sent(data) if name.startswith(kind) else data for name, data in new.items()}
                    self.look_for_a_new_version()
                    self.assertEqual(self.open(), 'old')
        self.folders[''] = new
        self.look_for_a_new_version()
        self.assertEqual(self.open(), 'new')

    def test_no_change_that_hosts_make_to_pages_keeps_a_new_version_away(self):
        self.open()
        self.wait_until_all_is_kept()
        for change, made in (('a line above', lambda page: page.replace(b'<title>', b'<script>/* Who visits this page? */</script><title>')),
                             ('a line below', lambda page: page + b'<script>/* Who visits this page? */</script>'),
                             ('squeezed', lambda page: re.sub(rb'<!--.*?-->|\n\s*', b'\n', page))):
            with self.subTest(change):
                self.folders[''] = {name: made(data) if name.endswith('.html') else data for name, data in version(change).items()}
                self.look_for_a_new_version()
                self.assertEqual(self.open(), change)
        self.is_away = True
        self.assertEqual(self.open(), 'squeezed')

    def test_what_a_phone_keeps_wrongly_or_no_more_comes_again(self):
        self.open()
        self.wait_until_all_is_kept()
        self.phone.run("""return caches.open('cricket-files').then(async kept => {
            for (const {url} of await kept.keys()) if (!url.endsWith('newest')) await kept.put(url, new Response('Welcome'));
        })""")
        self.assertEqual(self.open(), 'old')
        self.wait_until_all_is_kept()
        self.phone.run("return caches.delete('cricket-files')")
        self.open()
        self.phone.wait_for("return caches.match('newest').then(Boolean)", 20)
        self.is_away = True
        self.assertEqual(self.open(), 'old')

    def test_nobody_plays_in_another_account_without_knowing_it(self):
        self.host.game = 'play.example.org'
        self.open()
        self.wait_until_all_is_kept()
        self.is_away = True
        self.open()
        self.assertEqual(self.server(), 'online/play.example.org:4334')
        self.is_away = False
        for game, more, told, place in (
                ('other.example.org', {}, 'at another server now', 'online/other.example.org:4334'),
                (None, {}, 'without a server now', ''),
                (None, {'any other': b'<title>Welcome</title>'}, '', ''),
                ('other.example.org', {}, 'at a server now', 'online/other.example.org:4334'),
                (None, {'server.txt': b'<title>Welcome</title>'}, 'without a server now', '')):
            with self.subTest(game=game, more=more):
                self.host.game = game
                self.folders[''] = version('old') | more
                self.phone.open(self.address)
                if told:
                    self.phone.wait_for(f'return document.body.innerText.includes({told!r})', 20)
                    self.assertFalse(self.phone.run('return Boolean(window.Module)'))
                    self.phone.run("document.getElementById('again').click()")
                self.phone.wait_for('return window.Module?.calledRun', 20)
                self.assertEqual(self.server(), place)
                self.open()  # and that is told once
                self.assertEqual(self.server(), place)

    def test_two_versions_at_one_address_leave_each_other_alone(self):
        self.folders['beta'] = version('beta')
        for folder in '', 'beta/', '':
            self.open(folder)
            self.wait_until_all_is_kept()
        self.folders[''] = version('new')
        self.look_for_a_new_version()
        self.phone.ask('POST', '/url', {'url': self.address + 'beta/icon-192.png'})
        self.phone.wait_for("return navigator.serviceWorker.getRegistration('/').then(known => !known.waiting)")  # it tidies up
        time.sleep(1)
        self.is_away = True
        self.assertEqual((self.open('beta/'), self.open()), ('beta', 'new'))

    def test_an_answer_that_never_comes_is_not_waited_for(self):
        self.silent = {'server.txt', next(name for name in self.folders[''] if name.startswith('assets-'))}
        self.host.game = 'play.example.org'
        self.phone.command('Page.addScriptToEvaluateOnNewDocument',
                           source='const later = setTimeout; window.setTimeout = (work, time) => later(work, time / 10)')
        self.open()
        self.assertEqual(self.server(), 'online/play.example.org:4334')

    def test_on_a_line_that_always_breaks_the_game_comes_piece_by_piece(self):
        self.folders[''], self.longest = version('long', os.urandom(650_000)), 100_000
        self.assertEqual(self.open(seconds=60), 'long')

    def test_what_has_begun_to_come_is_never_mixed_with_another_file(self):
        for host, status, rest, heads in (
                ('sends all of it', 200, lambda file, at: file, {}),
                ('knows no such place', 416, lambda file, at: b'', {}),
                ('has another file by now', 206, lambda file, at: os.urandom(len(file) - at), {'ETag': '"another"'}),
                ('has a longer one', 206, lambda file, at: os.urandom(len(file) - at + 1), {}),
                ('squeezes', 206, lambda file, at: gzip.compress(file)[at:], {'Content-Encoding': 'gzip'})):
            def answer(page):
                self.longest = None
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
                files = version(host, os.urandom(200_000))
                self.folders[''] = {name: data for name, data in files.items() if name != 'sw.js'}  # which would keep this host for the next one
                self.longest, self.rest = 100_000, answer
                self.assertEqual(self.open(), host)
                self.assertIsNone(self.longest)


class HostsInSafari(Hosts):  # each page has a line more there, by which tests lead it
    browser = WebKit
    test_no_change_that_hosts_make_to_pages_keeps_a_new_version_away = None
    test_two_versions_at_one_address_leave_each_other_alone = None  # nothing leads WebKit within a folder
    test_an_answer_that_never_comes_is_not_waited_for = None


class Address(unittest.TestCase):
    def test_phone_tells_when_phones_will_begin_anew(self):
        with tempfile.TemporaryDirectory() as home, mock.patch.object(serve, 'HOME', pathlib.Path(home, 'new')):
            for address, words, told in (
                    ('http://192.168.1.5:8123/', [], ''),
                    ('http://192.168.1.5:8123/', ['--server'], ''),
                    ('https://192.168.1.5:8123/', ['--https'], 'This leads there again: ./phone --server\n'),
                    ('https://192.168.1.7:8123/', ['--https'], 'played at https://192.168.1.5:8123/.')):
                with self.subTest(address):
                    now = serve.told_of_change(address, words)
                    self.assertTrue(told in now and bool(told) == bool(now), now)


if __name__ == '__main__':
    unittest.main()
