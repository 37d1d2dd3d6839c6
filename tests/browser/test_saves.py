"""What the page tells about its saves, and what it does where browsers keep less than they should. test_webkit.py has Safari's ways."""
import itertools, socket, time, unittest

from browser import Browser, Served
from firefox import Firefox
from webkit import WebKit

PLAIN = 'delete Navigator.prototype.locks;'  # as over plain HTTP
FULL = '''const {add, put} = IDBObjectStore.prototype;
    window.makeRoom = () => Object.assign(IDBObjectStore.prototype, {add, put});
    IDBObjectStore.prototype.add = IDBObjectStore.prototype.put = () => { throw new DOMException('', 'QuotaExceededError'); };'''
WRITTEN = 'return !Saves.changed.size && [...Saves.files.values()].every(states => states.length === 1)'
WIN = "FS.writeFile('/saves/cricket/won', arguments[0])"
WON = "return FS.readFile('/saves/cricket/won', {encoding: 'utf8'})"
# What the page shows: the game, or the beginning of a message.
SHOWN = "return document.getElementById('loading').hidden ? 'plays' : document.getElementById('told').textContent.split(' ').slice(0, 2).join(' ')"


class InEveryBrowser:

    def setUp(self):
        served = Served()
        self.address = served.__enter__()
        self.addCleanup(served.__exit__)

    def begin(self, phone, *options, **others):
        phone.open(self.address, '--offline', *options, **others)
        phone.wait_for('return window.Module?.calledRun')

    def open(self, phone, first=''):
        """Returns once the page plays, or offers to."""
        phone.open(self.address, '--offline', '--offscreen', first=first)
        phone.wait_for("return document.getElementById('loading').hidden || !document.getElementById('again').hidden")

    def play_here(self, phone, first=''):
        """Opens another tab, and presses PLAY HERE there."""
        phone.new_tab()
        self.open(phone, first)
        phone.run("document.getElementById('again').click()")
        phone.wait_for("return document.getElementById('loading').hidden")
        phone.run('Module.pauseMainLoop()')  # the main loop would take all of the machine

    def test_only_the_last_page_plays_whoever_saves_first(self):
        for is_old_first, is_full in itertools.product((True, False), repeat=2):
            with self.subTest(is_old_first=is_old_first, is_full=is_full), self.browser() as phone:
                self.begin(phone, '--offscreen')
                phone.run('Module.pauseMainLoop()')
                if not is_full:
                    phone.run('Saves.channel.onmessage = null')  # as if the page slept: it only finds out when it saves
                old = phone.tab
                self.play_here(phone, FULL if is_full else '')
                new = phone.tab
                saves = (old, 'old'), (new, 'new')
                for page, cup in saves if is_old_first else reversed(saves):
                    phone.switch_to(page)
                    phone.run('window.makeRoom?.()')
                    phone.run(WIN, cup)
                    phone.wait_for(f'return Saves.isOver || (() => {{ {WRITTEN} }})()')
                phone.switch_to(old)
                phone.wait_for("return document.body.innerText.includes('goes on in another tab')", 10)
                phone.switch_to(new)
                self.assertEqual(phone.run(SHOWN), 'plays')
                self.play_here(phone)
                self.assertEqual(phone.run(WON), 'new')

    def test_one_page_plays_also_where_two_are_wanted_at_once(self):
        for way in '', PLAIN:
            with self.subTest(way), self.browser() as phone:
                pages = []

                def look(page, script=SHOWN, *values):
                    phone.switch_to(page)
                    return phone.run(script, *values)

                def wait_for(*wanted):
                    end = time.monotonic() + 120
                    while (found := sorted(map(look, pages))) != sorted(wanted):
                        self.assertLess(time.monotonic(), end, found)

                for _ in range(3):
                    if pages:
                        phone.new_tab()
                    self.open(phone, way)
                    pages.append(phone.tab)
                    if len(pages) == 1:
                        phone.run('Module.pauseMainLoop()')
                        phone.run(WIN, 'a cup')
                wait_for('plays', 'Cricket is', 'Cricket is')
                at = time.time() * 1000 + 1000
                for page in pages[1:]:
                    look(page, "setTimeout(() => document.getElementById('again').click(), arguments[0] - Date.now())", at)
                wait_for('plays', 'The game', 'The game')
                page, = (page for page in pages if look(page) == 'plays')
                self.assertEqual(look(page, WON), 'a cup')

    def test_saves_are_found_when_the_database_dies_as_the_page_reads_them(self):
        with self.browser() as phone:
            self.begin(phone, '--offscreen')
            phone.run(WIN, 'a cup')
            phone.wait_for(WRITTEN)
            self.begin(phone, '--offscreen', first='''// as on iPhones, where only a new frame gets another one
                if (window === top) IDBObjectStore.prototype.getAll = () => { throw new DOMException('', 'UnknownError'); };''')
            self.assertEqual(phone.run(WON), 'a cup')

    def test_sounds_make_room(self):
        with self.browser() as phone:
            self.begin(phone, '--offscreen')
            phone.wait_for('return window.IsWhole')
            phone.wait_for(WRITTEN)
            phone.run('''const put = IDBObjectStore.prototype.put, remove = Cache.prototype.delete;
                IDBObjectStore.prototype.put = () => { throw new DOMException('', 'QuotaExceededError'); };
                Cache.prototype.delete = function (file) {
                    IDBObjectStore.prototype.put = put;
                    return remove.call(this, file);
                };
                FS.writeFile('/saves/cricket/won', 'a cup')''')
            phone.wait_for(WRITTEN, 20)
            self.assertNotIn('no room', phone.run('return document.body.innerText'))


class WithNotices(InEveryBrowser):
    """Not for WebKit on a computer: it has neither storage.persist nor standalone, so the page cannot know whether it forgets saves."""

    def test_that_saves_may_go_is_told_once_there_is_something_to_lose(self):
        told = "return document.body.innerText.includes('what you')"
        to_the_menu = 'tap "ACCEPT AND PLAY"\ntap "PLAY AS GUEST"\nwait "QUICK MATCH"'
        plain = 'delete Navigator.prototype.storage;'  # as over plain HTTP
        for has_played, is_phone, way in (False, False, ''), (True, False, ''), (False, True, ''), (False, True, plain):
            with self.subTest(has_played=has_played, is_phone=is_phone, way=way), self.browser() as phone:
                way += 'navigator.standalone = false' if is_phone else ''  # an iPhone's home screen begins with saves of its own
                self.begin(phone, first=way, files={'/saves/cricket/preferences.json':
                                         f'{{"Tutorial": true, "FirstRun": 0, "HasCustomFieldingIntroPopupShown": true, "TotalMatchesCompleted": {int(has_played)}}}'})
                phone.follow('wait "ACCEPT AND PLAY"')
                self.assertEqual(phone.run(told), is_phone)
                phone.follow(to_the_menu)
                if not is_phone:
                    self.assertEqual(phone.run(told), has_played)


class InFirefox(WithNotices, unittest.TestCase):
    browser = Firefox


class InWebKit(InEveryBrowser, unittest.TestCase):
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
            phone.run("document.getElementById('again').click()")
            phone.switch_to(old)
            phone.wait_for("return document.body.innerText.includes('goes on in another tab')", 10)


class InChromium(WithNotices, unittest.TestCase):
    browser = Browser

    def test_where_nothing_may_be_kept_one_can_play_all_the_same(self):
        with self.browser() as phone:
            self.begin(phone, first='''
                LockManager.prototype.request = async () => { throw new DOMException('', 'SecurityError'); };
                IDBFactory.prototype.open = () => { throw new DOMException('', 'SecurityError'); };''')
            phone.follow('wait "ACCEPT AND PLAY"')
            self.assertIn('keeps nothing', phone.run('return document.body.innerText'))

    def test_a_tab_that_wakes_writes_nothing_over_what_another_has_won(self):
        with self.browser() as phone:
            self.begin(phone, '--offscreen', first=PLAIN)
            phone.run("localStorage.setItem('cricket-plays', 'I')")  # a page of an older version writes as long as it finds that
            old = phone.tab
            phone.new_tab()
            new = phone.tab
            phone.switch_to(old)
            with socket.create_server(('localhost', 0)) as nobody:
                phone.run(f'''setTimeout(() => {{ // in the midst of its work, where it hears of nothing
                    const answer = new XMLHttpRequest();
                    answer.open('GET', 'http://localhost:{nobody.getsockname()[1]}/', false);
                    try {{ answer.send(); }} catch {{}}
                    FS.writeFile('/saves/cricket/won', 'old');
                }}, 1000)''')
                line, _ = nobody.accept()
                phone.switch_to(new)
                self.begin(phone, '--offscreen', first=PLAIN)
                self.assertNotEqual(phone.run("return localStorage.getItem('cricket-plays')"), 'I')
                phone.run(WIN, 'new')
                phone.wait_for(WRITTEN)
            line.close()
            phone.switch_to(old)
            phone.wait_for("return document.body.innerText.includes('goes on in another tab')")
            phone.run("window.isOld = true; document.getElementById('again').click()")  # PLAY HERE, though the other still does
            phone.wait_for('return !window.isOld && window.Module?.calledRun')
            self.assertEqual(phone.run(WON), 'new')


if __name__ == '__main__':
    unittest.main()
