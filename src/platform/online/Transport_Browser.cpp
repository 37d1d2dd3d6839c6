// Connects the game in a web page to the message servers, with the browser's own WebSocket, because the NATS library cannot run
// there.
#include "platform/online/Transport.h"

#include <emscripten.h>

#include "platform/online/WebSocketTransport.h"

namespace Online {
namespace {
struct PageSocket : WebSocket {
    PageSocket(const std::string& address, std::function<void(std::string_view)> received);
    ~PageSocket() override;
    State CurrentState() override;
    void Send(std::string_view bytes) override;
    const std::function<void(std::string_view)> Received;
    std::string Message;
};
} // namespace
} // namespace Online

extern "C" EMSCRIPTEN_KEEPALIVE char* RoomForMessage(Online::PageSocket* socket, size_t size) {
    socket->Message.resize(size);
    return socket->Message.data();
}
extern "C" EMSCRIPTEN_KEEPALIVE void HearMessage(Online::PageSocket* socket) { socket->Received(socket->Message); }

// The states are those of `WebSocket::State`. Messages are handled as they arrive, because a page in the background draws no
// frames.
// clang-format off
EM_JS(void, OpenPageSocket, (void* self, const char* address), {
    const longest = 4 << 20;
    const sockets = Module.webSockets = Module.webSockets || {};
    const socket = sockets[self] = { state: 0 };
    try {
        const wire = socket.wire = new WebSocket(UTF8ToString(address));
        wire.binaryType = "arraybuffer";
        wire.onopen = () => { socket.state = 1; };
        wire.onclose = wire.onerror = () => { socket.state = 2; };
        wire.onmessage = event => {
            if (sockets[self] !== socket) return;
            if (!(event.data instanceof ArrayBuffer) || event.data.byteLength > longest) return wire.close();
            const room = _RoomForMessage(self, event.data.byteLength);
            HEAPU8.set(new Uint8Array(event.data), room);
            _HearMessage(self);
        };
    } catch (error) { // an encrypted page may only open encrypted connections
        socket.state = 2;
    }
})
EM_JS(int, LookAtPageSocket, (void* self), { return Module.webSockets[self].state; })
EM_JS(void, SendToPageSocket, (void* self, const char* bytes, size_t size), {
    const mostWaiting = 8 << 20; // for a connection that is too slow; dropped messages are resent later
    const { state, wire } = Module.webSockets[self];
    if (state === 1 && wire.bufferedAmount < mostWaiting) wire.send(HEAPU8.slice(bytes, bytes + size));
})
EM_JS(void, ClosePageSocket, (void* self), {
    const { wire } = Module.webSockets[self];
    delete Module.webSockets[self];
    if (wire) wire.close();
})
EM_JS(bool, IsPageEncrypted, (), { return location.protocol === "https:"; })
// clang-format on

namespace Online {
PageSocket::PageSocket(const std::string& address, std::function<void(std::string_view)> received)
    : Received(std::move(received)) {
    OpenPageSocket(this, address.c_str());
}
PageSocket::~PageSocket() { ClosePageSocket(this); }
WebSocket::State PageSocket::CurrentState() { return static_cast<State>(LookAtPageSocket(this)); }
void PageSocket::Send(std::string_view bytes) { SendToPageSocket(this, bytes.data(), bytes.size()); }

std::unique_ptr<Transport> MakeTransport(const std::string& address, Credentials who, std::shared_ptr<Mailbox> mailbox) {
    return std::make_unique<WebSocketTransport>(
        WebAddress(address, IsPageEncrypted()), std::move(who), std::move(mailbox),
        [](const std::string& place, std::function<void(std::string_view)> received) -> std::unique_ptr<WebSocket> {
            return std::make_unique<PageSocket>(place, std::move(received));
        });
}
} // namespace Online
