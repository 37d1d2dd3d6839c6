#!/usr/bin/env python3
"""Lays the built game out as a folder for any web server.   usage: pack.py BUILD_FOLDER

All files that matter are named after what they hold, so that old and new ones never meet. They are compressed here, as not every
server does it; their ending keeps servers from saying that they are."""
import gzip, hashlib, json, pathlib, signal, struct, sys

signal.signal(signal.SIGINT, signal.SIG_DFL)  # Ctrl+C needs no explanation

here = pathlib.Path(__file__).resolve().parent
root = here.parent.parent
build = pathlib.Path(sys.argv[1])
page, kept = build / 'page', build / 'packed'  # kept: what is packed already, by what it was before
kept.mkdir(exist_ok=True)
files, used = {}, set()


def put(kind, data, ending='bin'):
    name = f'{kind}-{hashlib.sha256(data).hexdigest()[:12]}.{ending}'
    files[name] = data
    return {'name': name, 'size': len(data)}


def squeezed(kind, data):
    digest = hashlib.sha256(data).hexdigest()[:24]
    used.add(digest)
    if not (kept / digest).exists():
        (kept / digest).write_bytes(gzip.compress(data, 9, mtime=0))
    return put(kind, (kept / digest).read_bytes())


def pack(contents):
    """contents: for each path where the game finds it what lies there"""
    contents = dict(sorted(contents.items()))
    index = json.dumps([[path, len(data)] for path, data in contents.items()]).encode()
    return struct.pack('<I', len(index)) + index + b''.join(contents.values())


def outline(sound):
    """The first and the last bit of a recording: all that tells how long it is. The rest comes while one plays."""
    last = sound.rindex(b'OggS')
    return sound[:44] + sound[last:last + 27]


assets = {f'/assets/{file.relative_to(root / "assets")}': file.read_bytes() for file in (root / 'assets').rglob('*') if file.is_file()}
sounds = {path: assets[path] for path in assets if path.endswith('.ogg')}
assets |= {path: outline(sound) for path, sound in sounds.items()}
fonts = pathlib.Path('/usr/share/fonts/truetype/roboto/unhinted')
assets |= {f'/fonts/{file.relative_to(fonts)}': file.read_bytes() for file in fonts.rglob('*.ttf') if 'Thin' not in file.name}


def heard(*folders):
    return put('sounds', pack({path: sounds.pop(path) for path in list(sounds) if path.split('/')[3] in folders}))


listed = {
    'first': [squeezed('program', (build / 'cricket.wasm').read_bytes()), squeezed('glue', (build / 'cricket.js').read_bytes()),
              squeezed('assets', pack(assets))],
    'later': [heard('effects', 'voices'), heard('music'), heard('crowd'), put('sounds', pack(sounds))],  # the menu's first, speech last
}


def text(name, **places):
    written = (here / name).read_text()
    for place, value in places.items():
        written = written.replace(f'/*{place}*/null', json.dumps(value))
    return written


html = text('index.html').replace('/*page.css*/', text('page.css')).replace('/*old.js*/', text('old.js'))
html = html.replace('/*page.js*/', text('page.js', files=listed) + text('inflate.js'))
whole = put('page', html.encode(), 'html')['name']
files |= {name: (here / name).read_bytes() for name in ('manifest.webmanifest', 'icon-192.png', 'icon-512.png')}
names = [file['name'] for part in listed.values() for file in part] + ['manifest.webmanifest', 'icon-192.png', 'icon-512.png']
files |= {'index.html': html.encode(), 'sw.js': text('sw.js', page=whole, names=names).encode()}

page.mkdir(exist_ok=True)
for name, data in files.items():  # the page itself comes last: whoever opens it meanwhile finds all that it names
    if not (page / name).exists() or (page / name).read_bytes() != data:
        (page / name).write_bytes(data)
for file in page.iterdir():
    if file.name not in files:
        file.unlink()
for file in kept.iterdir():
    if file.name not in used:
        file.unlink()
