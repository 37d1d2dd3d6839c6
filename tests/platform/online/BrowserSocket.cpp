#include "platform/online/BrowserSocket.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {
class SimulatedBrowserSocket : public Online::WebSocket {
public:
    SimulatedBrowserSocket(const std::string& address, std::function<void(std::string_view)> received)
        : Received(std::move(received)) {
        const size_t start = address.find("//") + 2, colon = address.rfind(':');
        sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(std::stoi(address.substr(colon + 1))))};
        inet_pton(AF_INET, address.substr(start, colon - start).c_str(), &place.sin_addr);
        SocketHandle = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
        const int yes = 1;
        setsockopt(SocketHandle, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
        IsClosed = connect(SocketHandle, reinterpret_cast<const sockaddr*>(&place), sizeof place) && errno != EINPROGRESS;
        UnsentBytes =
            "GET / HTTP/1.1\r\nHost: " + address.substr(start) +
            "\r\nOrigin: http://10.0.0.1:8000\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\n"
            "Sec-WebSocket-Extensions: permessage-deflate\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n";
    }
    ~SimulatedBrowserSocket() override { close(SocketHandle); }
    State CurrentState() override {
        Push();
        std::array<char, 65536> bytes;
        for (ssize_t size; !IsClosed && (size = read(SocketHandle, bytes.data(), bytes.size())) != -1;) {
            IsClosed = size == 0;
            ReceivedBytes.append(bytes.data(), static_cast<size_t>(size));
        }
        if (errno != EAGAIN && errno != ENOTCONN) IsClosed = true;
        if (const size_t end = ReceivedBytes.find("\r\n\r\n"); !IsOpen && end != std::string::npos) {
            IsClosed |= !ReceivedBytes.starts_with("HTTP/1.1 101 ");
            IsOpen = true;
            ReceivedBytes.erase(0, end + 4);
        }
        while (IsOpen && HandleNextWebSocketFrame()) {}
        return IsClosed ? State::Closed : IsOpen ? State::Open : State::Opening;
    }
    void Send(std::string_view bytes) override {
        const size_t size = bytes.size();
        std::string head = "\x82"; // a binary frame; the masking key is zero, so the content stays as it is
        head += static_cast<char>(0x80 | (size < 126 ? size : size < 65536 ? 126 : 127));
        for (int shift = size < 126 ? 0 : size < 65536 ? 16 : 64; shift > 0;)
            head += static_cast<char>(size >> (shift -= 8) & 255);
        UnsentBytes.append(head).append(4, '\0').append(bytes);
        Push();
    }

private:
    std::function<void(std::string_view)> Received;
    int SocketHandle;
    bool IsOpen = false, IsClosed = false;
    std::string UnsentBytes, ReceivedBytes;

    void Push() {
        const ssize_t sent = UnsentBytes.empty() ? 0 : send(SocketHandle, UnsentBytes.data(), UnsentBytes.size(), MSG_NOSIGNAL);
        if (sent > 0) UnsentBytes.erase(0, static_cast<size_t>(sent));
    }
    bool HandleNextWebSocketFrame() {
        const auto byte = [&](size_t at) { return static_cast<unsigned char>(ReceivedBytes[at]); };
        if (ReceivedBytes.size() < 2) return false;
        size_t size = byte(1), head = 2;
        if (const size_t more = size == 126 ? 2 : size == 127 ? 8 : 0) {
            if (ReceivedBytes.size() < (head += more)) return false;
            size = 0;
            for (size_t i = 2; i < head; ++i) size = size << 8 | byte(i);
        }
        if (ReceivedBytes.size() < head + size) return false;
        if (const int kind = byte(0) & 15; kind == 8)
            IsClosed = true;
        else if (kind < 8)
            Received(std::string_view(ReceivedBytes).substr(head, size));
        ReceivedBytes.erase(0, head + size);
        return true;
    }
};
} // namespace

std::unique_ptr<Online::WebSocket> OpenSimulatedBrowserSocket(const std::string& address,
                                                              std::function<void(std::string_view)> received) {
    return std::make_unique<SimulatedBrowserSocket>(address, std::move(received));
}
std::unique_ptr<Online::Transport> MakeSimulatedBrowserTransport(const std::string& address, Online::Credentials who,
                                                                 std::shared_ptr<Online::ReceivedPacketQueue> mailbox) {
    return std::make_unique<Online::WebSocketTransport>(Online::WebSocketUrl(address, false), std::move(who), std::move(mailbox),
                                                        &OpenSimulatedBrowserSocket);
}
