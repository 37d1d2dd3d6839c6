#!/usr/bin/env python3
"""Serves the built page to phones, with HTTP and HTTPS on the same port."""
import argparse, collections, contextlib, fcntl, functools, gzip, hashlib, http.server, os, pathlib, re, resource, shlex, shutil, socket, ssl, subprocess, sys, threading, time, urllib.parse

import websocket_proxy

CONTENT_TYPES = {'.html': 'text/html; charset=utf-8', '.js': 'text/javascript; charset=utf-8', '.bin': 'application/octet-stream', '.png': 'image/png',
                 '.webmanifest': 'application/manifest+json', '.crt': 'application/x-x509-ca-cert', '.txt': 'text/plain; charset=utf-8'}
# Keeps the certificate of ./phone --https, and the address where phones played last.
DATA_FOLDER = pathlib.Path(os.environ.get('XDG_DATA_HOME') or pathlib.Path.home() / '.local/share') / 'cricket-page'
PAGE_FOLDER = pathlib.Path(__file__).resolve().parents[2] / 'build-phone/page'


# Requests for the same file share its contents and its ETag. Otherwise one client could fill this machine's memory by asking for a large file
# over many connections without reading it.
@functools.lru_cache(maxsize=20)
def read_file(file, changed_at):
    return file.read_bytes()


@functools.lru_cache(maxsize=20)
def etag_of(data):
    return f'"{hashlib.sha256(data).hexdigest()[:12]}"'


compress = functools.lru_cache(maxsize=20)(gzip.compress)


class RequestHandler(http.server.BaseHTTPRequestHandler):
    protocol_version = 'HTTP/1.1'
    timeout = 60  # in seconds, for idle connections

    def __init__(self, page_server, *others):
        self.page_server = page_server
        super().__init__(*others)

    def do_GET(self, with_body=True):
        name = self.path.split('?')[0].removeprefix('/') or 'index.html'
        if self.page_server.game and name.split('/')[0] == 'online':
            self.close_connection = True
            return self.page_server.play_online(self)
        data = self.page_server.find(name)
        if data is None:
            return self.send_error(404)
        content_type = CONTENT_TYPES.get(pathlib.PurePath(name).suffix, 'application/octet-stream')
        is_text = content_type.startswith(('text/', 'application/manifest'))
        etag, size = etag_of(data), len(data)
        byte_range = None if is_text else re.fullmatch(r'bytes=(\d{1,12})-(\d{0,12})', self.headers.get('Range', ''))  # resumes a download
        begin, end = (int(byte_range[1]), min(int(byte_range[2] or size), size - 1)) if byte_range else (0, -1)
        if begin <= end and self.headers.get('If-Range', etag) == etag:
            self.send_response(206)
            self.send_header('Content-Range', f'bytes {begin}-{end}/{size}')
            data = memoryview(data)[begin:end + 1]
        else:
            self.send_response(200)
        if not is_text:
            self.send_header('ETag', etag)
        self.send_header('Content-Type', content_type)
        if is_text and 'gzip' in self.headers.get('Accept-Encoding', ''):
            data = compress(data)
            self.send_header('Content-Encoding', 'gzip')
        self.send_header('Content-Length', str(len(data)))
        # A name with a hash always stands for the same contents.
        self.send_header('Cache-Control', 'public, max-age=31536000, immutable' if re.search(r'-[0-9a-f]{12}\.', name) else 'no-cache')
        self.end_headers()
        if with_body:
            self.wfile.write(data)

    def do_HEAD(self):
        self.do_GET(False)

    def log_message(self, *_):
        pass


def household_of(client):
    """Returns what all addresses of a household have in common: its up to 65,536 IPv6 networks begin with the same 6 bytes."""
    address = client[0]
    return socket.inet_pton(socket.AF_INET6, address)[:6] if ':' in address and not address.startswith('::ffff:') else address


class Server(http.server.ThreadingHTTPServer):
    daemon_threads = True
    request_queue_size = 100  # a phone opens several connections at once, and several phones may start at the same time
    # From one address, so that one client cannot block the others. A large club may share an address, and each browser opens six connections for
    # the page, and one to play. The game server on another machine allows 500 players from here.
    max_players = 250
    max_connections = 7 * max_players

    def __init__(self, folder, address, port, game=None, certificate=None, key=None, extra_files={}):
        self.folder, self.game, self.extra_files, self.tls_context = pathlib.Path(folder), game, extra_files, None
        self.certificate_files, self.loaded = (certificate, key), None
        if certificate:
            self.load_certificate()
        self.connections, self.players, self.lock = collections.Counter(), collections.Counter(), threading.Lock()  # both by address
        self.reported = set()  # households that have reached a limit; the log names each once
        files = resource.getrlimit(resource.RLIMIT_NOFILE)[1]
        resource.setrlimit(resource.RLIMIT_NOFILE, (files, files))
        self.address_family = socket.AF_INET6 if ':' in address else socket.AF_INET
        super().__init__((address, port), functools.partial(RequestHandler, self))

    def server_bind(self):
        if self.address_family == socket.AF_INET6:  # makes "::" accept IPv4, too, whatever net.ipv6.bindv6only says
            self.socket.setsockopt(socket.IPPROTO_IPV6, socket.IPV6_V6ONLY, 0)
        # Otherwise the kernel keeps megabytes for each client that reads nothing, and breaks others' connections once its memory for TCP is full. A
        # limit for all that it keeps (SO_SNDBUF) would make the page come slowly to phones far away, where much is under way at the same time.
        self.socket.setsockopt(socket.IPPROTO_TCP, socket.TCP_NOTSENT_LOWAT, 65536)
        super().server_bind()

    def load_certificate(self):
        """Loads the certificate if its files have changed. It is renewed every few weeks, while this server keeps running."""
        on_disk = [pathlib.Path(file).read_bytes() for file in self.certificate_files]
        if on_disk != self.loaded:
            tls_context = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
            tls_context.load_cert_chain(*self.certificate_files)
            self.tls_context, self.loaded = tls_context, on_disk

    def find(self, name):
        """Returns the contents of a file, or None. Compares whole names of files in the folder, so that no path leads out of it."""
        if name == 'server.txt':  # the game server's address, which also tells the page when the accounts are different ones
            host, port, _ = websocket_proxy.websocket_address(self.game or '')
            return f'online/{"here" if host in ("localhost", *addresses_at(time.monotonic() // 10)) else host}:{port}'.encode() if self.game else b''
        if name in self.extra_files:
            return self.extra_files[name]
        with self.lock:  # two requests at the same time would read the file twice
            return next((read_file(file, file.stat().st_mtime_ns) for file in self.folder.iterdir() if file.name == name and file.is_file()), None)

    def count(self, connections, client, change):
        household = household_of(client)
        with self.lock:
            connections[household] += change
            return connections[household]

    def report_limit(self, client, what):
        if household_of(client) not in self.reported:
            self.reported.add(household_of(client))
            print(f'{client[0].removeprefix("::ffff:")} has {what} at once, and no more are let in from there, so that others can play, too.', flush=True)

    def play_online(self, phone):
        try:
            if self.count(self.players, phone.client_address, 1) > self.max_players:
                self.report_limit(phone.client_address, f'{self.max_players} players')
                return phone.send_error(503)
            websocket_proxy.proxy(phone, self.game)
        finally:
            self.count(self.players, phone.client_address, -1)

    def process_request(self, connection, client):
        if self.count(self.connections, client, 1) > self.max_connections:
            self.count(self.connections, client, -1)
            self.report_limit(client, f'{self.max_connections} connections')
            return self.shutdown_request(connection)
        try:
            super().process_request(connection, client)
        except RuntimeError:  # no thread could be started
            self.count(self.connections, client, -1)
            raise

    def process_request_thread(self, connection, client):
        try:
            super().process_request_thread(connection, client)
        finally:
            self.count(self.connections, client, -1)

    def finish_request(self, connection, client):
        connection.settimeout(60)
        if self.tls_context and connection.recv(1, socket.MSG_PEEK) == b'\x16':  # the first byte of every TLS connection
            with contextlib.suppress(OSError):  # the new files may be incomplete, and the loaded certificate is still valid
                self.load_certificate()
            with self.tls_context.wrap_socket(connection, server_side=True) as connection:
                return super().finish_request(connection, client)
        super().finish_request(connection, client)

    def handle_error(self, request, client):
        if not isinstance(sys.exception() if hasattr(sys, 'exception') else sys.exc_info()[1], OSError):  # connections to phones often break
            super().handle_error(request, client)


def create_server(folder, address='127.0.0.1', port=0, game=None, **others):
    """game: the address of the game server for online play and accounts, which pages reach through this server"""
    return Server(folder, address, port, game, **others)


def local_addresses():
    """Returns this machine's addresses in the local network. The first one is that of the default route."""
    found = []
    with socket.socket(socket.AF_INET, socket.SOCK_DGRAM) as probe:
        try:
            probe.connect(('192.0.2.1', 9))  # only selects a route; UDP sends nothing here
            found.append(probe.getsockname()[0])
        except OSError:
            pass  # there is no default route
    others = subprocess.run(['hostname', '-I'], capture_output=True, text=True).stdout.split()
    found += [other for other in others if '.' in other and other not in found]
    return found or ['127.0.0.1']


@functools.lru_cache(maxsize=1)
def addresses_at(_):
    """Returns the same for ten seconds, because clients may ask at any rate, and each answer starts a program."""
    return local_addresses()


def create_certificate(place, names):
    """Creates a certificate for these addresses. Players can install the certificate authority behind it on their phones. That authority has
    signed only one certificate, "signer", and its key is deleted. The signer may only sign IP addresses and the name that this machine had
    that day, so that a thief of its key cannot impersonate other websites. Many phones ignore such limits in the authority itself. iPhones
    reject certificates that are valid for more than 825 days."""
    place.mkdir(parents=True, exist_ok=True, mode=0o700)
    lock = open(place / 'lock', 'w')  # held until this function returns, because another ./phone may start at the same time
    fcntl.flock(lock, fcntl.LOCK_EX)
    host = socket.gethostname()

    def openssl(*words):
        return subprocess.run(['openssl', *map(str, words)], check=True, capture_output=True)

    def paths(name):
        return place / f'{name}.crt', place / f'{name}.key'

    def is_usable(name):  # not after ten years, if this machine's clock was wrong when it was created, or if an earlier start was interrupted
        certificate, key = paths(name)
        try:
            ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER).load_cert_chain(certificate, key)
            return bool(openssl('verify', '-CAfile', authority, '-untrusted', certificate, certificate))
        except (OSError, subprocess.CalledProcessError):
            return False

    new_key = ['-newkey', 'ec', '-pkeyopt', 'ec_paramgen_curve:P-256', '-nodes']

    def create(name, subject, days, extensions, issuer):
        (certificate, key), (issuer_certificate, issuer_key) = paths(name), paths(issuer)
        request, extra = place / f'{name}.csr', place / f'{name}.cnf'
        extra.write_text('\n'.join(extensions) + '\n')
        openssl('req', *new_key, '-keyout', key, '-out', request, '-subj', f'/CN={subject}'[:64])
        openssl('x509', '-req', '-in', request, '-CA', issuer_certificate, '-CAkey', issuer_key, '-CAcreateserial', '-days', days, '-extfile', extra,
                '-out', certificate)

    authority, authority_key = paths('cricket')
    if not is_usable('signer'):
        if not is_usable('cricket'):  # otherwise it is that of an earlier version, and phones know it already
            openssl('req', '-x509', *new_key, '-keyout', authority_key, '-out', authority, '-days', 3650, '-subj', f'/CN=Cricket on {host}'[:64],
                    '-addext', 'keyUsage=critical,keyCertSign')
        create('signer', f'Cricket pages on {host}', 3650, [
            'basicConstraints=critical,CA:TRUE,pathlen:0', 'keyUsage=critical,keyCertSign',
            f'nameConstraints=critical,permitted;IP:0.0.0.0/0.0.0.0,permitted;DNS:{host},permitted;DNS:localhost'], 'cricket')
    authority_key.unlink(missing_ok=True)
    leaf, signer = paths('page')[0], paths('signer')[0]
    for host_names in [f'DNS:{host}'], []:  # if this machine has a new name, phones would reject a certificate with it at all addresses
        create('page', 'Cricket page', 800, [
            'basicConstraints=CA:FALSE', 'extendedKeyUsage=serverAuth',
            'subjectAltName=' + ','.join([*(f'IP:{name}' for name in [*names, '127.0.0.1']), 'DNS:localhost', *host_names])], 'signer')
        leaf.write_bytes(leaf.read_bytes() + signer.read_bytes())  # phones only know the authority
        if is_usable('page'):
            break
    return *paths('page'), authority.read_bytes()


def address_change_notice(address, words):
    """Returns a notice if the page had another address the last time, because browsers store saves by address.
    words: the arguments of ./phone"""
    note = DATA_FOLDER / 'address'
    try:
        known = note.read_text().splitlines() if note.exists() else []
        DATA_FOLDER.mkdir(parents=True, exist_ok=True, mode=0o700)
        note.write_text(f'{address}\n{shlex.join(["./phone", *words])}\n')
    except OSError:
        return ''  # the folder is not writable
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
        websocket_proxy.websocket_address(options.server or '')
    except ValueError:
        parser.error('--server wants an address such as play.example.org, or 192.168.1.5:4333 with a port')

    addresses, extra_files = local_addresses(), {}
    if options.https and not options.certificate:
        old_umask = os.umask(0o077)
        options.certificate, options.key, extra_files['cricket.crt'] = create_certificate(DATA_FOLDER, addresses)
        os.umask(old_umask)  # other users, such as a web server's, must be able to read the built page
    try:
        everywhere = '::' if socket.has_dualstack_ipv6() else '0.0.0.0'
        server = create_server(PAGE_FOLDER, everywhere, options.port, options.server, certificate=options.certificate, key=options.key, extra_files=extra_files)
    except OSError as problem:
        if problem.filename or isinstance(problem, ssl.SSLError):
            sys.exit(f'Certificate and key cannot be used: {problem}')
        sys.exit(f'Port {options.port} cannot be used: {problem.strerror}. Perhaps ./phone is running already; ./phone --port {options.port + 1} takes another one, '
                 'where phones begin anew.')
    if status := subprocess.run([PAGE_FOLDER.parents[1] / 'tools/page/build']).returncode:  # after all checks, because it may take half an hour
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
            websocket_proxy.connect(options.server).close()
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
