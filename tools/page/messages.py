"""Carries the messages of online play between a page and the game's server, over the page's own address: a page that came
encrypted may open nothing else, and a self-made certificate is asked for only once."""
import select, socket, ssl


def websocket_address(server):
    """Where "play.example.org" or "tls://...:4333" lets phones in: one port beyond the one for windows."""
    scheme, _, address = server.rpartition('://')
    host, _, port = address.partition(':')
    return host, int(port or 4333) + 1, scheme == 'tls'


def connect(server):
    host, port, is_encrypted = websocket_address(server)
    connection = socket.create_connection((host, port), timeout=10)
    connection.setsockopt(socket.IPPROTO_TCP, socket.TCP_NODELAY, 1)  # else each message waits until the one before has arrived
    return ssl.create_default_context().wrap_socket(connection, server_hostname=host) if is_encrypted else connection


def proxy(browser, server):
    """browser: the request that asks for a WebSocket, as http.server gives it. Returns when either end has gone."""
    key = browser.headers.get('Sec-WebSocket-Key', '')
    try:
        server_side = connect(server)
    except OSError:
        return browser.send_error(502)
    browser_side = browser.connection
    browser_side.settimeout(10)
    browser_side.setsockopt(socket.IPPROTO_TCP, socket.TCP_NODELAY, 1)
    opposite = {browser_side: server_side, server_side: browser_side}
    poller, sockets = select.poll(), {end.fileno(): end for end in opposite}  # select() knows no file beyond the 1,024th
    for number in sockets:
        poller.register(number, select.POLLIN)
    with server_side:
        server_side.sendall(f'GET / HTTP/1.1\r\nSec-WebSocket-Key: {key}\r\n\r\n'.encode())
        try:
            while True:
                buffered = [end for end in opposite if isinstance(end, ssl.SSLSocket) and end.pending()]
                for end in buffered or [sockets[number] for number, _ in poller.poll()]:
                    if not (data := end.recv(65536)):
                        return
                    opposite[end].sendall(data)
        except OSError:
            pass  # a phone has gone out of reach
