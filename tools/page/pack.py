#!/usr/bin/env python3
"""Writes the built game as a folder for any web server.   usage: pack.py BUILD_FOLDER

Most names contain a hash of the file's contents, so that files of different versions are never mixed. The files are compressed here,
because not every server does it. They end in .bin instead of .gz, so that no server makes browsers decompress them."""
import gzip, hashlib, json, pathlib, re, signal, struct, sys

here = pathlib.Path(__file__).resolve().parent
root = here.parent.parent


def name_by_hash(kind, data, ending='bin'):
    return f'{kind}-{hashlib.sha256(data).hexdigest()[:12]}.{ending}', data


def pack(contents):
    """Joins files into one. contents: the data by the path at which the game finds it"""
    contents = dict(sorted(contents.items()))
    index = json.dumps([[path, len(data)] for path, data in contents.items()]).encode()
    return struct.pack('<I', len(index)) + index + b''.join(contents.values())


def fill_template(file, **values):
    text = (here / file).read_text()
    for name, value in values.items():
        text = text.replace(f'/*{name}*/null', json.dumps(value))
    return text


def build_page(first, later):
    """Returns all files of the page by name. first: the compressed program, glue script and assets; later: sounds, which the page
    downloads while the game is running"""
    files = dict([*first, *later])
    listed = {part: [{'name': name, 'size': len(data)} for name, data in which] for part, which in (('first', first), ('later', later))}
    html = fill_template('index.html').replace('/*page.css*/', fill_template('page.css')).replace('/*browser-check.js*/', fill_template('browser-check.js'))
    html = html.replace('/*page.js*/', fill_template('page.js', files=listed) + fill_template('inflate.js')).encode()
    whole, _ = name_by_hash('page', html, 'html')
    html = html.replace(b'/*name*/', whole.encode())  # the page's last line, by which sw.js recognises it
    others = {name: (here / name).read_bytes() for name in ('manifest.webmanifest', 'icon-192.png', 'icon-512.png')}
    # The order in which the files are written: index.html comes after all files that it needs, as somebody may open it meanwhile.
    return files | {whole: html} | others | {'index.html': html, 'sw.js': fill_template('sw.js', page=whole, names=[*files, *others]).encode()}


def write_folder(files, folder):
    folder.mkdir(exist_ok=True)
    for name, data in files.items():
        if not (folder / name).exists() or (folder / name).read_bytes() != data:
            (folder / 'new').write_bytes(data)
            (folder / 'new').replace(folder / name)  # at once, because phones may be loading the page
    for file in folder.iterdir():
        if file.name not in files:
            file.unlink()


def sound_ends(sound):
    """Returns the headers of an Ogg file's first and last page, which give the sound's length. The page downloads the rest later."""
    last = sound.rindex(b'OggS')
    return sound[:44] + sound[last:last + 27]


def main():
    signal.signal(signal.SIGINT, signal.SIG_DFL)  # Ctrl+C ends this without a stack trace
    build = pathlib.Path(sys.argv[1])
    cache, used = build / 'packed', set()  # compressed files by the hash of the original, and the hashes in use
    cache.mkdir(exist_ok=True)

    def compress(kind, data):
        digest = hashlib.sha256(data).hexdigest()[:24]
        used.add(digest)
        if not (cache / digest).exists():
            (cache / digest).write_bytes(gzip.compress(data, 9, mtime=0))
        return name_by_hash(kind, (cache / digest).read_bytes())

    assets = {f'/assets/{file.relative_to(root / "assets")}': file.read_bytes() for file in (root / 'assets').rglob('*') if file.is_file()}
    sounds = {path: assets[path] for path in assets if path.endswith('.ogg')}
    assets |= {path: sound_ends(sound) for path, sound in sounds.items()}
    fonts = pathlib.Path('/usr/share/fonts/truetype/roboto/unhinted')
    assets |= {f'/fonts/{file.relative_to(fonts)}': file.read_bytes() for file in fonts.rglob('*.ttf')
               if re.search('-(Regular|Medium|Bold|Black)$|Condensed-BoldItalic$', file.stem)}  # the styles that Text.cpp uses

    def pack_sounds(*folders):
        return name_by_hash('sounds', pack({path: sounds.pop(path) for path in list(sounds) if path.split('/')[3] in folders}))

    first = [compress('program', (build / 'cricket.wasm').read_bytes()), compress('glue', (build / 'cricket.js').read_bytes()),
             compress('assets', pack(assets))]
    # The page downloads these packs in order: first the sounds that the menu needs, last the commentary.
    later = [pack_sounds('effects', 'voices'), pack_sounds('music'), pack_sounds('crowd'), name_by_hash('sounds', pack(sounds))]
    write_folder(build_page(first, later), build / 'page')
    for file in cache.iterdir():
        if file.name not in used:
            file.unlink()


if __name__ == '__main__':
    main()
