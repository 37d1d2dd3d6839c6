#!/usr/bin/env python3
"""Lays the built game out as a folder for any web server.   usage: pack.py BUILD_FOLDER

All files but the page itself are named after what they hold, so that old and new ones never meet."""
import gzip, hashlib, json, pathlib, shutil, struct, sys

here = pathlib.Path(__file__).resolve().parent
root = here.parent.parent
build = pathlib.Path(sys.argv[1])
page = build / 'page'
kept = build / 'packed'  # what is packed already, by what it was before
kept.mkdir(exist_ok=True)
files = {}


def put(kind, data, ending):
    name = f'{kind}-{hashlib.sha256(data).hexdigest()[:12]}.{ending}'
    files[name] = data
    return name


def squeezed(kind, data):
    """Compressed by us: not every server does it. The ending keeps servers from saying that it is."""
    digest = hashlib.sha256(data).hexdigest()[:24]
    done = kept / digest
    if not done.exists():
        done.write_bytes(gzip.compress(data, 6, mtime=0))
    data = done.read_bytes()
    return {'name': put(kind, data, 'bin'), 'size': len(data)}


def pack(paths):
    """paths: (where the game finds it, the file)"""
    paths = sorted(paths)
    index = json.dumps([[name, file.stat().st_size] for name, file in paths]).encode()
    return struct.pack('<I', len(index)) + index + b''.join(file.read_bytes() for _, file in paths)


assets = [(f'/assets/{file.relative_to(root / "assets")}', file) for file in (root / 'assets').rglob('*') if file.is_file()]
fonts = pathlib.Path('/usr/share/fonts/truetype/roboto/unhinted')
assets += [(f'/fonts/{file.relative_to(fonts)}', file) for file in fonts.rglob('*') if file.is_file()]
listed = {
    'first': [squeezed('program', (build / 'cricket.wasm').read_bytes()), squeezed('assets', pack(assets))],
    'glue': put('glue', (build / 'cricket.js').read_bytes(), 'js'),
}
html = (here / 'index.html').read_text()
for place, text in (('/*page.css*/', (here / 'page.css').read_text()), ('/*files*/null', json.dumps(listed)),
                    ('/*page.js*/', (here / 'page.js').read_text())):
    html = html.replace(place, text)
files['index.html'] = html.encode()

page.mkdir(exist_ok=True)
for file in page.iterdir():
    if file.name not in files:
        file.unlink()
for name, data in files.items():
    if not (page / name).exists() or name == 'index.html':
        (page / name).write_bytes(data)
