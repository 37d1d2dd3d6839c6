// Connects the game in a web page to the message servers, with the browser's own WebSocket, because the NATS library cannot run
// there.
#include "platform/online/Transport.h"

#include <emscripten.h>

#include "platform/online/WebSocketTransport.h"

namespace Online {
namespace {
struct PageSocket : WebSocket {
    PageSocket(const std::string& url, std::function<void(std::string_view)> onMessage);
    ~PageSocket() override;
    State CurrentState() override;
    void Send(std::string_view bytes) override;
    const std::function<void(std::string_view)> OnMessage;
    std::string Message; // buffer for the message that is being received
};
} // namespace
} // namespace Online

extern "C" EMSCRIPTEN_KEEPALIVE char* AllocateMessage(Online::PageSocket* socket, size_t size) {
    socket->Message.resize(size);
    return socket->Message.data();
}
extern "C" EMSCRIPTEN_KEEPALIVE void DeliverMessage(Online::PageSocket* socket) { socket->OnMessage(socket->Message); }

// `state` is a value of `WebSocket::State`. Messages are handled at once, because a page in the background draws no frames.
// clang-format off
EM_JS(void, OpenPageSocket, (void* self, const char* url), {
    const maxMessageSize = 4 << 20;
    const sockets = Module.webSockets = Module.webSockets || {};
    const socket = sockets[self] = {state: 0};
    try {
        const webSocket = socket.webSocket = new WebSocket(UTF8ToString(url));
        webSocket.binaryType = "arraybuffer";
        webSocket.onopen = () => { socket.state = 1; };
        webSocket.onclose = webSocket.onerror = () => { socket.state = 2; };
        webSocket.onmessage = event => {
            if (sockets[self] !== socket) return;
            if (!(event.data instanceof ArrayBuffer) || event.data.byteLength > maxMessageSize) return webSocket.close();
            const buffer = _AllocateMessage(self, event.data.byteLength);
            HEAPU8.set(new Uint8Array(event.data), buffer);
            _DeliverMessage(self);
        };
    } catch (error) { // the browser throws if an encrypted page opens an unencrypted connection
        socket.state = 2;
    }
})
EM_JS(int, PageSocketState, (void* self), { return Module.webSockets[self].state; })
EM_JS(void, SendToPageSocket, (void* self, const char* bytes, size_t size), {
    const maxUnsentBytes = 8 << 20; // on a slow connection, further messages are dropped and resent later
    const {state, webSocket} = Module.webSockets[self];
    if (state === 1 && webSocket.bufferedAmount < maxUnsentBytes) webSocket.send(HEAPU8.slice(bytes, bytes + size));
})
EM_JS(void, ClosePageSocket, (void* self), {
    const {webSocket} = Module.webSockets[self];
    delete Module.webSockets[self];
    if (webSocket) webSocket.close();
})
EM_JS(bool, IsPageEncrypted, (), { return location.protocol === "https:"; })
// clang-format on

namespace Online {
PageSocket::PageSocket(const std::string& url, std::function<void(std::string_view)> onMessage)
    : OnMessage(std::move(onMessage)) {
    OpenPageSocket(this, url.c_str());
}
PageSocket::~PageSocket() { ClosePageSocket(this); }
WebSocket::State PageSocket::CurrentState() { return static_cast<State>(PageSocketState(this)); }
void PageSocket::Send(std::string_view bytes) { SendToPageSocket(this, bytes.data(), bytes.size()); }

std::unique_ptr<Transport> MakeTransport(const std::string& address, Credentials who,
                                         std::shared_ptr<ReceivedPacketQueue> mailbox) {
    return std::make_unique<WebSocketTransport>(
        WebSocketUrl(address, IsPageEncrypted()), std::move(who), std::move(mailbox),
        [](const std::string& url, std::function<void(std::string_view)> onMessage) -> std::unique_ptr<WebSocket> {
            return std::make_unique<PageSocket>(url, std::move(onMessage));
        });
}
} // namespace Online
