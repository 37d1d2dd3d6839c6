// Tests of the partner's reward programme, with a small server whose responses are correct, late, invalid or malicious.
#include "menus/CSettingsPanel.h"
#include "platform/online/Servers.h"
#include "platform/storage/AesCbc.h"
#include "services/FrolTamberCalls.h"
#include "services/ServicesTest.h"
#include <mutex>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {
// An HTTP server that returns prepared responses for each path, and stores the requests.
class HttpTestServer {
public:
    struct Response {
        int Status = 200;
        std::string Body;
        int ResponseDelayMilliseconds = 0;
    };
    using ResponsesByPath = std::map<std::string, std::vector<Response>>;
    // The responses for a path are used one after the other, and the last one repeatedly.
    void SetResponses(ResponsesByPath answers) {
        const std::lock_guard lock(ResponsesMutex);
        PreparedResponses = std::move(answers);
    }
    std::vector<std::string> Requests() {
        const std::lock_guard lock(ResponsesMutex);
        return Received;
    }

    HttpTestServer() : ListeningSocket(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in place{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
        socklen_t size = sizeof place;
        bind(ListeningSocket, reinterpret_cast<sockaddr*>(&place), size);
        listen(ListeningSocket, 8);
        getsockname(ListeningSocket, reinterpret_cast<sockaddr*>(&place), &size);
        Address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port));
        Server = std::thread([this] { ServeRequests(); });
    }
    ~HttpTestServer() {
        shutdown(ListeningSocket, SHUT_RDWR);
        close(ListeningSocket);
        Server.join();
    }
    std::string Address;

private:
    Response Next(const std::string& request) {
        const std::lock_guard lock(ResponsesMutex);
        Received.push_back(request);
        auto& answers = PreparedResponses[request.substr(5, request.find(' ', 5) - 5)]; // the path, after "POST "
        const Response next = answers.empty() ? Response{404, ""} : answers.front();
        if (answers.size() > 1) answers.erase(answers.begin());
        return next;
    }
    void ServeRequests() {
        for (int line; (line = accept(ListeningSocket, nullptr, nullptr)) >= 0; close(line)) {
            std::string request;
            char bytes[4096];
            size_t head = std::string::npos, length = 0;
            while (head == std::string::npos || request.size() < head + 4 + length) {
                const ssize_t count = recv(line, bytes, sizeof bytes, 0);
                if (count <= 0) break;
                request.append(bytes, static_cast<size_t>(count));
                if (head != std::string::npos) continue;
                head = request.find("\r\n\r\n");
                if (const auto at = request.find("Content-Length: "); at != std::string::npos)
                    length = std::stoul(request.substr(at + 16));
            }
            const Response answer = Next(request);
            std::this_thread::sleep_for(std::chrono::milliseconds(answer.ResponseDelayMilliseconds));
            const std::string reply = "HTTP/1.1 " + std::to_string(answer.Status) +
                                      " x\r\nContent-Length: " + std::to_string(answer.Body.size()) +
                                      "\r\nConnection: close\r\n\r\n" + answer.Body;
            send(line, reply.data(), reply.size(), MSG_NOSIGNAL);
        }
    }
    std::mutex ResponsesMutex; // the server's thread reads `PreparedResponses` and writes `Received` while the test uses them
    ResponsesByPath PreparedResponses;
    std::vector<std::string> Received;
    int ListeningSocket;
    std::thread Server;
};
} // namespace

class Partner : public ServicesTest {
protected:
    HttpTestServer Server;
    Ref<CFrolTamberNetworkManager> Manager;
    void SetUp() override {
        ServicesTest::SetUp();
        RestartServices();
        PlatformServices::Instance()->LoginWithAuthService([](bool) {});
        ASSERT_TRUE(WaitUntil([] { return Inventory::isLoaded; }, 10));
        const auto object = SceneObject::Create("Partner");
        Manager = object->Add<CFrolTamberNetworkManager>();
        Manager->m_ServiceAddress = Server.Address;
        Manager->Keys.staging_secret = "c3RhZ2luZw==";
        Manager->panel_Loading = SceneObject::Create("Waiting");
        object->Add<CNetworkEncryptionCall>();
        object->Add<CNetworkEncryptionCallForEvent>();
        object->Add<CNetworkCreditPointsViaPromoCode>();
        object->Add<CNetwork_StoreAuthLogin>()->TestEnvironmentURL = Server.Address + "/login";
        object->Add<CNetwork_FetchTamberGold>()->TestEnvironmentURL = Server.Address + "/balance";
        AdvanceFrames(2);
    }
    int Cash() { return ZRTCurrency::Instance()->GetUpdatedCurrency(ZRTCurrency::PC); }
};

TEST_F(Partner, TellsTheBalanceAfterTheSignIn) {
    Server.SetResponses({{"/encryption", {{200, R"({"code":200,"msg":"a+b/c="})"}}},
                         {"/login", {{200, R"({"code":200,"longUrl":"https://rewards.cricket.invalid/me"})"}}},
                         {"/balance", {{200, R"({"code":200,"points":"1,250"})", 300}}}});
    Manager->GetEncryptionKey();
    ASSERT_TRUE(WaitInRealTime([&] { return !Manager->m_FrolTamberBalance.empty(); }));
    EXPECT_EQ(Manager->m_FrolTamberBalance, "1,250");
    EXPECT_EQ(Manager->StoreURL, "https://rewards.cricket.invalid/me");
    EXPECT_TRUE(Server.Requests()[1].ends_with("a%2bb%2fc%3d")) << "the token is handed on as it came";
    EXPECT_NE(Server.Requests()[0].find("appiv: c3RhZ2luZw=="), std::string::npos);
    EXPECT_NE(Server.Requests()[0].find(PlayfabManager::PlayfabId), std::string::npos);
}

TEST_F(Partner, PaysWhatACodeIsWorth) {
    const struct {
        std::vector<HttpTestServer::Response> Token, Credit;
        int Cash;
    } cases[] = {{{{200, R"({"code":200,"msg":"t"})"}}, {{200, R"({"code":200,"msg":"Well done","value":5})"}}, 5},
                 {{{200, R"({"code":200,"msg":"t"})"}}, {{500, R"({"code":502,"msg":"Used, but here","value":3})"}}, 3},
                 {{{200, R"({"code":200,"msg":"t"})"}}, {{500, R"({"code":404,"msg":"x","value":3})"}}, 0},
                 {{{200, R"({"code":200,"msg":"t"})"}}, {{200, R"({"code":200,"msg":"x","value":-100})"}}, 0},
                 {{{200, R"({"code":200,"msg":"t"})"}}, {{200, R"({"code":200,"msg":"x","value":99999999999})"}}, 0},
                 {{{200, R"({"code":500})"}}, {{200, R"({"code":200,"value":5})"}}, 0},
                 {{{200, "<html>"}}, {{200, R"({"code":200,"value":5})"}}, 0},
                 {{{503, ""}}, {{200, R"({"code":200,"value":5})"}}, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Token[0].Body + " " + c.Credit[0].Body);
        const int before = Cash();
        Server.SetResponses({{"/encryption", c.Token}, {"/credit-score-name-v2", c.Credit}});
        Manager->ShowLoadingPopup();
        Manager->GetEncryptionKeyForEvent("CODE 1");
        ASSERT_TRUE(WaitInRealTime([&] { return !Manager->panel_Loading->IsActive(); })) << "the player waits for ever";
        AdvanceTime(0.5f);
        EXPECT_EQ(Cash(), before + c.Cash);
    }
}

TEST_F(Partner, MustProveWhoItIs) {
    Manager->m_ServiceAddress = "http://rewards.example.invalid";
    Manager->ShowLoadingPopup();
    Manager->GetEncryptionKeyForEvent("CODE");
    EXPECT_TRUE(WaitInRealTime([&] { return !Manager->panel_Loading->IsActive(); }));
    EXPECT_TRUE(Server.Requests().empty());
}

// The result must be the same as that of "openssl enc -aes-256-cbc".
TEST(AesCbc, WritesWhatAPartnerReads) {
    const std::string key = "AAECAwQFBgcICQoLDA0ODxAREhMUFRYXGBkaGxwdHh8=", vector = "AAECAwQFBgcICQoLDA0ODw==";
    EXPECT_EQ(EncryptCbc(R"({"eventId":3})", key, vector), "wMOziO4tNBXbGuTlGwOSvg==");
    EXPECT_FALSE(EncryptCbc("text", "c2hvcnQ=", vector));
}
