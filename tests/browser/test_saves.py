"""Tests saves with several tabs, with full storage and after the browser has closed the database, and the notices that tell the player about it.
test_webkit.py has more tests for Safari."""
import itertools, socket, time, unittest

from browser import Browser, PageServer
from firefox import Firefox
from webkit import WebKit

DISABLE_LOCKS = 'delete Navigator.prototype.locks;'  # over plain HTTP browsers have no Web Locks API
SIMULATE_FULL_DISK = '''const {add, put} = IDBObjectStore.prototype;
    window.endFullDisk = () => Object.assign(IDBObjectStore.prototype, {add, put});
    IDBObjectStore.prototype.add = IDBObjectStore.prototype.put = () => { throw new DOMException('', 'QuotaExceededError'); };'''
ARE_SAVES_WRITTEN = 'return Saves.areWritten()'
WRITE_SAVE = "FS.writeFile('/saves/cricket/won', arguments[0])"
READ_SAVE = "return FS.readFile('/saves/cricket/won', {encoding: 'utf8'})"
# Returns "plays" if the game is visible, otherwise the first two words of the message.
VISIBLE_TEXT = "return document.getElementById('loading').hidden ? 'plays' : document.getElementById('message').textContent.split(' ').slice(0, 2).join(' ')"


class SavesInEveryBrowser:

    def setUp(self):
        page_server = PageServer()
        self.address = page_server.__enter__()
        self.addCleanup(page_server.__exit__)

    def begin(self, phone, *options, **others):
        phone.open(self.address, '--offline', *options, **others)
        phone.wait_for('return window.Module?.calledRun')

    def open(self, phone, preload=''):
        """Opens the page, and waits until it shows the game or a message with a button."""
        phone.open(self.address, '--offline', '--offscreen', preload=preload)
        phone.wait_for("return document.getElementById('loading').hidden || !document.getElementById('retry').hidden")

    def play_here(self, phone, preload=''):
        """Opens another tab, and presses PLAY HERE there."""
        phone.new_tab()
        self.open(phone, preload)
        phone.run("document.getElementById('retry').click()")
        phone.wait_for("return document.getElementById('loading').hidden")
        phone.run('Module.pauseMainLoop()')  # drawing would slow down the other tabs

    def test_only_the_newest_page_can_save(self):
        for is_old_first, is_full in itertools.product((True, False), repeat=2):
            with self.subTest(is_old_first=is_old_first, is_full=is_full), self.browser() as phone:
                self.begin(phone, '--offscreen')
                phone.run('Module.pauseMainLoop()')
                if not is_full:
                    phone.run('Saves.channel.onmessage = null')  # a suspended page learns only from its next save that another one plays
                old = phone.tab
                self.play_here(phone, SIMULATE_FULL_DISK if is_full else '')
                new = phone.tab
                saves = (old, 'old'), (new, 'new')
                for page, text in saves if is_old_first else reversed(saves):
                    phone.switch_to(page)
                    phone.run('window.endFullDisk?.()')
                    phone.run(WRITE_SAVE, text)
                    phone.wait_for(f'return Saves.isTakenOver || (() => {{ {ARE_SAVES_WRITTEN} }})()')
                phone.switch_to(old)
                phone.wait_for("return document.body.innerText.includes('goes on in another tab')", 10)
                phone.switch_to(new)
                self.assertEqual(phone.run(VISIBLE_TEXT), 'plays')
                self.play_here(phone)
                self.assertEqual(phone.run(READ_SAVE), 'new')

    def test_one_page_plays_if_two_take_over_at_once(self):
        for preload in '', DISABLE_LOCKS:
            with self.subTest(preload), self.browser() as phone:
                pages = []

                def look(page, script=VISIBLE_TEXT, *values):
                    phone.switch_to(page)
                    return phone.run(script, *values)

                def wait_for(*wanted):
                    end = time.monotonic() + 120
                    while (found := sorted(map(look, pages))) != sorted(wanted):
                        self.assertLess(time.monotonic(), end, found)

                for _ in range(3):
                    if pages:
                        phone.new_tab()
                    self.open(phone, preload)
                    pages.append(phone.tab)
                    if len(pages) == 1:
                        phone.run('Module.pauseMainLoop()')
                        phone.run(WRITE_SAVE, 'a cup')
                wait_for('plays', 'Cricket is', 'Cricket is')
                at = time.time() * 1000 + 1000
                for page in pages[1:]:
                    look(page, "setTimeout(() => document.getElementById('retry').click(), arguments[0] - Date.now())", at)
                wait_for('plays', 'The game', 'The game')
                page, = (page for page in pages if look(page) == 'plays')
                self.assertEqual(look(page, READ_SAVE), 'a cup')

    def test_saves_load_if_the_database_fails_meanwhile(self):
        with self.browser() as phone:
            self.begin(phone, '--offscreen')
            phone.run(WRITE_SAVE, 'a cup')
            phone.wait_for(ARE_SAVES_WRITTEN)
            self.begin(phone, '--offscreen', preload='''// as on iPhones, where only a new iframe can open the database again
                if (window === top) IDBObjectStore.prototype.getAll = () => { throw new DOMException('', 'UnknownError'); };''')
            self.assertEqual(phone.run(READ_SAVE), 'a cup')

    def test_cached_sounds_are_deleted_when_storage_is_full(self):
        with self.browser() as phone:
            self.begin(phone, '--offscreen')
            phone.wait_for('return window.HasAllFiles')
            phone.wait_for(ARE_SAVES_WRITTEN)
            phone.run('''const put = IDBObjectStore.prototype.put, remove = Cache.prototype.delete;
                IDBObjectStore.prototype.put = () => { throw new DOMException('', 'QuotaExceededError'); };
                Cache.prototype.delete = function (file) {
                    IDBObjectStore.prototype.put = put;
                    return remove.call(this, file);
                };
                FS.writeFile('/saves/cricket/won', 'a cup')''')
            phone.wait_for(ARE_SAVES_WRITTEN, 20)
            self.assertNotIn('no room', phone.run('return document.body.innerText'))


class SavesWithNotices(SavesInEveryBrowser):
    """For browsers that tell whether they may delete saves. WebKit on a computer does not: it has neither storage.persist nor standalone."""

    def test_warning_that_the_browser_may_delete_saves(self):
        has_warning = "return document.body.innerText.includes('what you')"
        to_the_menu = 'tap "ACCEPT AND PLAY"\ntap "PLAY AS GUEST"\nwait "QUICK MATCH"'
        plain = 'delete Navigator.prototype.storage;'  # over plain HTTP browsers have no storage manager
        for has_played, is_phone, preload in (False, False, ''), (True, False, ''), (False, True, ''), (False, True, plain):
            with self.subTest(has_played=has_played, is_phone=is_phone, preload=preload), self.browser() as phone:
                preload += 'navigator.standalone = false' if is_phone else ''  # an iPhone in the browser, not on the home screen
                self.begin(phone, preload=preload, files={'/saves/cricket/preferences.json':
                                         f'{{"Tutorial": true, "FirstRun": 0, "HasCustomFieldingIntroPopupShown": true, "TotalMatchesCompleted": {int(has_played)}}}'})
                phone.follow('wait "ACCEPT AND PLAY"')
                self.assertEqual(phone.run(has_warning), is_phone)
                phone.follow(to_the_menu)
                if not is_phone:
                    self.assertEqual(phone.run(has_warning), has_played)


class InFirefox(SavesWithNotices, unittest.TestCase):
    browser = Firefox


class InWebKit(SavesInEveryBrowser, unittest.TestCase):
    browser = WebKit

    def test_a_page_stops_before_the_next_one_has_read_the_saves(self):
        with self.browser() as phone:  # its windows are all visible; elsewhere a page finds out as soon as its tab is shown
            self.begin(phone, '--offscreen')
            phone.run('Module.pauseMainLoop()')
            old = phone.tab
            phone.new_tab()
            self.open(phone, '''IDBObjectStore.prototype.getAll = function () { // there is no end to them
                const again = () => { this.get('').onsuccess = again; };
                again();
            };''')
            phone.run("document.getElementById('retry').click()")
            phone.switch_to(old)
            phone.wait_for("return document.body.innerText.includes('goes on in another tab')", 10)


class InChromium(SavesWithNotices, unittest.TestCase):
    browser = Browser

    def test_game_runs_without_storage(self):
        with self.browser() as phone:
            self.begin(phone, preload='''
                LockManager.prototype.request = async () => { throw new DOMException('', 'SecurityError'); };
                IDBFactory.prototype.open = () => { throw new DOMException('', 'SecurityError'); };''')
            phone.follow('wait "ACCEPT AND PLAY"')
            self.assertIn('keeps nothing', phone.run('return document.body.innerText'))

    def test_resumed_tab_does_not_overwrite_newer_saves(self):
        with self.browser() as phone:
            self.begin(phone, '--offscreen', preload=DISABLE_LOCKS)
            phone.run("localStorage.setItem('cricket-plays', 'I')")  # pages of older versions write as long as this entry exists
            old = phone.tab
            phone.new_tab()
            new = phone.tab
            phone.switch_to(old)
            with socket.create_server(('localhost', 0)) as nobody:
                phone.run(f'''setTimeout(() => {{ // blocks the page, which then cannot receive messages from the other one
                    const answer = new XMLHttpRequest();
                    answer.open('GET', 'http://localhost:{nobody.getsockname()[1]}/', false);
                    try {{ answer.send(); }} catch {{}}
                    FS.writeFile('/saves/cricket/won', 'old');
                }}, 1000)''')
                line, _ = nobody.accept()
                phone.switch_to(new)
                self.begin(phone, '--offscreen', preload=DISABLE_LOCKS)
                self.assertNotEqual(phone.run("return localStorage.getItem('cricket-plays')"), 'I')
                phone.run(WRITE_SAVE, 'new')
                phone.wait_for(ARE_SAVES_WRITTEN)
            line.close()
            phone.switch_to(old)
            phone.wait_for("return document.body.innerText.includes('goes on in another tab')")
            phone.run("window.isOldPage = true; document.getElementById('retry').click()")  # PLAY HERE, while the other tab still plays
            phone.wait_for('return !window.isOldPage && window.Module?.calledRun')
            self.assertEqual(phone.run(READ_SAVE), 'new')


if __name__ == '__main__':
    unittest.main()
