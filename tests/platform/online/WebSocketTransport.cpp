// Tests how the game in a browser speaks the NATS protocol. The server is simulated, so that it can send anything.
#include "platform/online/WebSocketTransport.h"

#include <gtest/gtest.h>

using namespace Online;

namespace {
// The state that the simulated server shares with the tests. SendToClient belongs to the socket
// that was opened last, so after a reconnection the tests speak to the new connection.
struct Server {
    std::vector<std::string> AddressesOpenedByClient;
    std::string ReceivedFromClient;
    std::function<void(std::string_view)> SendToClient;
} FakeServer;
struct FakeSocket : WebSocket {
    State CurrentState() override { return State::Open; }
    void Send(std::string_view bytes) override { FakeServer.ReceivedFromClient += bytes; }
};
std::unique_ptr<WebSocket> OpenFakeSocket(const std::string& address, std::function<void(std::string_view)> received) {
    FakeServer.AddressesOpenedByClient.push_back(address);
    FakeServer.SendToClient = std::move(received);
    return std::make_unique<FakeSocket>();
}
// Besides two well-formed addresses, the list holds a malformed one and a number, which the client
// has to survive.
const std::string ServerGreeting =
    "INFO {\"nonce\":\"abc\",\"connect_urls\":[\"10.0.0.2:4334\",\"127.0.0.1:4335\",\"evil/?\",7]}\r\n";

struct WebSocketTransportTest : testing::Test {
    // This body runs after the members are initialised, so it would also wipe whatever Wire did
    // while it was constructed.
    WebSocketTransportTest() { FakeServer = {}; }
    Credentials Who = Credentials::OfDevice("somebody");
    std::string Me = "to." + Who.User.PublicKey + ".";
    std::shared_ptr<ReceivedPacketQueue> ReceivedPackets = std::make_shared<ReceivedPacketQueue>(Who.User.PublicKey);
    WebSocketTransport Wire{"ws://10.0.0.1:4334", Who, ReceivedPackets, &OpenFakeSocket};
    // Update has to come first: it makes the transport open its socket, which fills SendToClient.
    // Before that the function is empty, and calling it would throw.
    void CompleteHandshake() {
        Wire.Update(0.3);
        FakeServer.SendToClient(ServerGreeting + "PONG\r\n");
    }
};
} // namespace

TEST(WebAddresses, AreOnePortBeyondTheOthers) {
    // An address without a port gets 4334, and a given port moves up by one, from 5000 to 5001.
    // The tls scheme asks for encryption even on an unencrypted page, while a complete wss address
    // stays as it is.
    const std::tuple<const char*, bool, const char*> places[] = {
        {"play.example.org", false, "ws://play.example.org:4334"},
        {"play.example.org", true, "wss://play.example.org:4334"},
        {"10.0.0.1:5000", false, "ws://10.0.0.1:5001"},
        {"tls://play.example.org", false, "wss://play.example.org:4334"},
        {"[fe80::1]", false, "ws://[fe80::1]:4334"},
        {"wss://play.example.org/online", true, "wss://play.example.org/online"},
    };
    for (const auto& [asked, isPageEncrypted, address] : places) EXPECT_EQ(WebSocketUrl(asked, isPageEncrypted), address);
}

TEST_F(WebSocketTransportTest, UnderstandWhatComesInPartsOfAnySize) {
    // The length is explicit because the text contains a zero byte; 12 also takes in the literal's
    // terminating zero. The PING inside is payload, which a reader that looks for line ends
    // instead of counting bytes would answer.
    const std::string binary("a\r\nPING\r\n\0\xff", 12);
    // In the HMSG line, the first 16 is the size of the headers and the second the size of headers
    // and payload together. "NATS/1.0 503" with its two line ends is 16 bytes long, so the payload
    // is empty.
    const std::string told = ServerGreeting + "PONG\r\nMSG " + Me + "server.1 1 " + std::to_string(binary.size()) + "\r\n" +
                             binary + "\r\nPING\r\nHMSG " + Me + "server.2 1 16 16\r\nNATS/1.0 503\r\n\r\n\r\nMSG " + Me +
                             "server.3 1 back 0\r\n\r\n";
    // Parts of 1 and 7 bytes cut through line ends, sizes and payloads, and the last round
    // delivers everything at once.
    for (const size_t part : {size_t{1}, size_t{7}, told.size()}) {
        FakeServer = {};
        WebSocketTransport wire("ws://10.0.0.1:4334", Who, ReceivedPackets, &OpenFakeSocket);
        wire.SubscribeToPeer("friend.room");
        wire.Publish("ask", "too early", "");
        wire.Update(0.1);
        for (size_t at = 0; at < told.size(); at += part) FakeServer.SendToClient(std::string_view(told).substr(at, part));
        EXPECT_TRUE(wire.IsConnected());
        const auto packets = ReceivedPackets->TakeAll();
        ASSERT_EQ(packets.size(), 3u) << "in parts of " << part;
        EXPECT_EQ(packets[0].Text, binary);
        EXPECT_EQ(packets[0].Subject, Me + "server.1");
        EXPECT_TRUE(packets[1].IsNoRespondersReply && !packets[0].IsNoRespondersReply && !packets[2].IsNoRespondersReply);
        wire.Publish("ask", "x\r\n", "back");
        // The client's own PING ends what it sends on connecting, so this position separates the
        // handshake from the later traffic.
        const size_t greeting = FakeServer.ReceivedFromClient.find("\r\nPING\r\n");
        EXPECT_TRUE(FakeServer.ReceivedFromClient.starts_with("CONNECT {"));
        EXPECT_EQ(FakeServer.ReceivedFromClient.substr(0, greeting).find("too early"), std::string::npos);
        EXPECT_NE(FakeServer.ReceivedFromClient.substr(0, greeting).find("SUB " + Me + "friend.room "), std::string::npos);
        // The exact match shows that the early message was dropped rather than delayed, and that
        // only the real PING got a PONG. The size 3 counts the line end inside "x\r\n".
        EXPECT_EQ(FakeServer.ReceivedFromClient.substr(greeting), "\r\nPING\r\nPONG\r\nPUB ask back 3\r\nx\r\n\r\n");
    }
}

TEST_F(WebSocketTransportTest, HangUpOnWhatNoServerSays) {
    // Among these are a negative size, one that overflows, one of 3,000,000 bytes, headers of 10
    // bytes in a message of 5, and 100,000 characters without a line end.
    const std::string told[] = {"HTTP/1.1 200 OK\r\n",
                                "MSG " + Me + "server.1 1 -5\r\n",
                                "MSG " + Me + "server.1 1 99999999999999999999999\r\n",
                                "MSG " + Me + "server.1 1 3000000\r\n",
                                "MSG 5\r\n",
                                "HMSG\r\n",
                                "HMSG " + Me + "server.1 1 10 5\r\n",
                                "INFO []\r\n",
                                std::string(100'000, 'a')};
    for (const std::string& text : told) {
        CompleteHandshake();
        ASSERT_TRUE(Wire.IsConnected());
        const size_t visits = FakeServer.AddressesOpenedByClient.size();
        FakeServer.SendToClient(text);
        FakeServer.SendToClient("PING\r\n"); // the message before this one is invalid, so nothing after it may be read
        Wire.Update(0.01);
        EXPECT_FALSE(Wire.IsConnected()) << text.substr(0, 80);
        // The same transport must connect again by itself. The next round completes its handshake
        // over this new connection.
        Wire.Update(0.3);
        EXPECT_EQ(FakeServer.AddressesOpenedByClient.size(), visits + 1);
    }
}

TEST_F(WebSocketTransportTest, TellOfACertificateWhereThatMayBeMissingButNotOfThatAlone) {
    for (const auto& [address, isTold] :
         {std::pair("wss://play.example.org:4334", true), {"ws://play.example.org:4334", false}}) {
        WebSocketTransport wire(address, Who, ReceivedPackets, &OpenFakeSocket);
        EXPECT_EQ(wire.ConnectionProblem(),
                  isTold ? "Nobody answers at play.example.org, or your browser does not trust the certificate there" : "");
        wire.Update(0.1);
        FakeServer.SendToClient(ServerGreeting + "PONG\r\n");
        EXPECT_EQ(wire.ConnectionProblem(), "");
    }
}

TEST_F(WebSocketTransportTest, GoToTheNextMachineWhenOneFallsSilent) {
    CompleteHandshake();
    double silence = 0;
    // The limit of 10 seconds ends the loop if the transport never notices the silence.
    for (; Wire.IsConnected() && silence < 10; silence += 0.1) Wire.Update(0.1);
    EXPECT_NEAR(silence, 4, 0.5);
    for (int i = 0; i < 100; ++i) Wire.Update(0.1); // the next server accepts the connection, but never sends its first message
    // An assertion and not an expectation, because the next check reads three entries.
    ASSERT_GE(FakeServer.AddressesOpenedByClient.size(), 3u);
    EXPECT_EQ(std::vector(FakeServer.AddressesOpenedByClient.begin(), FakeServer.AddressesOpenedByClient.begin() + 3),
              (std::vector<std::string>{"ws://10.0.0.1:4334", "ws://10.0.0.2:4334", "ws://10.0.0.1:4334"}));
}
