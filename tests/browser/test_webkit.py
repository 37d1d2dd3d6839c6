"""The page in Safari's engine: first lessons and a match, and saves that outlive what iPhones do to a page."""
import pathlib, shutil, tempfile, time, unittest

from browser import Served
from test_play import ANSWERS, BACK_TO_IT, LESSONS, TO_THE_MATCH
from webkit import WebKit


class Safari(unittest.TestCase):
    def setUp(self):
        self.address = self.served()

    def served(self, *folder):
        served = Served(*folder)
        self.addCleanup(served.__exit__)
        return served.__enter__()

    def folder(self):
        folder = tempfile.mkdtemp(prefix='cricket-webkit-')
        self.addCleanup(shutil.rmtree, folder, ignore_errors=True)
        return pathlib.Path(folder)

    def begin(self, phone):
        phone.open(self.address, '--offscreen', '--offline')
        phone.wait_for('return window.Module?.calledRun')

    def win(self, phone, cup):
        phone.run("FS.writeFile('/saves/cricket/won', arguments[0])", cup)
        phone.wait_for('return !Saves.changed.size && [...Saves.files.values()].every(states => states.length === 1)', 20)

    def won(self, phone):
        return phone.run("return FS.readFile('/saves/cricket/won', {encoding: 'utf8'})")

    def test_lessons_with_a_finger(self):
        with WebKit() as phone:
            phone.open(self.address, '--offline', '--seed', '1')
            phone.follow(LESSONS)

    def test_a_match_goes_on_when_the_page_was_loaded_anew(self):
        with WebKit() as phone:
            phone.open(self.address, '--offscreen', '--offline', '--seed', '1', '--do', '/steps.do', files={
                '/saves/cricket/preferences.json': '{"Tutorial": true, "FirstRun": 0}',
                '/steps.do': TO_THE_MATCH + ANSWERS + 'tap Pause\nuntil "NOBODY GOES ON" 1000000'})
            phone.follow('wait "RESUME"', 900)
            phone.open(self.address, '--offscreen', '--offline', '--seed', '2', '--do', '/steps.do', files={
                '/steps.do': BACK_TO_IT.replace('COLLECT', '0.5') + ANSWERS})
            self.assertEqual(phone.wait_for("return window.Ended === undefined ? '' : String(Ended)", 1500), '0', phone.console()[-20:])

    def test_saves_go_on_after_the_databases_have_died(self):
        profile = self.folder()
        with WebKit(profile=profile) as phone:
            self.begin(phone)
            for cup in 'first', 'second', 'third':
                self.win(phone, cup)
                phone.run('window.lost = Saves.database')
                phone.kill('Network')  # as iPhones do while a page sleeps
                phone.wait_for('return Saves.database && Saves.database !== lost', 20)  # the next save need not wait for another one
            self.win(phone, 'fourth')
            self.assertNotIn('does not keep', phone.run('return document.body.innerText'))
        with WebKit(profile=profile) as phone:
            self.begin(phone)
            self.assertEqual(self.won(phone), 'fourth')

    def test_a_page_that_comes_back_writes_no_old_saves(self):
        elsewhere = self.folder()
        (elsewhere / 'index.html').write_text('<!doctype html><title>Elsewhere</title>')
        with WebKit() as phone:
            self.begin(phone)
            self.win(phone, 'old ' * 20000)
            phone.open(self.served(elsewhere))
            self.begin(phone)
            self.win(phone, 'new ' * 20000)
            phone.go('history.go(1 - history.length)')
            phone.wait_for('return window.Module?.calledRun')
            self.assertEqual(self.won(phone), 'new ' * 20000)


if __name__ == '__main__':
    unittest.main()
