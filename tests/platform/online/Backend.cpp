// Tests of the players' accounts on a real server.
#include "platform/services/Backend.h"

#include "platform/application/Application.h"
#include "platform/online/Identity.h"
#include "platform/online/RecordsJson.h"
#include "platform/online/ServerLink.h"
#include "platform/online/Servers.h"
#include "platform/services/Service.h"

#include <csignal>
#include <filesystem>

class OnlineAccounts : public GameTest {};

TEST_F(OnlineAccounts, AnswerInOrderAlsoWhenWorkersDie) {
    TestServers servers;
    auto& backend = Service<Backend>();
    const auto early = backend.Inventory();
    const auto account = backend.SignIn("Ann's secret");
    const auto title = backend.TitleData(); // title data only fits into one message if it is compressed
    const auto catalogue = backend.Catalogue("Catalog");
    ASSERT_TRUE(WaitInRealTime([&] { return catalogue.IsDone(); }));
    EXPECT_EQ(early.Result().Error, "NotSignedIn");
    ASSERT_TRUE(account.Result());
    EXPECT_GT(title.Result().Value["QuickMatchPlayerData"].size(), 400'000u);
    const auto& goods = catalogue.Result().Value;
    const auto item =
        std::ranges::find_if(goods, [](const auto& sold) { return sold.VirtualCurrencyPrices.contains("GC") && sold.Uses != 0; });
    ASSERT_NE(item, goods.end());

    const std::string group =
        // no secret may be among a process's arguments, because every user of the machine can read them
        std::to_string(servers.ProcessIds[0]);
    EXPECT_EQ(std::system(("pgrep -g " + group + " -f serve > /dev/null && ! pgrep -g " + group + " -f sqlite3://").c_str()), 0);

    const auto before = backend.Inventory();
    ASSERT_TRUE(WaitInRealTime([&] { return before.IsDone(); }));
    // kills only the workers that this test has started
    EXPECT_EQ(std::system(("kill -9 $(pgrep -g " + group + " -x worker)").c_str()), 0);
    const int price = item->VirtualCurrencyPrices.at("GC");
    const auto bought = backend.Buy("Catalog", item->ItemId, "GC", price, "", "purchase");
    const auto paid = backend.ChangeCurrency("GC", -5, {"fee", {}});
    // the game repeats payments whose answer was lost
    backend.Buy("Catalog", item->ItemId, "GC", price, "", "purchase");
    backend.ChangeCurrency("GC", -5, {"fee", {}});
    const auto after = backend.Inventory();
    ASSERT_TRUE(WaitInRealTime([&] { return after.IsDone(); }));
    EXPECT_EQ(bought.Result().Error + paid.Result().Error, "");
    EXPECT_EQ(after.Result().Value.Currencies.at("GC"), before.Result().Value.Currencies.at("GC") - price - 5);
    const auto cheap = backend.Buy("Catalog", item->ItemId, "GC", price - 1);
    ASSERT_TRUE(WaitInRealTime([&] { return cheap.IsDone(); }));
    EXPECT_EQ(cheap.Result().Error, "WrongPrice");
}

// Saves that are waiting must be merged, because one request for each would take long over a slow connection.
TEST_F(OnlineAccounts, TakeManySavesTogetherAndInOrder) {
    TestServers servers;
    auto& backend = Service<Backend>();
    const auto account = backend.SignIn("Eve's secret");
    constexpr int count = 500;
    std::vector<Reply<>> saves;
    for (int i = 0; i < count; ++i)
        saves.push_back(backend.SetUserData({{std::to_string(i), "here"}, {"latest", std::to_string(i)}}));
    const auto paid = backend.ChangeCurrency("GC", -10, {"", {{"latest", "paid"}}});
    backend.SetUserData({{"last", "still on its way"}});
    const auto last = backend.SetUserData({{"last", "here"}});
    const auto all = backend.UserData({});
    ASSERT_TRUE(WaitInRealTime([&] { return all.IsDone(); }));
    for (const auto& save : saves) ASSERT_TRUE(save.IsDone() && save.Result());
    EXPECT_EQ(all.Result().Value.size(), count + 2u);
    EXPECT_EQ(all.Result().Value["latest"], "paid");
    EXPECT_EQ(all.Result().Value["last"], "here");
}

namespace {
struct SilentServer : Online::Transport {
    static inline bool IsUp = true;
    static inline std::map<std::string, int> RequestCounts;
    bool IsConnected() const override { return IsUp; }
    void Publish(const std::string& subject, std::string_view, const std::string&) override {
        ++RequestCounts[subject.substr(subject.rfind('.') + 1)];
    }
    void SubscribeToPeer(const std::string&) override {}
};
} // namespace

// The server may have carried out a request whose answer was lost. To use up an item twice would cost the player another one.
TEST(Requests, AreSentAgainOnlyIfThatDoesNoHarm) {
    Online::ServerLink link("", "Ann's secret",
                            [](const std::string&, Online::Credentials, std::shared_ptr<Online::ReceivedPacketQueue>)
                                -> std::unique_ptr<Online::Transport> { return std::make_unique<SilentServer>(); });
    int failed = 0;
    for (const auto& [request, isRepeatable] : {std::pair("Consume", false), {"Buy", true}})
        link.StartRequest(request, "[]", isRepeatable, [&](const auto& answer) { failed += !answer; });
    for (int second = 0; second < 13; ++second) {
        SilentServer::IsUp = second != 6;
        for (int frame = 0; frame < 10; ++frame) link.Update(0.1);
    }
    EXPECT_EQ(SilentServer::RequestCounts["Consume"], 1);
    EXPECT_GT(SilentServer::RequestCounts["Buy"], 2);
    EXPECT_EQ(failed, 2);
}

// A player may copy the saves to a second machine, so two devices can have the same key.
TEST_F(OnlineAccounts, AnswerEachOfTwoMachinesWhatItHasAsked) {
    TestServers servers;
    std::array<Online::ServerLink, 2> machines{
        {{servers.ServerMachineAddresses[0], "Cid's secret"}, {servers.ServerMachineAddresses[0], "Cid's secret"}}};
    ASSERT_TRUE(WaitInRealTime([&] { return machines[0].IsConnected() && machines[1].IsConnected(); }));
    std::array<std::string, 2> answers;
    for (const auto& [i, request, body] : {std::tuple(0u, "Now", "[]"), {1u, "Statistics", "[[]]"}})
        machines[i].StartRequest(request, body, true,
                                 [&answers, i](std::optional<std::string> answer) { answers[i] = answer.value_or("none"); });
    ASSERT_TRUE(WaitInRealTime([&] {
        for (auto& machine : machines) machine.Update(0.002);
        return !answers[0].empty() && !answers[1].empty();
    }));
    EXPECT_TRUE(Online::DecompressAndParseJson(answers[0])["Value"].is_number()) << answers[0];
    EXPECT_TRUE(Online::DecompressAndParseJson(answers[1])["Value"].is_object()) << answers[1];
}

// A server that is asked too much must answer "Unavailable": after most other errors, the game does not repeat a save.
TEST_F(OnlineAccounts, AreUnavailableToWhoAsksTooMuch) {
    TestServers servers;
    Online::ServerLink machine(servers.ServerMachineAddresses[0], "Dan's secret");
    ASSERT_TRUE(WaitInRealTime([&] { return machine.IsConnected(); }));
    std::map<std::string, int> answers;
    constexpr int questions = 3000;
    int answered = 0;
    for (int i = 0; i < questions; ++i)
        machine.StartRequest("UserData", "[[]]", false, [&](std::optional<std::string> answer) {
            ++answers[Online::DecompressAndParseJson(answer.value_or("{}")).value("Error", "")];
            ++answered;
        });
    ASSERT_TRUE(WaitInRealTime([&] { return machine.Update(0.002), answered == questions; }));
    EXPECT_EQ(answers.size(), 2u) << answers.rbegin()->first;
    EXPECT_GT(answers["Unavailable"], 0);
}

TEST_F(OnlineAccounts, AnswerWhoeverSignsInWhileAnotherStillWaits) {
    TestServers servers;
    auto& backend = Service<Backend>();
    backend.SignIn("Ann's secret"); // gets no answer any more
    backend.ChangeCurrency("GC", -100, {});
    const auto account = backend.SignIn("Bob's secret");
    const auto his = backend.Inventory();
    ASSERT_TRUE(WaitInRealTime([&] { return account.IsDone() && his.IsDone(); }));
    EXPECT_EQ(his.Result().Value.Currencies["GC"], 25000) << "he pays what she has bought";
}

TEST_F(OnlineAccounts, GiveUpAllAtOnceWhileNoServerIsThere) {
    TestServers servers;
    auto& backend = Service<Backend>();
    const auto account = backend.SignIn("Ben's secret");
    ASSERT_TRUE(WaitInRealTime([&] { return account.IsDone(); }));
    ASSERT_TRUE(account.Result());
    servers.Stop(0, SIGKILL);
    std::vector<Reply<Belongings>> questions;
    for (int i = 0; i < 10; ++i) questions.push_back(backend.Inventory());
    ASSERT_TRUE(WaitInRealTime([&] { return questions.front().IsDone(); }, 60));
    for (size_t frames = 0; frames < 3 * questions.size(); ++frames) Application::StepFrame();
    ASSERT_TRUE(questions.back().IsDone()) << "one after the other they would take two minutes";
    EXPECT_EQ(questions.back().Result().Error, "Unavailable");
    servers.Start(0);
    EXPECT_TRUE(WaitInRealTime([&] {
        const auto answer = backend.Inventory();
        return WaitInRealTime([&] { return answer.IsDone(); }) && answer.Result();
    }));
}

// SQLite's write-ahead log must be merged into the main file when the server ends, because players copy only that file as a
// backup.
TEST_F(OnlineAccounts, AreWholeInOneFileOnceTheServerHasEnded) {
    TestServers servers;
    ASSERT_TRUE(WaitInRealTime( // on a busy machine the servers may start too late for the first request
        [] {
            const auto account = Service<Backend>().SignIn("Eve's secret");
            return WaitInRealTime([&] { return account.IsDone(); }) && account.Result();
        },
        120));
    const std::string notYetThere = servers.Folder + "/players.sqlite-wal";
    ASSERT_TRUE(std::filesystem::exists(notYetThere));
    servers.Stop(0, SIGTERM);
    EXPECT_TRUE(WaitInRealTime([&] { return !std::filesystem::exists(notYetThere); }));
}
