"""The same seed gives the same match in the WebAssembly build as in the desktop build. tools/page/check builds both programs."""
import os, pathlib, subprocess, unittest

root = pathlib.Path(__file__).resolve().parents[2]


def play(*program, seed):
    """Plays a match between computer players, and returns the lines about its balls and innings."""
    out = subprocess.run([*program, '--one', '--overs', '2', '--seed', str(seed)], stdout=subprocess.PIPE, stderr=subprocess.DEVNULL, text=True,
                         cwd=root, env={**os.environ, 'CRICKET_ASSETS_FOLDER': str(root / 'assets')}, timeout=1200)
    lines = out.stdout.splitlines()
    assert lines and lines[-1] == 'end', f'{program[-1]} does not end its match: {lines[-1:]}'
    return [line for line in lines if line.startswith(('ball ', 'side '))]


class Match(unittest.TestCase):
    def test_same_match_as_in_the_desktop_build(self):
        for seed in (1, 2, 3):
            with self.subTest(seed=seed):
                self.assertEqual(play('build/matches', seed=seed), play('node', 'build-phone/matches.js', seed=seed))


if __name__ == '__main__':
    unittest.main()
