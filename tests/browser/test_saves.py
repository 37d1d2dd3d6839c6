"""What the page tells about its saves, and what it does where browsers keep less than they should. test_webkit.py has Safari's ways."""
import socket, time, unittest

from browser import Browser, Served

PLAIN = 'delete Navigator.prototype.locks;'  # as over plain HTTP
WRITTEN = 'return !Saves.changed.size && [...Saves.files.values()].every(states => states.length === 1)'


class Saves(unittest.TestCase):
    def setUp(self):
        served = Served()
        self.address = served.__enter__()
        self.addCleanup(served.__exit__)

    def begin(self, phone, *options, **others):
        phone.open(self.address, '--offline', *options, **others)
        phone.wait_for('return window.Module?.calledRun')

    def test_a_tab_that_wakes_writes_nothing_over_what_another_has_won(self):
        with Browser() as phone:
            phone.command('Page.addScriptToEvaluateOnNewDocument', source=PLAIN)
            self.begin(phone, '--offscreen')
            phone.run("localStorage.setItem('cricket-plays', 'I')")  # a page of an older version writes as long as it finds that
            first, second = phone.ask('GET', '/window'), phone.ask('POST', '/window/new', {'type': 'tab'})['handle']
            with socket.create_server(('localhost', 0)) as nobody:
                phone.run(f'''setTimeout(() => {{ // in the midst of its work, where it hears of nothing
                    const answer = new XMLHttpRequest();
                    answer.open('GET', 'http://localhost:{nobody.getsockname()[1]}/', false);
                    try {{ answer.send(); }} catch {{}}
                    FS.writeFile('/saves/cricket/won', 'old');
                }}, 1000)''')
                line, _ = nobody.accept()
                phone.ask('POST', '/window', {'handle': second})
                phone.command('Page.addScriptToEvaluateOnNewDocument', source=PLAIN)
                self.begin(phone, '--offscreen')
                self.assertNotEqual(phone.run("return localStorage.getItem('cricket-plays')"), 'I')
                phone.run("FS.writeFile('/saves/cricket/won', 'new')")
                phone.wait_for(WRITTEN)
            line.close()
            phone.ask('POST', '/window', {'handle': first})
            phone.wait_for("return document.body.innerText.includes('goes on in another tab')")
            phone.run("window.isOld = true; document.getElementById('again').click()")  # PLAY HERE, though the other still does
            phone.wait_for('return !window.isOld && window.Module?.calledRun')
            self.assertEqual(phone.run("return FS.readFile('/saves/cricket/won', {encoding: 'utf8'})"), 'new')

    def test_one_page_plays_also_where_two_are_wanted_at_once(self):
        told = "return document.getElementById('loading').hidden ? 'plays' : document.getElementById('told').textContent.split(' ').slice(0, 2).join(' ')"
        for way in '', PLAIN:
            with self.subTest(way), Browser() as phone:
                pages = []

                def look(page, script=told, *values):
                    phone.ask('POST', '/window', {'handle': page})
                    return phone.run(script, *values)

                def wait_for(*wanted):
                    end = time.monotonic() + 120
                    while (found := sorted(map(look, pages))) != sorted(wanted):
                        self.assertLess(time.monotonic(), end, found)

                for _ in range(3):
                    pages.append(phone.ask('POST', '/window/new', {'type': 'tab'})['handle'])
                    phone.ask('POST', '/window', {'handle': pages[-1]})
                    phone.command('Page.addScriptToEvaluateOnNewDocument', source=way)
                    phone.open(self.address, '--offline', '--offscreen')
                    phone.wait_for("return document.getElementById('loading').hidden || !document.getElementById('again').hidden")
                    if len(pages) == 1:
                        phone.run("Module.pauseMainLoop(); FS.writeFile('/saves/cricket/won', 'a cup')")  # else it would take all of the machine
                wait_for('plays', 'Cricket is', 'Cricket is')
                at = time.time() * 1000 + 1000
                for page in pages[1:]:
                    look(page, "setTimeout(() => document.getElementById('again').click(), arguments[0] - Date.now())", at)
                wait_for('plays', 'The game', 'The game')
                page, = (page for page in pages if look(page) == 'plays')
                self.assertEqual(look(page, "return FS.readFile('/saves/cricket/won', {encoding: 'utf8'})"), 'a cup')

    def test_saves_are_found_when_the_database_dies_as_the_page_reads_them(self):
        with Browser() as phone:
            self.begin(phone, '--offscreen')
            phone.run("FS.writeFile('/saves/cricket/won', 'a cup')")
            phone.wait_for(WRITTEN)
            phone.command('Page.addScriptToEvaluateOnNewDocument', source='''// as on iPhones, where only a new frame gets another one
                if (window === top) IDBObjectStore.prototype.getAll = () => { throw new DOMException('', 'UnknownError'); };''')
            self.begin(phone, '--offscreen')
            self.assertEqual(phone.run("return FS.readFile('/saves/cricket/won', {encoding: 'utf8'})"), 'a cup')

    def test_sounds_make_room(self):
        with Browser() as phone:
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

    def test_where_nothing_may_be_kept_one_can_play_all_the_same(self):
        with Browser() as phone:
            phone.command('Page.addScriptToEvaluateOnNewDocument', source='''
                LockManager.prototype.request = async () => { throw new DOMException('', 'SecurityError'); };
                IDBFactory.prototype.open = () => { throw new DOMException('', 'SecurityError'); };''')
            self.begin(phone)
            phone.follow('wait "ACCEPT AND PLAY"')
            self.assertIn('keeps nothing', phone.run('return document.body.innerText'))

    def test_that_saves_may_go_is_told_once_there_is_something_to_lose(self):
        told = "return document.body.innerText.includes('what you win')"
        to_the_menu = 'tap "ACCEPT AND PLAY"\ntap "PLAY AS GUEST"\nwait "QUICK MATCH"'
        plain = 'delete Navigator.prototype.storage;'  # as over plain HTTP
        for has_played, is_phone, way in (False, False, ''), (True, False, ''), (False, True, ''), (False, True, plain):
            with self.subTest(has_played=has_played, is_phone=is_phone, way=way), Browser() as phone:
                if is_phone:  # whose home screen begins with saves of its own
                    phone.command('Page.addScriptToEvaluateOnNewDocument', source=way + 'navigator.standalone = false')
                self.begin(phone, files={'/saves/cricket/preferences.json':
                                         f'{{"Tutorial": true, "FirstRun": 0, "HasCustomFieldingIntroPopupShown": true, "TotalMatchesCompleted": {int(has_played)}}}'})
                phone.follow('wait "ACCEPT AND PLAY"')
                self.assertEqual(phone.run(told), is_phone)
                phone.follow(to_the_menu)
                if not is_phone:
                    self.assertEqual(phone.run(told), has_played)


if __name__ == '__main__':
    unittest.main()
