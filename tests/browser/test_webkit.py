"""The page in Safari's engine: the tutorial, a match, and saves after interruptions that are common on iPhones."""
import pathlib, shutil, tempfile, unittest

from browser import PageServer
from test_play import TUTORIAL_STEPS, PLAY_BALLS, RESUME_MATCH, START_MATCH
from webkit import WebKit


class Safari(unittest.TestCase):
    def setUp(self):
        self.address = self.serve()

    def serve(self, *folder):
        page_server = PageServer(*folder)
        self.addCleanup(page_server.__exit__)
        return page_server.__enter__()

    def create_folder(self):
        folder = tempfile.mkdtemp(prefix='cricket-webkit-')
        self.addCleanup(shutil.rmtree, folder, ignore_errors=True)
        return pathlib.Path(folder)

    def begin(self, phone):
        phone.open(self.address, '--offscreen', '--offline')
        phone.wait_for('return window.Module?.calledRun')

    def write_save(self, phone, text):
        phone.run("FS.writeFile('/saves/cricket/won', arguments[0])", text)
        phone.wait_for('return Saves.areWritten()', 20)

    def read_save(self, phone):
        return phone.run("return FS.readFile('/saves/cricket/won', {encoding: 'utf8'})")

    def test_tutorial_by_touch(self):
        with WebKit() as phone:
            phone.open(self.address, '--offline', '--seed', '1')
            phone.follow(TUTORIAL_STEPS)

    def test_match_resumes_after_a_reload(self):
        with WebKit() as phone:
            phone.open(self.address, '--offscreen', '--offline', '--seed', '1', '--do', '/steps.do', files={
                '/saves/cricket/preferences.json': '{"Tutorial": true, "FirstRun": 0}',
                '/steps.do': START_MATCH + PLAY_BALLS + 'tap Pause\nuntil "NOBODY GOES ON" 1000000'})
            phone.follow('wait "RESUME"', 900)
            phone.open(self.address, '--offscreen', '--offline', '--seed', '2', '--do', '/steps.do', files={
                '/steps.do': RESUME_MATCH.replace('COLLECT', '0.5') + PLAY_BALLS})
            self.assertEqual(phone.wait_for("return window.GameExitStatus === undefined ? '' : String(GameExitStatus)", 1500), '0', phone.console()[-20:])

    def test_saves_continue_after_the_database_process_is_killed(self):
        profile = self.create_folder()
        with WebKit(profile=profile) as phone:
            self.begin(phone)
            for text in 'first', 'second', 'third':
                self.write_save(phone, text)
                phone.run('window.lost = Saves.database')
                phone.kill('Network')  # as iPhones do while a page is in the background
                phone.wait_for('return Saves.database && Saves.database !== lost', 20)  # reconnects without waiting for the next save
            self.write_save(phone, 'fourth')
            self.assertNotIn('does not keep', phone.run('return document.body.innerText'))
        with WebKit(profile=profile) as phone:
            self.begin(phone)
            self.assertEqual(self.read_save(phone), 'fourth')

    def test_page_from_the_back_forward_cache_writes_no_old_saves(self):
        elsewhere = self.create_folder()
        (elsewhere / 'index.html').write_text('<!doctype html><title>Elsewhere</title>')
        with WebKit() as phone:
            self.begin(phone)
            self.write_save(phone, 'old ' * 20000)
            phone.open(self.serve(elsewhere))
            self.begin(phone)
            self.write_save(phone, 'new ' * 20000)
            phone.navigate('history.go(1 - history.length)')
            phone.wait_for('return window.Module?.calledRun')
            self.assertEqual(self.read_save(phone), 'new ' * 20000)


if __name__ == '__main__':
    unittest.main()
