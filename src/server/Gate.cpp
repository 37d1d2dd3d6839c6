#include "server/Gate.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <netinet/tcp.h>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <sys/epoll.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <fstream>
#include <sstream>
#include <unordered_map>

namespace {
constexpr size_t MaxUpgradeRequestSize = 8 << 10, MaxBufferSize = 64 << 10, MaxBytesForwardedPerPoll = 1 << 20;
// In bytes: twice the size of the largest message that the message server accepts.
constexpr uint64_t MaxWebSocketFrameSize = 2 << 20;
// From one address, unless the environment variable CONNECTIONS says another number. Without a limit one person could take all
// places. A club, or the phones of a mobile network, may share an address.
constexpr long MaxConnectionsPerAddress = 500;
// A closed connection still counts until it is so old. Otherwise one person could keep all players waiting: he would come
// hundreds of times a second as another one, and each time leave some requests behind.
constexpr auto ShortestCountedTime = std::chrono::seconds(5);
using Clock = std::chrono::steady_clock;

std::string FindHeaderValue(std::string request, const std::string& name) {
    const auto lower = [](std::string text) {
        std::ranges::transform(text, text.begin(), [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
        return text;
    };
    const size_t at = lower(request).find("\r\n" + lower(name) + ":");
    if (at == std::string::npos) return "";
    const size_t start = request.find_first_not_of(' ', at + 2 + name.size() + 1);
    return request.substr(start, request.find_first_of(" \r", start) - start);
}
} // namespace

bool WebSocketValidator::Forward(std::string& given, std::string& passed) {
    if (!IsUpgradedToWebSocket) {
        const size_t end = given.find("\r\n\r\n");
        if (end == std::string::npos) return given.size() < MaxUpgradeRequestSize;
        const std::string key = FindHeaderValue(given.substr(0, end + 2), "Sec-WebSocket-Key");
        const bool isKey = key.size() == 24 && std::ranges::all_of(key, [](unsigned char letter) {
                               return std::isalnum(letter) || letter == '+' || letter == '/' || letter == '=';
                           });
        if (end > MaxUpgradeRequestSize || !given.starts_with("GET /") || !isKey) return false;
        // Writes a new request instead of forwarding the browser's own, which could hide a second one (request smuggling).
        passed += "GET / HTTP/1.1\r\nHost: gate\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\n"
                  "Sec-WebSocket-Key: " +
                  key + "\r\n\r\n";
        given.erase(0, end + 4);
        IsUpgradedToWebSocket = true;
    }
    size_t at = 0;
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(given[at + i]); };
    for (bool isSound = true;;) {
        const auto passing = static_cast<size_t>(std::min<uint64_t>(FramePayloadBytesLeft, given.size() - at));
        at += passing;
        FramePayloadBytesLeft -= passing;
        const size_t left = given.size() - at;
        const size_t longer = left < 2 ? 0 : (byte(1) & 127) == 126 ? 2 : (byte(1) & 127) == 127 ? 8 : 0;
        const size_t head = 2 + longer + 4;
        if (isSound && left >= head) {
            uint64_t size = longer ? 0 : byte(1) & 127;
            for (size_t i = 0; i < longer; ++i) size = size << 8 | byte(2 + i);
            const int kind = byte(0) & 15;
            const bool isControl = kind >= 8 && kind <= 10; // a frame that closes the connection, a ping or a pong
            isSound = (byte(0) & 0x70) == 0 && (byte(1) & 128) && size <= (isControl ? 125 : MaxWebSocketFrameSize) &&
                      (isControl ? (byte(0) & 128) != 0 : kind <= 2);
            if (isSound) {
                at += head;
                FramePayloadBytesLeft = size;
                continue;
            }
        }
        passed.append(given, 0, at);
        given.erase(0, at);
        return isSound;
    }
}

namespace {
struct BufferedSocket {
    int SocketHandle = -1;
    SSL* TlsSession = nullptr;
    std::string Received, Unsent;
    bool IsSocketClosed = false;

    ~BufferedSocket() {
        SSL_free(TlsSession);
        if (SocketHandle >= 0) close(SocketHandle);
    }
    static constexpr ssize_t WouldBlock = -1, Closed = 0;
    ssize_t ClassifyTransferResult(ssize_t result) const {
        if (result > 0) return result;
        if (!TlsSession) return result < 0 && (errno == EAGAIN || errno == ENOTCONN) ? WouldBlock : Closed;
        const int reason = SSL_get_error(TlsSession, static_cast<int>(result));
        ERR_clear_error();
        return reason == SSL_ERROR_WANT_READ || reason == SSL_ERROR_WANT_WRITE ? WouldBlock : Closed;
    }
    // Returns whether data has arrived. If so, more may be waiting.
    bool Read() {
        std::array<char, 16384> bytes;
        const ssize_t size = ClassifyTransferResult(TlsSession ? SSL_read(TlsSession, bytes.data(), bytes.size())
                                                               : recv(SocketHandle, bytes.data(), bytes.size(), 0));
        if (size > 0) Received.append(bytes.data(), static_cast<size_t>(size));
        IsSocketClosed |= size == Closed;
        return size > 0;
    }
    bool Write() {
        if (Unsent.empty()) return false;
        const ssize_t size =
            ClassifyTransferResult(TlsSession ? SSL_write(TlsSession, Unsent.data(), static_cast<int>(Unsent.size()))
                                              : send(SocketHandle, Unsent.data(), Unsent.size(), MSG_NOSIGNAL));
        if (size > 0) Unsent.erase(0, static_cast<size_t>(size));
        IsSocketClosed |= size == Closed;
        return size > 0;
    }
};

// The connections from one address share this, so `use_count()` is their number.
struct ClientAddress {
    bool HasReportedLimit = false;
};

struct ProxiedConnection {
    BufferedSocket Client, Server;
    std::optional<WebSocketValidator> Filter; // none for the desktop game, whose connection has no such frames
    std::shared_ptr<ClientAddress> Address;   // none for clients on this machine, who are not counted
    Clock::time_point StartTime = Clock::now();

    // Moves data in both directions, and returns whether more may be waiting. Backpressure: while one side does not read, nothing
    // is read from the other side. So the message server notices slow clients as usual, and the buffers here stay small.
    bool ForwardDataBothWays() {
        for (size_t moved = 0; moved < MaxBytesForwardedPerPoll; moved += MaxBufferSize / 4) {
            bool isMoving = Server.Unsent.size() < MaxBufferSize && Client.Read();
            if (Filter)
                Client.IsSocketClosed |= !Filter->Forward(Client.Received, Server.Unsent);
            else
                Server.Unsent += std::exchange(Client.Received, {});
            isMoving |= Client.Unsent.size() < MaxBufferSize && Server.Read();
            Client.Unsent += std::exchange(Server.Received, {});
            isMoving |= Server.Write();
            isMoving |= Client.Write();
            if (!isMoving) return false;
        }
        return true;
    }
    bool HasConnectionEnded() const {
        return (Client.IsSocketClosed && Server.IsSocketClosed) || (Client.IsSocketClosed && Server.Unsent.empty()) ||
               (Server.IsSocketClosed && Client.Unsent.empty());
    }
};

addrinfo* ResolveAddress(const HostAndPort& place) {
    const addrinfo wanted{.ai_flags = AI_PASSIVE, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    getaddrinfo(place.Address.c_str(), place.Port.c_str(), &wanted, &found);
    return found;
}
// For connections to the message server, and for those from clients, which inherit the listener's options.
int CreateTcpSocket(const addrinfo* place) {
    const int handle = socket(place->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    const auto set = [handle](int level, int option, int value) { setsockopt(handle, level, option, &value, sizeof value); };
    // Lets "::" accept IPv4 connections too, even if net.ipv6.bindv6only is set.
    if (place->ai_family == AF_INET6) set(IPPROTO_IPV6, IPV6_V6ONLY, 0);
    set(SOL_SOCKET, SO_REUSEADDR, 1);
    set(IPPROTO_TCP, TCP_NODELAY, 1);
    // In milliseconds, for clients that read nothing or have lost their network. The message server may need 15 minutes to notice
    // them, but itself ends the connections of those who do not sign in.
    set(IPPROTO_TCP, TCP_USER_TIMEOUT, 10'000);
    // Otherwise the kernel keeps megabytes for each client that reads nothing, and slows everybody down once its memory for TCP
    // is full. Connections inside one machine begin with large buffers because their segments are large.
    for (const int buffer : {SO_SNDBUF, SO_RCVBUF}) set(SOL_SOCKET, buffer, 2 * MaxBufferSize);
    set(IPPROTO_TCP, TCP_MAXSEG, 1400);
    return handle;
}

// An IPv4 address has 4 bytes, also if it came to an IPv6 socket.
std::string_view AddressBytes(const sockaddr_storage& place) {
    if (place.ss_family == AF_INET)
        return {reinterpret_cast<const char*>(&reinterpret_cast<const sockaddr_in&>(place).sin_addr), 4};
    const in6_addr& address = reinterpret_cast<const sockaddr_in6&>(place).sin6_addr;
    return std::string_view(reinterpret_cast<const char*>(&address), 16).substr(IN6_IS_ADDR_V4MAPPED(&address) ? 12 : 0);
}

// Loads the certificate again when its files change, because it is renewed every few weeks while the proxy runs.
class TlsCertificate {
public:
    TlsCertificate(std::string certificate, std::string key) : CertificateFile(std::move(certificate)), KeyFile(std::move(key)) {}
    SSL_CTX* CurrentContext() { // null if no valid certificate has been loaded yet
        const std::string onDisk = ReadFile(CertificateFile) + ReadFile(KeyFile);
        if (onDisk != LoadedCertificateAndKey) {
            ContextPointer fresh{SSL_CTX_new(TLS_server_method()), &SSL_CTX_free};
            SSL_CTX_set_min_proto_version(fresh.get(), TLS1_2_VERSION);
            SSL_CTX_set_mode(fresh.get(),
                             SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER | SSL_MODE_RELEASE_BUFFERS);
            if (SSL_CTX_use_certificate_chain_file(fresh.get(), CertificateFile.c_str()) == 1 &&
                SSL_CTX_use_PrivateKey_file(fresh.get(), KeyFile.c_str(), SSL_FILETYPE_PEM) == 1 &&
                SSL_CTX_check_private_key(fresh.get()) == 1) {
                Context = std::move(fresh);
                LoadedCertificateAndKey = onDisk;
            }
            // If loading has failed, an error stays in OpenSSL's queue, and would make the next connection fail.
            ERR_clear_error();
        }
        return Context.get();
    }

private:
    using ContextPointer = std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)>;
    const std::string CertificateFile, KeyFile;
    std::string LoadedCertificateAndKey;
    ContextPointer Context{nullptr, &SSL_CTX_free};

    static std::string ReadFile(const std::string& file) { return (std::ostringstream() << std::ifstream(file).rdbuf()).str(); }
};

class Gate {
public:
    Gate(int listener, const addrinfo* server, TlsCertificate& own, bool isForBrowsers)
        : Listener(listener), Server(server), Certificate(own), IsForBrowsers(isForBrowsers) {
        WatchSocket(Listener, EPOLLIN, nullptr);
    }
    void ProcessSocketEvents() {
        std::array<epoll_event, 256> events;
        const int count = epoll_wait(EpollHandle, events.data(), events.size(), ConnectionsWithMoreData.empty() ? 1000 : 0);
        auto due = std::exchange(ConnectionsWithMoreData, {});
        for (int i = 0; i < count; ++i)
            if (const auto passage = static_cast<ProxiedConnection*>(events[static_cast<size_t>(i)].data.ptr))
                due.push_back(passage);
            else
                Accept();
        std::ranges::sort(due);
        due.erase(std::ranges::unique(due).begin(), due.end());
        for (ProxiedConnection* const passage : due) {
            const bool isMore = passage->ForwardDataBothWays();
            if (passage->HasConnectionEnded())
                Close(passage);
            else if (isMore)
                ConnectionsWithMoreData.push_back(passage);
        }
        if (Clock::now() - LastCleanup > std::chrono::seconds(1)) ForgetClosedConnections();
    }

private:
    const int Listener, EpollHandle = epoll_create1(EPOLL_CLOEXEC);
    const addrinfo* const Server;
    TlsCertificate& Certificate;
    const bool IsForBrowsers;
    const char* const Allowed = std::getenv("CONNECTIONS");
    const long MaxConnections = Allowed && std::atol(Allowed) > 0 ? std::atol(Allowed) : MaxConnectionsPerAddress;
    std::map<std::string, std::weak_ptr<ClientAddress>> Addresses; // by the bytes of the address
    // Of closed connections, with the time until which they count.
    std::vector<std::pair<Clock::time_point, std::shared_ptr<ClientAddress>>> ClosedButCounted;
    std::unordered_map<ProxiedConnection*, std::unique_ptr<ProxiedConnection>> Connections;
    std::vector<ProxiedConnection*> ConnectionsWithMoreData;
    Clock::time_point LastCleanup = Clock::now();

    void WatchSocket(int handle, uint32_t what, ProxiedConnection* passage) const {
        epoll_event event{.events = what, .data = {.ptr = passage}};
        epoll_ctl(EpollHandle, EPOLL_CTL_ADD, handle, &event);
    }
    void Accept() {
        sockaddr_storage client{}, own{};
        socklen_t size = sizeof client, ownSize = sizeof own;
        const int handle = accept4(Listener, reinterpret_cast<sockaddr*>(&client), &size, SOCK_NONBLOCK | SOCK_CLOEXEC);
        if (handle < 0) {
            // With too many open files, waits a little, because a client may disconnect soon.
            if (errno == EMFILE || errno == ENFILE) usleep(10'000);
            return;
        }
        auto passage = std::make_unique<ProxiedConnection>();
        passage->Client.SocketHandle = handle;
        getsockname(handle, reinterpret_cast<sockaddr*>(&own), &ownSize);
        // A page that this machine serves brings all its phones from here, so there is no limit for them.
        if (AddressBytes(client) != AddressBytes(own) && !Count(*passage, AddressBytes(client))) return;
        if (IsForBrowsers) passage->Filter.emplace();
        passage->Server.SocketHandle = CreateTcpSocket(Server);
        if (passage->Server.SocketHandle < 0) return;
        connect(passage->Server.SocketHandle, Server->ai_addr, Server->ai_addrlen);
        if (SSL_CTX* const secrets = Certificate.CurrentContext()) {
            passage->Client.TlsSession = SSL_new(secrets);
            SSL_set_fd(passage->Client.TlsSession, handle);
            SSL_set_accept_state(passage->Client.TlsSession);
        }
        for (const int end : {handle, passage->Server.SocketHandle})
            WatchSocket(end, EPOLLIN | EPOLLOUT | EPOLLRDHUP | EPOLLET, passage.get());
        Connections.emplace(passage.get(), std::move(passage));
    }
    // Returns whether the client's address may have one more connection. Anybody can have 65,536 IPv6 networks, whose first
    // 6 bytes are the same.
    bool Count(ProxiedConnection& passage, std::string_view client) {
        auto& known = Addresses[std::string(client.substr(0, 6))];
        passage.Address = known.lock();
        if (!passage.Address) known = passage.Address = std::make_shared<ClientAddress>();
        if (passage.Address.use_count() <= MaxConnections) return true;
        if (!std::exchange(passage.Address->HasReportedLimit, true)) {
            std::array<char, INET6_ADDRSTRLEN> name{};
            inet_ntop(client.size() == 4 ? AF_INET : AF_INET6, client.data(), name.data(), name.size());
            std::fprintf(stderr, "worker: no more than %ld connections from %s (./serve --help tells how to allow more)\n",
                         MaxConnections, name.data());
        }
        return false;
    }
    void Close(ProxiedConnection* passage) {
        ClosedButCounted.emplace_back(passage->StartTime + ShortestCountedTime, std::move(passage->Address));
        Connections.erase(passage);
    }
    void ForgetClosedConnections() {
        LastCleanup = Clock::now();
        std::erase_if(ClosedButCounted, [&](const auto& each) { return each.first < LastCleanup; });
        std::erase_if(Addresses, [](const auto& each) { return each.second.expired(); });
    }
};
} // namespace

std::string RunGate(const HostAndPort& outside, const HostAndPort& server, const std::string& certificate, const std::string& key,
                    bool isForBrowsers) {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max; // each client needs two file descriptors
    setrlimit(RLIMIT_NOFILE, &files);
    signal(SIGPIPE, SIG_IGN); // otherwise a client that disconnects while OpenSSL writes to it would end the whole process
    TlsCertificate own(certificate, key);
    if (!certificate.empty() && !own.CurrentContext()) return "certificate and key do not open: " + certificate + ", " + key;
    const addrinfo *const place = ResolveAddress(outside), *const inner = ResolveAddress(server);
    if (!place || !inner) return "no such place: " + (place ? server : outside).Address;
    int listener = CreateTcpSocket(place);
    for (bool isTold = false; bind(listener, place->ai_addr, place->ai_addrlen) || listen(listener, 1000);
         listener = CreateTcpSocket(place)) {
        if (!std::exchange(isTold, true)) std::fprintf(stderr, "worker: port %s: %s\n", outside.Port.c_str(), strerror(errno));
        close(listener);
        sleep(1);
    }
    for (Gate gate(listener, inner, own, isForBrowsers);;) gate.ProcessSocketEvents();
}
