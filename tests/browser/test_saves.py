"""What the page tells about its saves, and what it does where browsers keep less than they should. test_webkit.py has Safari's ways."""
import socket, unittest

from browser import Browser, Served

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
        plain = 'delete Navigator.prototype.locks'  # as over plain HTTP
        with Browser() as phone:
            phone.command('Page.addScriptToEvaluateOnNewDocument', source=plain)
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
                phone.command('Page.addScriptToEvaluateOnNewDocument', source=plain)
                self.begin(phone, '--offscreen')
                self.assertNotEqual(phone.run("return localStorage.getItem('cricket-plays')"), 'I')
                phone.run("FS.writeFile('/saves/cricket/won', 'new')")
                phone.wait_for(WRITTEN)
            line.close()
            phone.ask('POST', '/window', {'handle': first})
            phone.wait_for("return document.body.innerText.includes('goes on in another tab')")
            phone.ask('DELETE', '/window')
            phone.ask('POST', '/window', {'handle': second})
            self.begin(phone, '--offscreen')
            self.assertEqual(phone.run("return FS.readFile('/saves/cricket/won', {encoding: 'utf8'})"), 'new')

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
        for has_played, is_phone in (False, False), (True, False), (False, True):
            with self.subTest(has_played=has_played, is_phone=is_phone), Browser() as phone:
                if is_phone:  # whose home screen begins with saves of its own
                    phone.command('Page.addScriptToEvaluateOnNewDocument', source='navigator.standalone = false')
                self.begin(phone, files={'/saves/cricket/preferences.json':
                                         f'{{"Tutorial": true, "FirstRun": 0, "HasCustomFieldingIntroPopupShown": true, "TotalMatchesCompleted": {int(has_played)}}}'})
                phone.follow('wait "ACCEPT AND PLAY"')
                self.assertEqual(phone.run(told), is_phone)
                phone.follow(to_the_menu)
                if not is_phone:
                    self.assertEqual(phone.run(told), has_played)


if __name__ == '__main__':
    unittest.main()
