#!/usr/bin/env python3
"""Serves the folder with the page.   usage: serve.py [--port N] [--address A] [FOLDER]"""
import argparse, functools, http.server, pathlib

KINDS = {'.html': 'text/html; charset=utf-8', '.js': 'text/javascript; charset=utf-8', '.bin': 'application/octet-stream',
         '.png': 'image/png', '.webmanifest': 'application/manifest+json'}


class Page(http.server.BaseHTTPRequestHandler):
    protocol_version = 'HTTP/1.1'

    def __init__(self, files, *others):
        self.files = files
        super().__init__(*others)

    def do_GET(self, with_body=True):
        # Only what lies in the folder itself is ever asked for, so nothing else has a name here.
        name = self.path.split('?')[0].removeprefix('/') or 'index.html'
        file = next((file for file in self.files.iterdir() if file.name == name), None)
        if not file:
            return self.send_error(404)
        data = file.read_bytes()
        self.send_response(200)
        self.send_header('Content-Type', KINDS.get(file.suffix, 'application/octet-stream'))
        self.send_header('Content-Length', str(len(data)))
        # The name of a file tells what is in it, but for the page itself.
        self.send_header('Cache-Control', 'public, max-age=31536000, immutable' if '-' in name else 'no-cache')
        self.end_headers()
        if with_body:
            self.wfile.write(data)

    def do_HEAD(self):
        self.do_GET(False)

    def log_message(self, *_):
        pass


def listen(folder, address='127.0.0.1', port=0):
    server = http.server.ThreadingHTTPServer((address, port), functools.partial(Page, pathlib.Path(folder)))
    server.daemon_threads = True
    return server


if __name__ == '__main__':
    options = argparse.ArgumentParser(description=__doc__)
    options.add_argument('folder', nargs='?', default=pathlib.Path(__file__).resolve().parents[2] / 'build-phone/page')
    options.add_argument('--port', type=int, default=8123)
    options.add_argument('--address', default='0.0.0.0')
    asked = options.parse_args()
    server = listen(asked.folder, asked.address, asked.port)
    print(f'http://localhost:{server.server_port}/', flush=True)
    try:
        server.serve_forever()
    except KeyboardInterrupt:
        pass
