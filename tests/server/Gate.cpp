#include "server/Gate.h"

#include <arpa/inet.h>
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

namespace {
const std::string Request =
    "GET /online HTTP/1.1\r\nHost: a\r\nupgrade: websocket\r\nSec-WebSocket-Extensions: permessage-deflate\r\n"
    "sec-websocket-key:  dGhlIHNhbXBsZSBub25jZQ==\r\nCookie: a=b\r\n\r\n";
std::string Frame(unsigned char kind, unsigned char size, const std::string& longer = "", const std::string& text = "") {
    return std::string{static_cast<char>(kind), static_cast<char>(size)} + longer + "mask" + text;
}
} // namespace

TEST(GateForPhones, LetsSoundFramesPassInPartsOfAnySize) {
    const std::string frames =
        Frame(0x82, 0x85, "", "abcde") + Frame(0x02, 0xfe, std::string("\1\0", 2), std::string(256, 'x')) + Frame(0x89, 0x80) +
        Frame(0x80, 0xff, std::string("\0\0\0\0\0\1\0\0", 8), std::string(65536, 'y')) + Frame(0x88, 0x82, "", "\3\350");
    const std::string all = Request + frames;
    for (const size_t part : {size_t{1}, size_t{13}, all.size()}) {
        WebSocketValidator browser;
        std::string given, passed;
        for (size_t at = 0; at < all.size(); at += part) {
            given += all.substr(at, part);
            ASSERT_TRUE(browser.Forward(given, passed)) << at;
        }
        const size_t end = passed.find("\r\n\r\n") + 4;
        EXPECT_EQ(passed.substr(end), frames);
        EXPECT_NE(passed.find("dGhlIHNhbXBsZSBub25jZQ=="), std::string::npos);
        EXPECT_EQ(passed.find("deflate"), std::string::npos) << "a packet of some bytes could fill the memory";
    }
}

TEST(GateForPhones, StopsWhatWouldHarmTheMessageServer) {
    const std::pair<const char*, std::string> packets[] = {
        {"a length below zero", Frame(0x82, 0xff, std::string(8, '\xff'))},
        {"longer than any message", Frame(0x82, 0xff, std::string("\0\0\0\0\1\0\0\0", 8))},
        {"packed", Frame(0xc2, 0x85, "", "abcde")},
        {"not masked", std::string("\x82\x05"
                                   "abcdefghij")},
        {"a long goodbye", Frame(0x88, 0xfe, "\1\1")},
        {"an unknown kind", Frame(0x83, 0x80)},
        {"a second request", Request},
    };
    for (const auto& [what, packet] : packets) {
        WebSocketValidator browser;
        std::string given = Request + Frame(0x82, 0x81, "", "a"), passed;
        ASSERT_TRUE(browser.Forward(given, passed));
        const size_t sound = passed.size();
        given = packet;
        EXPECT_FALSE(browser.Forward(given, passed)) << what;
        EXPECT_EQ(passed.size(), sound) << what;
    }
    const std::string requests[] = {
        "POST / HTTP/1.1\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n", "GET / HTTP/1.1\r\nHost: a\r\n\r\n",
        "GET / HTTP/1.1\r\nSec-WebSocket-Key: dGhlIHNhbXBsZ\n\nb25jZQ=\r\n\r\n", std::string(9000, 'a')};
    for (std::string request : requests) {
        std::string passed;
        EXPECT_FALSE(WebSocketValidator().Forward(request, passed)) << request.substr(0, 100);
        EXPECT_EQ(passed, "");
    }
}

namespace {
// Runs the WebSocket proxy with a TLS certificate, in a process of its own. The test itself plays the message server behind it.
class EncryptedWebSocketProxyTest : public testing::Test {
protected:
    const std::string Folder = std::filesystem::temp_directory_path() / ("gate-" + std::to_string(getpid()));
    const sockaddr_in Outside = LocalAddress(4334), Inside = LocalAddress(4335);
    const int Server = socket(AF_INET, SOCK_STREAM, 0);
    const std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> TlsContext{SSL_CTX_new(TLS_client_method()), &SSL_CTX_free};
    int Process = 0;

    // Uses the process id, so that tests that run at the same time have different addresses.
    static sockaddr_in LocalAddress(uint16_t port) {
        sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(port)};
        place.sin_addr.s_addr = htonl(127u << 24 | 99u << 16 | static_cast<uint32_t>(getpid() & 0xffff));
        return place;
    }
    void WriteCertificate() const {
        const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key{EVP_EC_gen("P-256"), &EVP_PKEY_free};
        const std::unique_ptr<X509, decltype(&X509_free)> certificate{X509_new(), &X509_free};
        X509_gmtime_adj(X509_getm_notBefore(certificate.get()), 0);
        X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
        X509_set_pubkey(certificate.get(), key.get());
        X509_sign(certificate.get(), key.get(), EVP_sha256());
        const auto write = [&](const char* name, const auto& what) {
            FILE* file = fopen((Folder + name).c_str(), "w");
            what(file);
            fclose(file);
        };
        write("/page.crt", [&](FILE* file) { PEM_write_X509(file, certificate.get()); });
        write("/page.key", [&](FILE* file) { PEM_write_PrivateKey(file, key.get(), nullptr, nullptr, 0, nullptr, nullptr); });
    }
    void SetUp() override {
        std::filesystem::create_directories(Folder);
        WriteCertificate();
        const int yes = 1;
        setsockopt(Server, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        ASSERT_EQ(bind(Server, reinterpret_cast<const sockaddr*>(&Inside), sizeof Inside), 0);
        ASSERT_EQ(listen(Server, 10), 0);
        if ((Process = fork())) return;
        signal(SIGPIPE, SIG_DFL);
        const std::string address = inet_ntoa(Outside.sin_addr);
        RunGate({address, "4334"}, {address, "4335"}, Folder + "/page.crt", Folder + "/page.key");
        _exit(1);
    }
    void TearDown() override {
        kill(Process, SIGKILL);
        waitpid(Process, nullptr, 0);
        close(Server);
        std::filesystem::remove_all(Folder);
    }
    struct ProxiedClient {
        // The client's socket, and the socket of the connection that the proxy has opened to the server for this client.
        int ClientsOwnSocket = -1, SocketFromProxy = -1;
        std::unique_ptr<SSL, decltype(&SSL_free)> TlsSession{nullptr, &SSL_free};
    };
    ProxiedClient ConnectThroughProxy() {
        ProxiedClient phone;
        for (int tries = 0; tries < 500; ++tries) {
            phone.ClientsOwnSocket = socket(AF_INET, SOCK_STREAM, 0);
            if (!connect(phone.ClientsOwnSocket, reinterpret_cast<const sockaddr*>(&Outside), sizeof Outside)) break;
            close(phone.ClientsOwnSocket);
            usleep(20'000);
        }
        phone.TlsSession.reset(SSL_new(TlsContext.get()));
        SSL_set_fd(phone.TlsSession.get(), phone.ClientsOwnSocket);
        if (SSL_connect(phone.TlsSession.get()) != 1) return phone;
        SSL_write(phone.TlsSession.get(), Request.data(), static_cast<int>(Request.size()));
        phone.SocketFromProxy = accept(Server, nullptr, nullptr);
        std::array<char, 1000> request;
        if (recv(phone.SocketFromProxy, request.data(), request.size(), 0) <= 0) phone.SocketFromProxy = -1;
        return phone;
    }
};
} // namespace

TEST_F(EncryptedWebSocketProxyTest, StaysOpenWhenSomebodyHangsUp) {
    const ProxiedClient gone = ConnectThroughProxy();
    ASSERT_GE(gone.SocketFromProxy, 0);
    // Pauses the proxy, so that it finds both events at once: data for the client, and that the client has disconnected.
    kill(Process, SIGSTOP);
    send(gone.SocketFromProxy, "hello", 5, 0);
    const linger atOnce{1, 0};
    setsockopt(gone.ClientsOwnSocket, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    close(gone.ClientsOwnSocket);
    kill(Process, SIGCONT);
    char nothing;
    EXPECT_LE(recv(gone.SocketFromProxy, &nothing, 1, 0), 0);
    EXPECT_GE(ConnectThroughProxy().SocketFromProxy, 0) << "nobody else comes in";
}

class ProxyWithFewConnectionsTest : public EncryptedWebSocketProxyTest {
    void SetUp() override {
        setenv("CONNECTIONS", "20", 1);
        EncryptedWebSocketProxyTest::SetUp();
    }
};
TEST_F(ProxyWithFewConnectionsTest, GivesNobodyMoreThanTheOwnerAllows) {
    ASSERT_GE(ConnectThroughProxy().SocketFromProxy, 0);
    const sockaddr_in here = LocalAddress(0);
    sockaddr_in elsewhere = here;
    elsewhere.sin_addr.s_addr ^= htonl(1);
    std::vector<int> sockets;
    const auto connectFrom = [&](const sockaddr_in& address) {
        const int one = sockets.emplace_back(socket(AF_INET, SOCK_STREAM, 0));
        bind(one, reinterpret_cast<const sockaddr*>(&address), sizeof address);
        EXPECT_EQ(connect(one, reinterpret_cast<const sockaddr*>(&Outside), sizeof Outside), 0);
    };
    for (int i = 0; i < 30; ++i) connectFrom(elsewhere);
    connectFrom(here); // where the phones of a page on the same machine come from
    usleep(500'000);
    char nothing;
    EXPECT_EQ(std::ranges::count_if(sockets, [&](int one) { return recv(one, &nothing, 1, MSG_DONTWAIT) == 0; }), 10);
    EXPECT_LT(recv(sockets.back(), &nothing, 1, MSG_DONTWAIT), 0) << "nobody else comes in";
    std::ranges::for_each(sockets, close);
    usleep(100'000);
    connectFrom(elsewhere);
    usleep(500'000);
    EXPECT_EQ(recv(sockets.back(), &nothing, 1, MSG_DONTWAIT), 0) << "he comes again and again";
    close(sockets.back());
}

TEST_F(EncryptedWebSocketProxyTest, ShowsTheNextCertificateOnceItsKeyIsThereToo) {
    const auto shownTo = [](const ProxiedClient& phone) {
        const std::unique_ptr<X509, decltype(&X509_free)> certificate{SSL_get1_peer_certificate(phone.TlsSession.get()),
                                                                      &X509_free};
        std::string mark(32, ' ');
        if (certificate)
            X509_pubkey_digest(certificate.get(), EVP_sha256(), reinterpret_cast<unsigned char*>(mark.data()), nullptr);
        return mark;
    };
    const auto hears = [](const ProxiedClient& phone) {
        std::array<char, 5> word;
        return SSL_read(phone.TlsSession.get(), word.data(), word.size()) == 5;
    };
    const std::string key = Folder + "/page.key", next = Folder + "/next.key", last = Folder + "/last.key";
    const ProxiedClient early = ConnectThroughProxy();
    std::filesystem::rename(key, last);
    WriteCertificate();
    std::filesystem::rename(key, next);
    std::filesystem::rename(last, key);
    kill(Process, SIGSTOP); // pauses the proxy, so that it finds both events at once: a new client, and data for the first one
    send(early.SocketFromProxy, "hello", 5, 0);
    std::thread goesOn([this] {
        usleep(100'000);
        kill(Process, SIGCONT);
    });
    const ProxiedClient between = ConnectThroughProxy();
    goesOn.join();
    EXPECT_EQ(shownTo(between), shownTo(early));
    EXPECT_TRUE(hears(early));
    std::filesystem::rename(next, key);
    const ProxiedClient late = ConnectThroughProxy();
    EXPECT_NE(shownTo(late), shownTo(early));
    for (const ProxiedClient* phone : {&early, &between, &late}) {
        send(phone->SocketFromProxy, "hello", 5, MSG_NOSIGNAL);
        EXPECT_TRUE(hears(*phone)) << "cut off";
    }
}
