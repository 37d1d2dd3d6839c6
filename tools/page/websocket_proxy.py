"""Proxies WebSockets between pages and the game server, so that both have the same address. An encrypted page may not open unencrypted
connections, and this way a phone asks only once about a self-signed certificate."""
import contextlib, select, socket, ssl, time, urllib.parse


def websocket_address(server):
    """Returns host, port and encryption for phones at "play.example.org" or "tls://...:4333". Their port is the one after the desktop
    game's."""
    scheme, _, address = server.rpartition('://')
    place = urllib.parse.urlsplit('//' + address)
    return place.hostname or '', (place.port or 4333) + 1, scheme == 'tls'


def connect(server):
    host, port, is_encrypted = websocket_address(server)
    connection = socket.create_connection((host, port), timeout=10)
    connection.setsockopt(socket.IPPROTO_TCP, socket.TCP_NODELAY, 1)  # otherwise small messages wait for the last acknowledgement
    return ssl.create_default_context().wrap_socket(connection, server_hostname=host) if is_encrypted else connection


def proxy(browser, server):
    """Returns when one side closes the connection. browser: the http.server handler of the WebSocket request"""
    key = browser.headers.get('Sec-WebSocket-Key', '')
    try:
        server_side = connect(server)
    except OSError:
        return browser.send_error(502)
    browser_side = browser.connection
    browser_side.setsockopt(socket.IPPROTO_TCP, socket.TCP_NODELAY, 1)
    browser_side.setsockopt(socket.IPPROTO_TCP, socket.TCP_USER_TIMEOUT, 10_000)  # in ms; a phone that reads nothing, or has no network, would keep its place
    opposite = {browser_side: server_side, server_side: browser_side}
    poller, sockets = select.poll(), {end.fileno(): end for end in opposite}  # select() allows no file descriptors above 1,023
    for number in sockets:
        poller.register(number, select.POLLIN)
    began = time.monotonic()
    try:
        with server_side:
            server_side.sendall(f'GET / HTTP/1.1\r\nSec-WebSocket-Key: {key}\r\n\r\n'.encode())
            while True:
                buffered = [end for end in opposite if isinstance(end, ssl.SSLSocket) and end.pending()]
                for end in buffered or [sockets[number] for number, _ in poller.poll()]:
                    if not (data := end.recv(65536)):
                        return
                    opposite[end].sendall(data)
    except OSError:
        pass  # the connection has broken
    finally:
        with contextlib.suppress(OSError):
            browser_side.shutdown(socket.SHUT_RDWR)
        # The game server counts each connection for at least five seconds, so this one keeps its place here for so long. Otherwise one client
        # could take the places of all others, by connecting again and again.
        time.sleep(max(0, began + 5 - time.monotonic()))
