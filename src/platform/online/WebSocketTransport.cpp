#include "platform/online/WebSocketTransport.h"

#include <charconv>
#include <nlohmann/json.hpp>

namespace Online {
namespace {
// In bytes. `MaxPayloadSize` is twice the size of the largest message that the servers accept.
constexpr size_t MaxLineSize = 64 << 10, MaxPayloadSize = 2 << 20;
constexpr size_t MaxServerAddresses = 50;
constexpr double FirstHandshakeTimeout = 10, HandshakeTimeout = 5, ReconnectDelay = 0.25, PingInterval = 1;
constexpr int MaxUnansweredPings = 3;

std::optional<size_t> ParseNumber(std::string_view text) {
    size_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
std::vector<std::string_view> SplitWords(std::string_view line) {
    std::vector<std::string_view> words;
    while (!line.empty()) {
        const size_t end = std::min(line.find(' '), line.size());
        if (end) words.push_back(line.substr(0, end));
        line.remove_prefix(std::min(end + 1, line.size()));
    }
    return words;
}
} // namespace

std::string WebSocketUrl(const std::string& asked, bool isPageEncrypted) {
    if (asked.starts_with("ws://") || asked.starts_with("wss://")) return asked;
    const size_t scheme = asked.find("://");
    std::string place = scheme == std::string::npos ? asked : asked.substr(scheme + 3);
    size_t port = 4333;
    if (const size_t colon = place.find(':', place.starts_with('[') ? place.find(']') : 0); colon != std::string::npos) {
        port = ParseNumber(std::string_view(place).substr(colon + 1)).value_or(port);
        place.resize(colon);
    }
    return (isPageEncrypted || asked.starts_with("tls://") ? "wss://" : "ws://") + place + ":" + std::to_string(port + 1);
}

WebSocketTransport::WebSocketTransport(const std::string& address, Credentials who, std::shared_ptr<ReceivedPacketQueue> mailbox,
                                       WebSocketFactory open)
    : Who(std::move(who)), ReceivedPackets(std::move(mailbox)), OpenSocket(open), ServerAddresses{address} {}

void WebSocketTransport::Publish(const std::string& subject, std::string_view text, const std::string& reply) {
    if (!HasServerAnsweredOnThisConnection) return;
    std::string packet = "PUB " + subject + " " + (reply.empty() ? "" : reply + " ") + std::to_string(text.size()) + "\r\n";
    Socket->Send(packet.append(text).append("\r\n"));
}
void WebSocketTransport::Subscribe(const std::string& sender, unsigned number) const {
    SendNatsCommand("SUB to." + Who.User.PublicKey + "." + sender + " " + std::to_string(number));
}
void WebSocketTransport::SubscribeToPeer(const std::string& sender) {
    if (HasServerAnsweredOnThisConnection && !Peer.empty()) SendNatsCommand("UNSUB " + std::to_string(PeerSubscriptionId));
    Peer = sender;
    if (++PeerSubscriptionId; HasServerAnsweredOnThisConnection && !Peer.empty()) Subscribe(Peer, PeerSubscriptionId);
}

void WebSocketTransport::Update(double seconds) {
    if (Socket && (HasProtocolError || Socket->CurrentState() == WebSocket::State::Closed)) DropConnection();
    if (!Socket) {
        if ((SecondsUntilReconnect -= seconds) > 0) return;
        Socket = OpenSocket(ServerAddresses[CurrentAddressIndex], [this](std::string_view bytes) { OnBytesReceived(bytes); });
    } else if (!HasServerAnsweredOnThisConnection) {
        // The first connection may take longer, because the page is still busy loading.
        if ((SecondsSpentConnecting += seconds) > (HasServerEverAnswered ? HandshakeTimeout : FirstHandshakeTimeout))
            DropConnection();
    } else if ((SecondsSincePing += seconds) > PingInterval) {
        SecondsSincePing = 0;
        if (++UnansweredPings > MaxUnansweredPings) return DropConnection(); // a server may fail without closing the connection
        SendNatsCommand("PING");
    }
}
// A browser does not report whether the server is missing or its certificate is untrusted, so the message names both.
std::string WebSocketTransport::ConnectionProblem() const {
    const std::string& address = ServerAddresses[0];
    if (HasServerEverAnswered || !address.starts_with("wss://")) return "";
    return "Nobody answers at " + address.substr(6, address.find_first_of(":/", 6) - 6) +
           ", or your browser does not trust the certificate there";
}
void WebSocketTransport::DropConnection() {
    Socket.reset();
    UnparsedBytes.clear();
    HeaderOfIncompleteMessage.reset();
    HasServerAnsweredOnThisConnection = HasProtocolError = false;
    SecondsSpentConnecting = SecondsSincePing = UnansweredPings = 0;
    SecondsUntilReconnect = ReconnectDelay;
    CurrentAddressIndex = (CurrentAddressIndex + 1) % ServerAddresses.size();
}

void WebSocketTransport::OnBytesReceived(std::string_view bytes) {
    if (HasProtocolError) return;
    UnansweredPings = 0;
    UnparsedBytes.append(bytes);
    std::string_view rest = UnparsedBytes;
    while (!HasProtocolError && ParseNextNatsMessage(rest)) {}
    UnparsedBytes.erase(0, UnparsedBytes.size() - rest.size());
}
bool WebSocketTransport::ParseNextNatsMessage(std::string_view& rest) {
    if (HeaderOfIncompleteMessage) {
        if (rest.size() < HeaderOfIncompleteMessage->Size + 2) return false;
        const std::string_view header = rest.substr(0, HeaderOfIncompleteMessage->HeaderSize);
        ReceivedPackets->Put({std::move(HeaderOfIncompleteMessage->Subject),
                              std::string(rest.substr(header.size(), HeaderOfIncompleteMessage->Size - header.size())),
                              header.starts_with("NATS/1.0 503")});
        rest.remove_prefix(HeaderOfIncompleteMessage->Size + 2);
        HeaderOfIncompleteMessage.reset();
        return true;
    }
    const size_t end = rest.find("\r\n");
    if (std::min(end, rest.size()) > MaxLineSize) HasProtocolError = true;
    if (HasProtocolError || end == std::string_view::npos) return false;
    HandleProtocolLine(rest.substr(0, end));
    rest.remove_prefix(end + 2);
    return true;
}
void WebSocketTransport::HandleProtocolLine(std::string_view line) {
    const auto words = SplitWords(line);
    const std::string_view order = words.empty() ? "" : words[0];
    // A message begins with "MSG subject subscription [reply subject] size". "HMSG" is the same for a message with a header,
    // whose size stands before the total size.
    if (order == "MSG" || order == "HMSG") {
        const bool hasHeader = order == "HMSG";
        const size_t count = words.size() - hasHeader;
        const auto size = ParseNumber(words.back()),
                   header = hasHeader && words.size() > 1 ? ParseNumber(words[words.size() - 2]) : 0;
        if ((count == 4 || count == 5) && size && header && *header <= *size && *size <= MaxPayloadSize)
            HeaderOfIncompleteMessage = {std::string(words[1]), *header, *size};
        else
            HasProtocolError = true;
    } else if (order == "PING")
        SendNatsCommand("PONG");
    else if (order == "PONG")
        HasServerAnsweredOnThisConnection = HasServerEverAnswered = true;
    else if (order == "INFO")
        HandleServerInfo(line.substr(order.size()));
    else if (order != "+OK" && order != "-ERR") // ignores errors: after a fatal one, the server itself disconnects
        HasProtocolError = true;
}
void WebSocketTransport::HandleServerInfo(std::string_view server) {
    const auto told = nlohmann::json::parse(server, nullptr, false);
    if (!told.is_object()) {
        HasProtocolError = true;
        return;
    }
    // Other servers of the cluster are only used over unencrypted "ws://". An encrypted connection needs the host name in the
    // certificate, and an address with a path belongs to a proxy that leads to one server.
    const std::string given = ServerAddresses[0];
    const auto others = told.find("connect_urls");
    if (given.starts_with("ws://") && given.find('/', 5) == std::string::npos && others != told.end() && others->is_array())
        for (const auto& other : *others) {
            const std::string address = "ws://" + (other.is_string() ? other.get<std::string>() : "");
            // A server may report its own loopback address, which other machines cannot use.
            const bool isPlace = address.size() > 5 && address.size() < 300 &&
                                 address.find_first_of("/?#@ ", 5) == std::string::npos &&
                                 (!address.starts_with("ws://127.") || given.starts_with("ws://127."));
            if (isPlace && ServerAddresses.size() < MaxServerAddresses &&
                std::ranges::find(ServerAddresses, address) == ServerAddresses.end())
                ServerAddresses.push_back(address);
        }
    const auto nonce = told.find("nonce");
    // After the sign-in, a server sends INFO again only if its list of other servers has changed.
    if (HasServerAnsweredOnThisConnection || nonce == told.end() || !nonce->is_string()) return;
    const nlohmann::json self{{"verbose", false},   {"pedantic", false},
                              {"protocol", 1},      {"headers", true},
                              {"echo", true},       {"no_responders", true},
                              {"jwt", Who.Token()}, {"lang", "cricket"},
                              {"version", "1"},     {"sig", Who.SignNonce(nonce->get<std::string>())}};
    SendNatsCommand("CONNECT " + self.dump());
    Subscribe("server.>", 1);
    Subscribe(Who.User.PublicKey + ".echo", 2);
    if (!Peer.empty()) Subscribe(Peer, PeerSubscriptionId);
    SendNatsCommand("PING");
}
} // namespace Online
