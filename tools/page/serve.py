#!/usr/bin/env python3
"""Serves the folder with the page, encrypted or not on the same port."""
import argparse, collections, contextlib, functools, gzip, hashlib, http.server, os, pathlib, re, resource, shlex, shutil, socket, ssl, subprocess, sys, threading, urllib.parse

import messages

CONTENT_TYPES = {'.html': 'text/html; charset=utf-8', '.js': 'text/javascript; charset=utf-8', '.bin': 'application/octet-stream', '.png': 'image/png',
                 '.webmanifest': 'application/manifest+json', '.crt': 'application/x-x509-ca-cert', '.txt': 'text/plain; charset=utf-8'}
DATA_FOLDER = pathlib.Path(os.environ.get('XDG_DATA_HOME') or pathlib.Path.home() / '.local/share') / 'cricket-page'  # what ./phone itself keeps
PAGE_FOLDER = pathlib.Path(__file__).resolve().parents[2] / 'build-phone/page'


class RequestHandler(http.server.BaseHTTPRequestHandler):
    protocol_version = 'HTTP/1.1'
    timeout = 60  # seconds that a phone may keep a line without asking for anything

    def __init__(self, page_server, *others):
        self.page_server = page_server
        super().__init__(*others)

    def do_GET(self, with_body=True):
        name = self.path.split('?')[0].removeprefix('/') or 'index.html'
        if self.page_server.game and name.split('/')[0] == 'online':
            self.close_connection = True
            return messages.proxy(self, self.page_server.game)
        data = self.page_server.find(name)
        if data is None:
            return self.send_error(404)
        content_type = CONTENT_TYPES.get(pathlib.PurePath(name).suffix, 'application/octet-stream')
        is_text = content_type.startswith(('text/', 'application/manifest'))
        etag, size = f'"{hashlib.sha256(data).hexdigest()[:12]}"', len(data)
        byte_range = None if is_text else re.fullmatch(r'bytes=(\d{1,12})-(\d{0,12})', self.headers.get('Range', ''))  # a phone whose line has broken
        begin, end = (int(byte_range[1]), min(int(byte_range[2] or size), size - 1)) if byte_range else (0, -1)
        if begin <= end and self.headers.get('If-Range', etag) == etag:
            self.send_response(206)
            self.send_header('Content-Range', f'bytes {begin}-{end}/{size}')
            data = data[begin:end + 1]
        else:
            self.send_response(200)
        if not is_text:
            self.send_header('ETag', etag)
        self.send_header('Content-Type', content_type)
        if is_text and 'gzip' in self.headers.get('Accept-Encoding', ''):
            data = gzip.compress(data)
            self.send_header('Content-Encoding', 'gzip')
        self.send_header('Content-Length', str(len(data)))
        # Most names tell what is in the file, so it never changes.
        self.send_header('Cache-Control', 'public, max-age=31536000, immutable' if re.search(r'-[0-9a-f]{12}\.', name) else 'no-cache')
        self.end_headers()
        if with_body:
            self.wfile.write(data)

    def do_HEAD(self):
        self.do_GET(False)

    def log_message(self, *_):
        pass


class Server(http.server.ThreadingHTTPServer):
    daemon_threads = True
    request_queue_size = 100  # a phone opens several lines at once, and all phones of an evening may come together
    max_connections = 300  # from one address: whoever opens more keeps nobody else out

    def __init__(self, folder, address, port, game=None, certificate=None, key=None, extra_files={}):
        self.folder, self.game, self.extra_files, self.tls_context = pathlib.Path(folder), game, extra_files, None
        self.certificate_files, self.loaded = (certificate, key), None
        if certificate:
            self.load_certificate()
        self.connections, self.lock = collections.Counter(), threading.Lock()  # by address
        files = resource.getrlimit(resource.RLIMIT_NOFILE)[1]
        resource.setrlimit(resource.RLIMIT_NOFILE, (files, files))
        self.address_family = socket.AF_INET6 if ':' in address else socket.AF_INET
        super().__init__((address, port), functools.partial(RequestHandler, self))

    def server_bind(self):
        if self.address_family == socket.AF_INET6:  # "::" also takes IPv4, even where net.ipv6.bindv6only says otherwise
            self.socket.setsockopt(socket.IPPROTO_IPV6, socket.IPV6_V6ONLY, 0)
        super().server_bind()

    def load_certificate(self):
        """A certificate ends after some weeks, and this runs on: whoever comes is shown the one that is there by then."""
        on_disk = [pathlib.Path(file).read_bytes() for file in self.certificate_files]
        if on_disk != self.loaded:
            tls_context = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
            tls_context.load_cert_chain(*self.certificate_files)
            self.tls_context, self.loaded = tls_context, on_disk

    def find(self, name):
        """What is served under a name. Only the folder's own files have one, so no path leads out of it."""
        if name == 'server.txt':  # tells the page where the game's server is, and which, as another one has other accounts
            host, port, _ = messages.websocket_address(self.game or '')
            return f'online/{"here" if host in ("localhost", *local_addresses()) else host}:{port}'.encode() if self.game else b''
        if name in self.extra_files:
            return self.extra_files[name]
        return next((file.read_bytes() for file in self.folder.iterdir() if file.name == name and file.is_file()), None)

    def count_connections(self, client, change):
        with self.lock:
            self.connections[client[0]] += change
            return self.connections[client[0]]

    def process_request(self, connection, client):
        if self.count_connections(client, 1) > self.max_connections:
            self.count_connections(client, -1)
            return self.shutdown_request(connection)
        try:
            super().process_request(connection, client)
        except RuntimeError:  # no thread for it
            self.count_connections(client, -1)
            raise

    def process_request_thread(self, connection, client):
        try:
            super().process_request_thread(connection, client)
        finally:
            self.count_connections(client, -1)

    def finish_request(self, connection, client):
        connection.settimeout(60)
        if self.tls_context and connection.recv(1, socket.MSG_PEEK) == b'\x16':  # with which every encrypted line begins
            with contextlib.suppress(OSError):  # they may be half written, and the last ones still hold
                self.load_certificate()
            with self.tls_context.wrap_socket(connection, server_side=True) as connection:
                return super().finish_request(connection, client)
        super().finish_request(connection, client)

    def handle_error(self, request, client):
        if not isinstance(sys.exception() if hasattr(sys, 'exception') else sys.exc_info()[1], OSError):  # a phone has gone
            super().handle_error(request, client)


def create_server(folder, address='127.0.0.1', port=0, game=None, **others):
    """game: the address of a server for online play and accounts, which pages reach through this one"""
    return Server(folder, address, port, game, **others)


def local_addresses():
    """This machine's in the local network, first the one that the way out begins with."""
    found = []
    with socket.socket(socket.AF_INET, socket.SOCK_DGRAM) as probe:
        try:
            probe.connect(('192.0.2.1', 9))  # sends nothing
            found.append(probe.getsockname()[0])
        except OSError:
            pass  # no way out
    others = subprocess.run(['hostname', '-I'], capture_output=True, text=True).stdout.split()
    found += [other for other in others if '.' in other and other not in found]
    return found or ['127.0.0.1']


def create_certificate(place, names):
    """A certificate for these addresses, signed by an authority of this machine's own, which a phone may be told to trust. That
    authority can sign numbers and this machine's name: nobody who steals its key can pass himself off as a bank. No iPhone
    takes a certificate for more than 825 days."""
    place.mkdir(parents=True, exist_ok=True, mode=0o700)
    authority, key, host = place / 'cricket.crt', place / 'cricket.key', socket.gethostname()

    def openssl(*words, **others):
        subprocess.run(['openssl', *map(str, words)], check=True, capture_output=True, **others)

    new_key = ['-newkey', 'ec', '-pkeyopt', 'ec_paramgen_curve:P-256', '-nodes']
    if not authority.exists() or not key.exists():
        openssl('req', '-x509', *new_key, '-keyout', key, '-out', authority, '-days', 3650, '-subj', f'/CN=Cricket on {host}'[:64],
                '-addext', 'keyUsage=critical,keyCertSign', '-addext', f'nameConstraints=critical,permitted;IP:0.0.0.0/0.0.0.0,permitted;DNS:{host},permitted;DNS:localhost')
    leaf, leaf_key, request, extra = (place / name for name in ('page.crt', 'page.key', 'page.csr', 'page.cnf'))
    extra.write_text('basicConstraints=CA:FALSE\nextendedKeyUsage=serverAuth\nsubjectAltName=' +
                     ','.join([*(f'IP:{name}' for name in [*names, '127.0.0.1']), f'DNS:{host}', 'DNS:localhost']) + '\n')
    openssl('req', *new_key, '-keyout', leaf_key, '-out', request, '-subj', f'/CN={host}'[:64])
    openssl('x509', '-req', '-in', request, '-CA', authority, '-CAkey', key, '-CAcreateserial', '-days', 800, '-extfile', extra, '-out', leaf)
    return leaf, leaf_key, authority.read_bytes()


def address_change_notice(address, words):
    """What to say if phones found the page elsewhere the last time: they keep what they win for the address where they play.
    words: with which ./phone began"""
    note = DATA_FOLDER / 'address'
    try:
        known = note.read_text().splitlines() if note.exists() else []
        DATA_FOLDER.mkdir(parents=True, exist_ok=True, mode=0o700)
        note.write_text(f'{address}\n{shlex.join(["./phone", *words])}\n')
    except OSError:
        return ''  # nothing can be kept here
    last, before = known if len(known) == 2 else (address, '')
    if last == address:
        return ''
    is_same_machine = urllib.parse.urlsplit(last).hostname == urllib.parse.urlsplit(address).hostname
    return (f'The last time phones played at {last}. What they won there is kept for that address, and here they begin anew.\n' +
            (f'This leads there again: {before}\n' if is_same_machine else
             'This machine has another address now. Most routers can be told to give it the old one again, and always the same.\n'))


def main():
    parser = argparse.ArgumentParser(prog='./phone', description='Builds the game as a page, and serves it to phones in the same network.')
    parser.add_argument('--port', type=int, default=8123)
    parser.add_argument('--server', nargs='?', const='localhost', metavar='ADDRESS', help='play online where ./serve runs; without an address: here')
    parser.add_argument('--https', action='store_true', help='with a certificate of our own, about which phones will ask')
    parser.add_argument('--certificate', metavar='FILE', help='one that phones know already, for HTTPS')
    parser.add_argument('--key', metavar='FILE', help='which belongs to it')
    parser.add_argument('--name', help='under which phones find this machine, if it is not its address')
    options = parser.parse_args()
    if bool(options.certificate) != bool(options.key):
        parser.error('--certificate and --key belong together')
    try:
        messages.websocket_address(options.server or '')
    except ValueError:
        parser.error('--server wants an address such as play.example.org, or 192.168.1.5:4333 with a port')

    addresses, extra_files = local_addresses(), {}
    if options.https and not options.certificate:
        old_umask = os.umask(0o077)
        options.certificate, options.key, extra_files['cricket.crt'] = create_certificate(DATA_FOLDER, addresses)
        os.umask(old_umask)  # a web server may have to read the page
    try:
        everywhere = '::' if socket.has_dualstack_ipv6() else '0.0.0.0'
        server = create_server(PAGE_FOLDER, everywhere, options.port, options.server, certificate=options.certificate, key=options.key, extra_files=extra_files)
    except OSError as problem:
        if problem.filename or isinstance(problem, ssl.SSLError):
            sys.exit(f'Certificate and key cannot be used: {problem}')
        sys.exit(f'Port {options.port} cannot be used: {problem.strerror}. Perhaps ./phone is running already; ./phone --port {options.port + 1} takes another one, '
                 'where phones begin anew.')
    if status := subprocess.run([PAGE_FOLDER.parents[1] / 'tools/page/build']).returncode:  # only now: it may take half an hour
        sys.exit(status)

    scheme = 'https' if options.certificate else 'http'
    best, *others = [f'{scheme}://{address}:{options.port}/' for address in ([options.name] if options.name else []) + addresses]
    if shutil.which('qrencode'):
        subprocess.run(['qrencode', '-t', 'ANSIUTF8', '-m', '2', best])
    print(f'\nOpen this on a phone in the same network, or show the code to its camera:\n\n    {best}\n')
    if others:
        print('If it does not come: ' + '  '.join(others) + '\n')
    if notice := address_change_notice(best, sys.argv[1:]):
        print(notice)
    if extra_files:
        print(f'The phone will say that it does not know who has signed this page. Go on all the same ("Advanced", "Details"), and the screen\n'
              'stays awake. To begin without a network too, the phone must trust this machine: open\n'
              f'    {best.replace("https", "http")}cricket.crt\n'
              'there. Android: keep the file, then install it under Settings, Security, "CA certificate". iPhone: allow the profile, install it\n'
              'under Settings, General, and switch it on under General, About, "Certificate Trust Settings". It vouches for this machine only.\n')
    elif not options.certificate:
        print('All of the game can be played so. Over HTTPS phones allow more: beginning without a network, a screen that stays awake, and saves that\n'
              'they never tidy away. ./phone --https makes a certificate for that; --certificate FILE --key FILE takes yours.\n'
              'What phones win is kept for the address where they play, so over HTTPS they begin anew.\n')
    if options.server:
        try:
            messages.connect(options.server).close()
        except OSError as problem:
            print(f'No game server answers at {options.server} yet ({problem.strerror or problem}). Run ./serve {"here" if options.server == "localhost" else "there"}, '
                  'in a terminal of its own:\nthen phones can play online at once, without a new start of this one.\n')
    print('Ctrl+C ends it.', flush=True)
    server.serve_forever()


if __name__ == '__main__':
    try:
        main()
    except KeyboardInterrupt:
        sys.exit(130)
