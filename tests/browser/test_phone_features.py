"""Tests the phone's keyboard, the back gesture, a second tab, and saves after a tab was killed or while storage is full."""
import shutil, tempfile, time, unittest

from browser import Browser, PageServer
from test_saves import ARE_SAVES_WRITTEN
from webkit import TOUCH_SCRIPT

TUTORIAL_DONE = {'/saves/cricket/preferences.json': '{"Tutorial": true, "FirstRun": 0}'}
OPEN_PROFILE = '''until "YOUR PROFILE" 300
    tap "ACCEPT AND PLAY"
    tap "PLAY AS GUEST"
    tap Header/Profile after 1
'''


class PhoneFeatures(unittest.TestCase):
    def setUp(self):
        page_server = PageServer()
        self.address = page_server.__enter__()
        self.addCleanup(page_server.__exit__)
        self.profile = tempfile.mkdtemp(prefix='cricket-life-')
        self.addCleanup(shutil.rmtree, self.profile, ignore_errors=True)

    def press(self, phone, key, code):
        for kind in 'rawKeyDown', 'keyUp':
            phone.command('Input.dispatchKeyEvent', type=kind, key=key, code=key, windowsVirtualKeyCode=code)

    def test_typed_name_survives_a_killed_tab(self):
        with Browser(profile=self.profile) as phone:
            phone.open(self.address, '--offline', files=TUTORIAL_DONE)
            phone.follow(OPEN_PROFILE)
            # A double tap. The canvas moves above the keyboard, but must not bring another button under the second tap.
            x, y, *_ = phone.find('EditName', 120, True)
            phone.run(f'const tap = async () => {{ {TOUCH_SCRIPT} }}; return tap().then(() => new Promise(done => setTimeout(done, 100))).then(tap)',
                      [(x, y)], 0.05, (0, 0))
            phone.wait_for('return Phone.isTextInputActive && document.activeElement === Phone.inputElement')
            phone.wait_for('return Phone.canvas().getBoundingClientRect().top + Phone.textFieldBottom < innerHeight * 0.4')  # above the keyboard
            self.assertIsNone(phone.locate('DetailsField'))
            # Phone keyboards insert whole words and correct them later.
            phone.command('Input.insertText', text='Zoë ')
            phone.enter_background()  # the text must survive a phone call
            time.sleep(2)
            phone.enter_foreground()
            # Closes the database, as iPhones do while a page is in the background.
            phone.run("window.lost = Saves.database; lost.close(); lost.dispatchEvent(new Event('close'))")
            phone.wait_for('return Saves.database && Saves.database !== lost')
            phone.follow('tap NameField\nwait "YOUR PROFILE"')
            for text in 'H', 'Hl', 'Hallo':
                phone.command('Input.imeSetComposition', text=text, selectionStart=len(text), selectionEnd=len(text))
            phone.command('Input.insertText', text='Hi🏏')
            self.press(phone, 'Backspace', 8)
            self.press(phone, 'Enter', 13)
            phone.wait_for('return !Phone.isTextInputActive')  # the canvas moves down again
            phone.follow('wait "Zoë Hi"\ntap "SAVE"\ngone "SAVE"\nwait "Zoë Hi"')
            phone.wait_for(ARE_SAVES_WRITTEN)  # may take a while on a busy disk
            phone.kill()
        with Browser(profile=self.profile) as phone:
            phone.open(self.address, '--offline')
            phone.follow(OPEN_PROFILE + 'wait "Zoë Hi"')

            # The back gesture goes back within the game, and never leaves the page. It has no effect while a page is still opening.
            phone.find('Header/Back', 120, True)
            phone.run('history.back()')
            phone.follow('gone "YOUR PROFILE"\nwait "QUICK MATCH"')
            phone.run('history.back()')
            phone.follow('wait "LEAVING?"')
            self.assertEqual(phone.run('return location.href'), self.address)

            # A second tab does not touch the saves, and starts the game when the first tab is closed.
            first = phone.tab
            phone.new_tab()
            second = phone.tab
            phone.open(self.address, '--offline')
            phone.wait_for("return document.body.innerText.includes('running already')")
            self.assertFalse(phone.run('return Boolean(Saves.database)'))
            phone.switch_to(first)
            phone.request('DELETE', '/window')
            phone.switch_to(second)
            phone.follow(OPEN_PROFILE + 'wait "Zoë Hi"')

            # The player is told when the browser's storage is full. Once there is room again, everything is saved.
            phone.run('''window.put = IDBObjectStore.prototype.put;
                IDBObjectStore.prototype.put = () => { throw new DOMException('', 'QuotaExceededError'); };
                FS.writeFile('/saves/cricket/won', 'a cup')''')
            phone.wait_for("return document.body.innerText.includes('There is no room left')")
            phone.run('IDBObjectStore.prototype.put = put')
            phone.wait_for('return !Saves.changedPaths.size')


if __name__ == '__main__':
    unittest.main()
