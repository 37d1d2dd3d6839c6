// Tests of what the server allows devices to do. They use SQLite, or the PostgreSQL database that the environment variable
// DATABASE names.
#include "server/DeviceRequestHandler.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <random>

#include "GameTest.h"
#include "platform/core/Describe.h"
#include "platform/online/Identity.h"
#include "platform/online/RecordsJson.h"
#include "services/UserStatsKey.h"

namespace fs = std::filesystem;
using Json = nlohmann::json;
using Online::Identity, Online::NatsKeyKind;

class RequestHandlerTest : public testing::Test {
protected:
    fs::path Folder = fs::temp_directory_path() / ("desk-" + std::to_string(getpid()));
    std::vector<std::string> Reported;
    std::unique_ptr<DeviceRequestHandler> Handler;
    const std::string Run =
        std::to_string(getpid()) + std::to_string(std::chrono::steady_clock::now().time_since_epoch().count());
    const Identity Ann{NatsKeyKind::User, "ann" + Run}, Bob{NatsKeyKind::User, "bob" + Run}, Cid{NatsKeyKind::User, "cid" + Run};
    std::string DatabaseAddress() const {
        const char* asked = std::getenv("DATABASE");
        return asked ? asked : "sqlite3://" + (Folder / "players.sqlite").string();
    }
    std::unique_ptr<DeviceRequestHandler> Open() {
        return std::make_unique<DeviceRequestHandler>(DatabaseAddress(), Folder.string(),
                                                      [this](const std::string& line) { Reported.push_back(line); });
    }
    void SetUp() override {
        fs::create_directories(Folder / "catalogues");
        const auto write = [&](const char* name, const char* text) { std::ofstream(Folder / name) << text; };
        write("new_account.json", R"({"Currencies": {"GC": 100, "PC": 1}})");
        write(
            "limits.json",
            R"({"Currencies": {"GC": 50, "PC": 5}, "Gifts": 2, "Matches": 3, "AMatch": {"RUNS": 10, "HIGHEST_RUNS": 10}, "CupWins": 2})");
        write("catalogues/Catalog.json", R"([{"ItemId": "BAT", "VirtualCurrencyPrices": {"GC": 30}, "Uses": 1},
            {"ItemId": "GIFT", "VirtualCurrencyPrices": {"FA": 0}, "Uses": 0, "Bundle": {"BundledVirtualCurrencies": {"GC": 20}}},
            {"ItemId": "PURSE", "VirtualCurrencyPrices": {"PC": 1}, "Uses": 0, "Bundle": {"BundledVirtualCurrencies": {"GC": 20}}},
            {"ItemId": "RIDE", "VirtualCurrencyPrices": {"FA": 0}, "Uses": 1},
            {"ItemId": "VPL_MP_REWARD", "VirtualCurrencyPrices": {"FA": 0}, "Uses": 0, "Bundle": {"BundledVirtualCurrencies": {"GC": 9}}}])");
        fs::create_directories(Folder / "title");
        write("title/WorldCup_2023_All_MatchDetailsAndSetting.json", R"({"LeaderboardId": "WorldCup_7", "matches": [
            {"LeaderboardId": "WorldCup_7_M1", "date": "01-01-2020"}, {"date": "02-01-2020"}, {"date": "03-01-2020"},
            {"LeaderboardId": "WorldCup_7_M4", "date": "01-01-2999"}],
            "finalMatch": {"date": "04-01-2020"}})");
        Handler = Open();
        Ask(Cid, "SignIn"); // turns on SQLite's write-ahead log, as on every server; without it each search waits for the disk
    }
    void TearDown() override {
        Handler.reset();
        fs::remove_all(Folder);
    }
    static void LetADayPass() {
        setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 86400).c_str(), true);
    }
    Json Ask(const Identity& who, const std::string& request, const Json& arguments = Json::array()) {
        // Waits for the next millisecond: it decides who has searched longer, and is part of a room's name.
        if (request == "Seek") usleep(1000);
        const Json answer =
            Online::DecompressAndParseJson(Handler->Answer(who.PublicKey, request, Online::SerializeAndCompressJson(arguments)));
        return answer.contains("Value") ? answer["Value"] : answer["Error"];
    }
    int Coins(const Identity& who) { return Ask(who, "Inventory")["Currencies"]["GC"]; }
};

// The complete title data would take too long over a slow connection, and the game cannot start without it.
TEST_F(RequestHandlerTest, SendsOnlyTheDocumentsThatADeviceLacks) {
    std::ofstream(Folder / "title/News.json") << "[1]";
    const Json all = Ask(Ann, "TitleData"); // a request without digests, as older versions of the game send it
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(Ask(Ann, "TitleData", Json::array({Json::object()})), all);
    Json digests{{"Gone", ""}}, answer = Json::object();
    for (const auto& [name, text] : all.items()) {
        digests[name] = Md5(text.get<std::string>());
        answer[name] = nullptr;
    }
    EXPECT_EQ(Ask(Ann, "TitleData", Json::array({digests})), answer);
    digests["News"] = "an older one";
    answer["News"] = "[1]";
    EXPECT_EQ(Ask(Ann, "TitleData", Json::array({digests})), answer);
}

TEST_F(RequestHandlerTest, DecidesWhatThingsCostAndHowMuchCanBeEarned) {
    Ask(Ann, "SignIn");
    for (const auto& [request, arguments, answer, coins] : std::initializer_list<std::tuple<const char*, Json, Json, int>>{
             {"Buy", {"Catalog", "BAT", "GC", 30, "", "first"}, nullptr, 70},
             {"Buy", {"Catalog", "BAT", "GC", 30, "", "first"}, nullptr, 70}, // repeats a request whose response was lost
             {"Buy", {"Catalog", "BAT", "GC", 20, "", "first"}, nullptr, 70}, // the same after the end of a sale
             {"Buy", {"Catalog", "BAT", "GC", 1, "", "cheap"}, "WrongPrice", 70},
             {"ChangeCurrency", {"GC", 30, "a"}, nullptr, 100},
             // a repeated request is neither paid again nor added to the daily limit again
             {"ChangeCurrency", {"GC", 30, "a"}, nullptr, 100},
             {"ChangeCurrency", {"GC", 21, "b"}, "TooMuch", 100},
             {"Buy", {"Catalog", "GIFT", "FA", 0, "", "g"}, nullptr, 120},
             {"Buy", {"Catalog", "GIFT", "FA", 0, "", "g"}, nullptr, 120},
             // the coins in a free item count towards the daily limit, too
             {"Buy", {"Catalog", "GIFT", "FA", 0, "", "h"}, "TooMuch", 120},
             {"ChangeCurrency", {"GC", -20, "fee"}, nullptr, 100},
             // the fee has made room in the daily limit for this gift
             {"Buy", {"Catalog", "GIFT", "FA", 0, "", "h"}, nullptr, 120},
             {"Buy", {"Catalog", "RIDE", "FA", 0, "", "i"}, nullptr, 120},
             {"Buy", {"Catalog", "RIDE", "FA", 0, "", "j"}, nullptr, 120},
             {"Buy", {"Catalog", "RIDE", "FA", 0, "", "k"}, "TooMuch", 120},
             {"Buy", {"Catalog", "VPL_MP_REWARD", "FA", 0, "", "l"}, "NotPlayed", 120},
             {"ChangeCurrency", {"GC", -121, "d"}, "InsufficientFunds", 120},
             {"ChangeCurrency", {"GC", 99999999999, "e"}, "InvalidParams", 120},
             {"ChangeCurrency", {"PC", 6, "f"}, "TooMuch", 120},
             {"ChangeCurrency", {"XY", 1, "x"}, "InvalidParams", 120},
             // an item with coins counts towards the daily limit even if it costs premium cash
             {"Buy", {"Catalog", "PURSE", "PC", 1, "", "m"}, "TooMuch", 120},
             {"Store", {"NONE"}, "InvalidParams", 120},
             {"Deliver", {"BAT", "j"}, "InvalidParams", 120},
         }) {
        EXPECT_EQ(Ask(Ann, request, arguments), answer) << request << arguments;
        EXPECT_EQ(Coins(Ann), coins) << request << arguments;
    }
    EXPECT_EQ(Coins(Bob), 100);
    EXPECT_EQ(Ask(Ann, "Inventory")["Currencies"].size(), 2u);
    LetADayPass();
    EXPECT_EQ(Ask(Ann, "ChangeCurrency", {"GC", 50, "tomorrow"}), nullptr) << "each day has its own limit";
    // invalid requests must not be logged, because any device could fill the disk with them
    EXPECT_EQ(Reported.size(), 0u) << Reported[0];
}

TEST_F(RequestHandlerTest, BelievesOfStatisticsWhatADayCanBring) {
    for (const auto& [name, claimed, answer, counted] : std::initializer_list<std::tuple<const char*, int, Json, int>>{
             {"RUNS", 25, nullptr, 25},
             {"RUNS", 50, nullptr, 30}, // 10 runs a match and three matches a day are possible
             {"RUNS", 4, nullptr, 4},
             {"RUNS", -1, "InvalidParams", 4},
             {"RUNS", INT32_MIN, "InvalidParams", 4},
             {"HIGHEST_RUNS", 5000, nullptr, 10},
             {"WorldCup_7", 100'900, nullptr, 100'900},
             {"WorldCup_7", 5'001'200, nullptr, 201'200}, // only two wins a day are possible
             {"WorldCup_7", 199'800, nullptr, 199'800},   // 200,000 for two wins, minus 200 for a negative run rate
             {"WorldCup_7", -1, "InvalidParams", 199'800},
             {"WorldCup_7_M1", -150, nullptr, -150},
             {"WorldCup_7_M1", 1'900, nullptr, 1'900},
             {"WorldCup_7_M1", 5'000'000, nullptr, 9'850},
             {"WorldCup_7_M1", INT32_MIN, nullptr, -10'000},
             {"WorldCup_7_M4", 100, "InvalidParams", 0},  // this match is still to come
             {"WorldCup_8", 100'000, "InvalidParams", 0}, // there is no world cup with this number at the moment
             {"OnlineWins", 4, "InvalidParams", 0},       // only the server itself may change these statistics
         }) {
        EXPECT_EQ(Ask(Ann, "SetStatistics", Json::array({{{name, claimed}}})), answer) << name << claimed;
        EXPECT_EQ(Ask(Ann, "Statistics", Json::array({{name}})).value(name, 0), counted) << name << claimed;
    }
}

TEST_F(RequestHandlerTest, ForgetsWhatNobodyCanHaveEarned) {
    const std::string account = Ask(Ann, "SignIn");
    Ask(Ann, "Statistics", Json::array({Json::array()}));
    for (const auto& [name, value, isKept] :
         std::initializer_list<std::tuple<const char*, int, bool>>{{"RUNS", 900, true},
                                                                   {"RUNS", -1, false},
                                                                   {"RUNS", INT32_MAX, false},
                                                                   {"HIGHEST_RUNS", 11, false},
                                                                   {"OnlineWins", 70, true},
                                                                   {"WorldCup_7", 4'700'900, true},
                                                                   {"WorldCup_7_M1", -700, true},
                                                                   {"WorldCup_7_M1", INT32_MAX, false},
                                                                   {"WorldCup_6_M1", INT32_MIN, false}}) {
        Database tables(DatabaseAddress());
        tables.Execute("DELETE FROM statistics WHERE account=:a", {account});
        tables.Execute("INSERT INTO statistics(account, name, value) VALUES(:a,:n,:v)", {account, name, value});
        Handler = Open();
        EXPECT_EQ(Ask(Ann, "Statistics", Json::array({{name}})).size(), isKept) << name << value;
    }
}

TEST_F(RequestHandlerTest, CountsNoMoreWinsThanACupHasHadMatches) {
    std::ofstream(Folder / "limits.json") << R"({"CupWins": 9})";
    Handler = Open();
    EXPECT_EQ(Ask(Ann, "SetStatistics", Json::array({{{"WorldCup_7", 900'800}}})), nullptr);
    // 100'000 stand for one win. Nine wins become four, because the cup has had only three matches and its final so far.
    EXPECT_EQ(Ask(Ann, "Statistics", Json::array({{"WorldCup_7"}})), (Json{{"WorldCup_7", 400'800}}));
}

TEST_F(RequestHandlerTest, TakesEveryStatisticThatTheGameSends) {
    fs::copy_file(fs::path(TestsFolder()).parent_path() / "assets/backend/limits.json", Folder / "limits.json",
                  fs::copy_options::overwrite_existing);
    Handler = Open();
    for (int key = 8; key < 16; ++key) // the second half of `UserStatsKey` has the statistics of online matches
        EXPECT_EQ(Ask(Ann, "SetStatistics", Json::array({{{NameOf(static_cast<UserStatsKey>(key)), 1}}})), nullptr) << key;
    Ask(Ann, "SetStatistics", Json::array({{{"WorldCup_7", 400'800}}}));
    EXPECT_EQ(Ask(Ann, "Statistics", Json::array({{"WorldCup_7"}})), (Json{{"WorldCup_7", 400'800}}))
        << "matches of earlier days stay open";
}

// Neither a few bytes that decompress to megabytes nor an account with too much data may keep the server busy.
TEST_F(RequestHandlerTest, IsNeverHeldUpByOneRequest) {
    const auto took = [&](const std::string& request, const std::string& body) {
        const auto begin = std::clock(); // measures processor time, because a busy machine may make the test wait
        const Json answer = Online::DecompressAndParseJson(Handler->Answer(Ann.PublicKey, request, body));
        EXPECT_EQ(answer.value("Error", ""), "InvalidParams") << request;
        return static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC;
    };
    Ask(Ann, "SignIn");
    for (const std::string& text :
         {std::string(60 << 20, '['), "[\"" + std::string(60 << 20, 'a') + "\"]", std::string(1'000'000, '['),
          "[{\"a\":" + std::string(900'000, '[') + std::string(900'000, ']') + "}]"})
        EXPECT_LT(took("SetUserData", std::string(1, '\0') + Deflate(text)), 1) << text.substr(0, 5);
    // A list of 300,000 numbers is 1 kB of compressed text, but took 50 ms.
    EXPECT_EQ(Ask(Ann, "Now", Json::array({std::vector<int>(300'000)})), "InvalidParams");
    const auto keep = [&](const std::string& key, size_t size) {
        return Ask(Ann, "SetUserData", Json::array({{{key, std::string(size, 'a')}}}));
    };
    EXPECT_EQ(keep("a", 400'000), nullptr);
    EXPECT_EQ(keep("b", 400'000), "TooMuch");
    EXPECT_EQ(keep("a", 10), nullptr);
    EXPECT_EQ(keep("b", 400'000), nullptr);
    // To compress so much can take 100 ms. Hundreds of devices that belong to one account could ask for it.
    EXPECT_EQ(Handler->Answer(Ann.PublicKey, "UserData", "[[]]", false), "");
    EXPECT_EQ(Ask(Ann, "UserData", Json::array({Json::array()})).size(), 2u);
    // PostgreSQL would refuse such a long key, with an error message of the same length
    EXPECT_EQ(keep(std::string(1001, 'k'), 10), "InvalidParams");
}

TEST_F(RequestHandlerTest, ShowsNamesOnOneLine) {
    for (const auto& [given, shown] :
         std::initializer_list<std::pair<const char*, const char*>>{{" Ann  of\nYork\t", "Ann of York"},
                                                                    {"<size=900>Big", "size=900Big"},
                                                                    {"\x01\x7f\u202e\u200b\xff"
                                                                     "Jos\u00e9",
                                                                     "Jos\u00e9"},
                                                                    {"\u0905\u092e\u0930", "\u0905\u092e\u0930"}}) {
        EXPECT_EQ(Ask(Ann, "SetDisplayName", Json::array({given})), nullptr) << given;
        Ask(Ann, "SetStatistics", Json::array({{{"RUNS", 1}}}));
        const Json ranks = Ask(Ann, "LeaderboardAroundMe", {"RUNS", 1});
        ASSERT_EQ(ranks.size(), 1u);
        EXPECT_EQ(ranks[0]["DisplayName"], shown);
    }
    for (const char* blank : {"", "   ", "\n\n", "\u3164\u2800", "\u200b"})
        EXPECT_EQ(Ask(Ann, "SetDisplayName", Json::array({blank})), "InvalidParams");
}

TEST_F(RequestHandlerTest, LinksOnlyWhoAgrees) {
    const Json account = Ask(Ann, "SignIn");
    EXPECT_EQ(Ask(Ann, "Link", {Bob.PublicKey, Online::ToHex(Bob.Sign("link " + Cid.PublicKey))}), "InvalidParams");
    EXPECT_EQ(Ask(Ann, "Link", {Bob.PublicKey, Online::ToHex(Ann.Sign("link " + Ann.PublicKey))}), "InvalidParams");
    EXPECT_EQ(Ask(Ann, "Link", {Bob.PublicKey, "12"}), "InvalidParams");
    EXPECT_EQ(Ask(Ann, "Link", {Bob.PublicKey, Online::ToHex(Bob.Sign("link " + Ann.PublicKey))}), nullptr);
    EXPECT_EQ(Ask(Bob, "SignIn"), account);
    EXPECT_NE(Ask(Cid, "SignIn"), account);
}

TEST_F(RequestHandlerTest, CountsAMatchOnceWhenBothSayTheSame) {
    const Json kind{"kind " + Run, ""};
    EXPECT_EQ(Ask(Ann, "Seek", kind), Json::array());
    const Json guest = Ask(Bob, "Seek", kind), master = Ask(Ann, "Seek", kind);
    ASSERT_EQ(guest.size(), 3u);
    EXPECT_EQ(guest[0], Ann.PublicKey);
    EXPECT_EQ(master, Json({Bob.PublicKey, true, guest[2]}));
    const auto wins = [&](const Identity& who) {
        return Ask(who, "Statistics", Json::array({Json::array({"OnlineMatches", "OnlineWins"})})).dump();
    };
    const Json won{guest[2], "won"}, lost{guest[2], "lost"};
    EXPECT_EQ(Ask(Cid, "ReportMatch", won), "InvalidParams");
    EXPECT_EQ(Ask(Ann, "ReportMatch", won), "");
    EXPECT_EQ(wins(Ann), "{}");
    Ask(Ann, "ReportMatch", lost);                   // only a device's first report counts
    EXPECT_EQ(Ask(Bob, "ReportMatch", lost), "won"); // the response is the opponent's report
    Ask(Bob, "ReportMatch", won);
    Ask(Ann, "ReportMatch", won);
    EXPECT_EQ(wins(Ann), R"({"OnlineMatches":1,"OnlineWins":1})");
    EXPECT_EQ(wins(Bob), R"({"OnlineMatches":1,"OnlineWins":0})");
    const auto prize = [&](const Identity& who, const char* once) {
        return Ask(who, "Buy", {"Catalog", "VPL_MP_REWARD", "FA", 0, "", once});
    };
    for (int sent = 0; sent < 2; ++sent) EXPECT_EQ(prize(Ann, "prize"), nullptr);
    EXPECT_EQ(Coins(Ann), 109);
    EXPECT_EQ(prize(Ann, "another"), "NotPlayed");
    EXPECT_EQ(prize(Cid, "prize"), "NotPlayed");
    EXPECT_EQ(prize(Bob, ""), nullptr); // payments without an idempotency key are allowed, but each match is paid only once
    EXPECT_EQ(prize(Bob, ""), "NotPlayed");
    EXPECT_EQ(Coins(Bob), 109);
    // Cid finds nobody and plays against the AI. His phone may have slept during the search.
    for (int searches = 0; searches < 2; ++searches) {
        Ask(Cid, "Seek", {"other kind " + Run, ""});
        Ask(Cid, "Stop");
        EXPECT_EQ(prize(Cid, "won"), nullptr);
        EXPECT_EQ(prize(Cid, "won again"), "NotPlayed");
    }
}

TEST_F(RequestHandlerTest, BelievesWhoWonWhenTheOtherLostHisLine) {
    const auto counted = [&](const Identity& who) {
        const Json played = Ask(who, "Statistics", Json::array({Json::array({"OnlineMatches", "OnlineWins"})}));
        return std::pair(played.value("OnlineMatches", 0), played.value("OnlineWins", 0));
    };
    for (const auto& [first, second, matches, firstWins, secondWins] :
         std::initializer_list<std::tuple<const char*, const char*, int, int, int>>{{"won", "cut", 1, 1, 0},
                                                                                    {"cut", "won", 2, 1, 1},
                                                                                    {"cut", "cut", 2, 1, 1},
                                                                                    {"won", "won", 2, 1, 1},
                                                                                    {"tied", "cut", 2, 1, 1},
                                                                                    {"cut", "left", 2, 1, 1},
                                                                                    {"tied", "tied", 3, 1, 1},
                                                                                    {"cut", "lost", 4, 2, 1},
                                                                                    {"left", "won", 5, 2, 2},
                                                                                    {"lost", "left", 6, 2, 3}}) {
        Json ann, bob;
        while (ann.empty() || bob.empty())
            for (const auto& [who, meeting] : {std::pair(&Ann, &ann), {&Bob, &bob}})
                if (meeting->empty()) *meeting = Ask(*who, "Seek", {"kind " + Run, ""});
        Ask(Ann, "ReportMatch", {ann[2], first});
        Ask(Bob, "ReportMatch", {bob[2], second});
        EXPECT_EQ(counted(Ann), std::pair(matches, firstWins)) << first << " " << second;
        EXPECT_EQ(counted(Bob), std::pair(matches, secondWins)) << first << " " << second;
    }
    // several matches may wait for their prizes, and none of them is lost
    for (const char* once : {"one", "two", "three"})
        EXPECT_EQ(Ask(Ann, "Buy", {"Catalog", "VPL_MP_REWARD", "FA", 0, "", once}), nullptr) << once;
}

// A game that keeps its accounts on the player's own device gives the account back even without the credential. A server must
// not do that, because the next device may belong to somebody else.
TEST_F(RequestHandlerTest, GivesNobodyAnothersAccount) {
    if (std::getenv("DATABASE")) GTEST_SKIP() << "the tests share it";
    const Json account = Ask(Ann, "SignIn");
    Database("sqlite3://" + (Folder / "players.sqlite").string()).Execute("DELETE FROM credentials");
    EXPECT_NE(Ask(Bob, "SignIn"), account);
}

TEST_F(RequestHandlerTest, SendsNobodyMoreThanHeCanRead) {
    std::mt19937 dice(1);
    std::string text;
    while (text.size() < 300'000) text += static_cast<char>('a' + dice() % 26); // random letters, which cannot be compressed much
    ASSERT_EQ(Ask(Ann, "SetUserData", Json::array({{{"a", text}}})), nullptr);
    const auto ask = [&](const Identity& who) { return Ask(who, "UserData", Json::array({Json::array()})); };
    int refused = 0;
    for (int asked = 0; asked < 40; ++asked) refused += ask(Ann) == "Unavailable";
    EXPECT_GT(refused, 0);
    EXPECT_EQ(ask(Bob), Json::object());
    sleep(1);
    EXPECT_EQ(ask(Ann)["a"], text);
}

// The database driver's messages repeat the values of the statement, so long messages must be cut.
TEST_F(RequestHandlerTest, ReportsNoFaultAtAnyLength) {
    try {
        Database(DatabaseAddress()).Execute("INSERT INTO nowhere VALUES(:a)", {std::string(100'000, 'a')});
        FAIL() << "there is no such table";
    } catch (const DatabaseFault& fault) { EXPECT_LT(std::string(fault.what()).size(), 1000u) << fault.what(); }
}

// Devices must not see error messages of the database, because these contain addresses and user names.
TEST_F(RequestHandlerTest, KeepsItsTroublesToItself) {
    DeviceRequestHandler lost("sqlite3:///proc/no/such/place", Folder.string(),
                              [this](const std::string& line) { Reported.push_back(line); });
    EXPECT_EQ(Online::DecompressAndParseJson(lost.Answer(Ann.PublicKey, "SignIn", "[]")),
              (Json{{"Error", "Unavailable"}, {"Message", "the service does not answer"}}));
    EXPECT_FALSE(Reported.empty());
}

TEST_F(RequestHandlerTest, SaysWhyItsDatabaseDoesNotOpenButNoPassword) {
    for (const auto& [place, word] : std::initializer_list<std::pair<const char*, const char*>>{
             {"postgresql://host=127.0.0.1 port=1 user=cricket password=hidden", "Connection refused"},
             // the space before "password" is missing
             {"postgresql://host=127.0.0.1password=hidden", "PostgreSQL cannot be used"},
             {"postgresql://cricket:hidden@127.0.0.1/cricket", "must look like"},
             {"postgres://host=127.0.0.1 password=hidden", "must look like"},
             {"host=127.0.0.1 password=hidden", "must look like"}}) {
        Reported.clear();
        DeviceRequestHandler(place, Folder.string(), [this](const std::string& line) {
            Reported.push_back(line);
        }).Answer(Ann.PublicKey, "SignIn", "[]");
        ASSERT_EQ(Reported.size(), 1u) << place;
        EXPECT_NE(Reported[0].find(word), std::string::npos) << Reported[0];
        EXPECT_EQ(Reported[0].find("hidden"), std::string::npos) << Reported[0];
    }
}

TEST_F(RequestHandlerTest, NeverLetsTwoOfOneSideMeet) {
    const std::string kind = "league " + Run;
    Ask(Ann, "Seek", {kind, "7"});
    EXPECT_EQ(Ask(Bob, "Seek", {kind, "7"}), Json::array());
    EXPECT_EQ(Ask(Cid, "Seek", {kind, "9"})[0], Ann.PublicKey);
    Ask(Bob, "Stop");
    EXPECT_EQ(Ask(Cid, "Seek", {kind, "9"}), Json::array());
}

// Strangers are devices with invented keys that look for opponents, but do not play.
class FakeOpponentsTest : public RequestHandlerTest {
protected:
    const Json Kind{"crowd " + Run, ""};
    std::vector<std::unique_ptr<Identity>> SearchingStrangers;
    void AddStrangersAndRequestMatches(int newStrangerCount) {
        for (int i = 0; i < newStrangerCount; ++i)
            SearchingStrangers.push_back(
                std::make_unique<Identity>(NatsKeyKind::User, "stranger " + std::to_string(SearchingStrangers.size()) + Run));
        for (const auto& stranger : SearchingStrangers) Ask(*stranger, "Seek", Kind);
    }
    void AdvanceTime(int seconds) {
        Database tables(DatabaseAddress());
        tables.Begin(false);
        for (const char* change : {"meetings SET time=time-:t", "vain SET time=time-:t",
                                   // paired devices keep their `since`, because it is part of their room's name
                                   "waiting SET since=since-:t WHERE other IS NULL"})
            tables.Execute(std::string("UPDATE ") + change, {seconds * 1000LL});
        tables.Commit();
    }
    Json SearchUntilPaired(const Identity& who) {
        for (int tries = 0; tries < 30; ++tries) {
            if (const Json met = Ask(who, "Seek", Kind); met.size() == 3) return met;
            AddStrangersAndRequestMatches(0);
            AdvanceTime(1);
        }
        ADD_FAILURE() << "nobody comes";
        return {"", false, ""};
    }
    void PlayMatch(const Identity& one, const Identity& other) {
        const Json kind{"match " + Run, ""};
        Ask(one, "Seek", kind);
        const Json room = Ask(other, "Seek", kind)[2];
        Ask(one, "Seek", kind);
        AdvanceTime(100);
        Ask(one, "ReportMatch", {room, "won"});
        Ask(other, "ReportMatch", {room, "lost"});
    }
    void BeginNextDay() { Database(DatabaseAddress()).Execute("UPDATE played SET time=time-:d", {86'400'001}); }
};
TEST_F(FakeOpponentsTest, BringsThoseTogetherWhoWantToPlay) {
    AddStrangersAndRequestMatches(11);
    for (const bool havePlayed : {false, true}) {
        if (havePlayed) PlayMatch(Ann, Bob), BeginNextDay();
        for (const Identity* who : {&Ann, &Bob}) Ask(*who, "MetInVain", {SearchUntilPaired(*who)[2], false});
        EXPECT_EQ(Ask(Ann, "Seek", Kind), Json::array());
        AddStrangersAndRequestMatches(10); // ten strangers with new keys, whom nobody has reported yet
        EXPECT_EQ(Ask(Bob, "Seek", Kind)[0], Ann.PublicKey) << havePlayed;
        EXPECT_EQ(Ask(Ann, "Seek", Kind)[0], Bob.PublicKey) << havePlayed;
        AdvanceTime(600);
    }
}
TEST_F(FakeOpponentsTest, LeadsAwayFromOneWhoOnlySaysGoodbye) {
    AddStrangersAndRequestMatches(1);
    for (int times = 0; times < 3; ++times)
        for (const Identity* who : {&Ann, &Bob}) {
            const Json room = SearchUntilPaired(*who)[2];
            Ask(*who, "MetInVain", {room, true});
            Ask(*SearchingStrangers[0], "MetInVain",
                {room, true}); // the stranger also reports the player, which must not change anything
            AdvanceTime(10);   // the player reads the message about the lost opponent, and searches again
        }
    AddStrangersAndRequestMatches(0);
    EXPECT_EQ(Ask(Ann, "Seek", Kind), Json::array());
    EXPECT_EQ(Ask(Bob, "Seek", Kind)[0], Ann.PublicKey);
}
// Each device searches once a second. One that is paired with a stranger searches again after nine seconds.
TEST_F(FakeOpponentsTest, LetsTwoMeetWithinAMinute) {
    PlayMatch(Ann, Cid); // Bob has not played yet, so he is not trusted
    BeginNextDay();
    AddStrangersAndRequestMatches(30);
    for (const int later : {0, 4, 8}) {
        struct {
            const Identity* Who;
            int Back;
            Json Room;
        } players[]{{&Ann, 0, nullptr}, {&Bob, later, nullptr}};
        bool areTogether = false;
        for (int second = 0; second < 60 && !areTogether; ++second) {
            for (auto& [who, back, room] : players) {
                if (second < back) continue;
                if (!room.is_null()) Ask(*who, "MetInVain", {std::exchange(room, nullptr), false});
                const Json met = Ask(*who, "Seek", Kind);
                if (met.size() != 3) continue;
                areTogether = areTogether || met[0] == Ann.PublicKey || met[0] == Bob.PublicKey;
                room = met[2];
                back = second + 9;
            }
            AddStrangersAndRequestMatches(0);
            AdvanceTime(1);
        }
        EXPECT_TRUE(areTogether) << later;
        AdvanceTime(600);
    }
}
TEST_F(FakeOpponentsTest, IsNotHeldUpByOneWhoHasMetThousandsInVain) {
    AddStrangersAndRequestMatches(1);
    Database(DatabaseAddress())
        .Execute(
            "INSERT INTO vain(device, room, other, time) WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i+1 "
            "FROM n WHERE i<50000) SELECT CAST(:d AS TEXT), 'room '||i, 'other '||i, CAST(:t AS BIGINT) FROM n",
            {SearchingStrangers[0]->PublicKey,
             std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count()});
    const auto begin = std::clock(); // measures processor time, because a busy machine may make the test wait
    for (int asked = 0; asked < 20; ++asked) {
        AddStrangersAndRequestMatches(0);
        Ask(Ann, "Seek", Kind);
        Ask(Ann, "Stop");
    }
    EXPECT_LT(static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC, 0.3);
}
TEST_F(FakeOpponentsTest, IsNotTrustedForMatchesOfTheSameDay) {
    PlayMatch(Ann, Bob);
    BeginNextDay();
    AddStrangersAndRequestMatches(10);
    for (int i = 0; i < 10; i += 2) PlayMatch(*SearchingStrangers[i], *SearchingStrangers[i + 1]);
    AddStrangersAndRequestMatches(0);
    for (const Identity* who : {&Ann, &Bob}) Ask(*who, "MetInVain", {SearchUntilPaired(*who)[2], false});
    EXPECT_EQ(Ask(Ann, "Seek", Kind), Json::array());
    AddStrangersAndRequestMatches(0);
    EXPECT_EQ(Ask(Bob, "Seek", Kind)[0], Ann.PublicKey);
}
TEST_F(FakeOpponentsTest, BelievesNoneOfThemAboutWhoHasPlayed) {
    PlayMatch(Ann, Bob);
    BeginNextDay();
    AddStrangersAndRequestMatches(11);
    for (const Identity* who : {&Ann, &Bob}) {
        const Json met = SearchUntilPaired(*who);
        for (const auto& stranger : SearchingStrangers) Ask(*stranger, "MetInVain", {met[2], false});
        Ask(*who, "MetInVain", {met[2], false});
    }
    EXPECT_EQ(Ask(Ann, "Seek", Kind), Json::array());
    AddStrangersAndRequestMatches(0); // by now, some strangers have also reported that their opponents did not play
    EXPECT_EQ(Ask(Bob, "Seek", Kind)[0], Ann.PublicKey);
}
TEST_F(FakeOpponentsTest, LeadsTwoToEachOtherAgainWhenNobodyElseIsThere) {
    for (const bool hasSaidGoodbye : {true, false}) { // whether the opponent has left, or only had a slow connection
        Ask(Ann, "Seek", Kind);
        const Json room = Ask(Bob, "Seek", Kind)[2];
        Ask(Ann, "Seek", Kind);
        for (const Identity* who : {&Ann, &Bob}) Ask(*who, "MetInVain", {room, hasSaidGoodbye});
    }
    for (const Identity* who : {&Ann, &Bob}) EXPECT_EQ(Ask(*who, "Seek", Kind), Json::array());
    AdvanceTime(13);
    EXPECT_EQ(Ask(Bob, "Seek", Kind)[0], Ann.PublicKey);
}

TEST_F(RequestHandlerTest, LetsPlayersChooseWhomTheyMeet) {
    const std::string kind = "open " + Run;
    const auto rooms = [&](const Identity& who) { return Ask(who, "OpenRooms", Json::array({kind})); };
    const Json ann = Ask(Ann, "Seek", {kind, "", "own"});
    ASSERT_EQ(ann.size(), 1u);
    EXPECT_EQ(Ask(Ann, "Seek", {kind, "", "own"}), ann);
    EXPECT_EQ(Ask(Bob, "Seek", {kind, ""}), Json::array()) << "she waits for who chooses her";
    EXPECT_EQ(rooms(Ann).size(), 1u); // Ann sees Bob's room, but not her own
    const Json open = rooms(Cid);
    ASSERT_EQ(open.size(), 2u);
    EXPECT_EQ(open[0], ann[0]);
    EXPECT_EQ(Ask(Cid, "Seek", {kind, "", "Match 1"}), Json::array());
    EXPECT_EQ(rooms(Ann).size(), 1u) << "who joins by name does not wait";
    const Json cid = Ask(Cid, "Seek", {kind, "", ann[0]});
    ASSERT_EQ(cid.size(), 3u);
    EXPECT_EQ(cid[0], Ann.PublicKey);
    EXPECT_EQ(Ask(Bob, "Seek", {kind, "", ann[0]}), Json::array()) << "somebody was quicker";
    EXPECT_EQ(Ask(Ann, "Seek", {kind, "", "own"}), Json({Cid.PublicKey, true, cid[2]}));

    const Json again = Ask(Ann, "Seek", {kind, "", "own"});
    Ask(Bob, "Seek", {kind, ""});
    // Bob is paired with Cid now, but does not know it yet and chooses Ann's room
    EXPECT_EQ(Ask(Cid, "Seek", {kind, ""})[0], Bob.PublicKey);
    EXPECT_EQ(Ask(Bob, "Seek", {kind, "", again[0]})[0], Ann.PublicKey);
}

// The log must stay short and readable, whatever devices send.
TEST_F(RequestHandlerTest, LogsErrorsOfPlayersGames) {
    Ask(Ann, "WriteEvent", {"store_opened", "{}"});
    EXPECT_TRUE(Reported.empty());
    for (int i = 0; i < 20; ++i)
        Ask(Ann, "WriteEvent", {"c_error", "1.0 3445201b: no ball\nworker: \x1b[2J\xc3\xa9" + std::string(9000, 'x')});
    ASSERT_EQ(Reported.size(), 1u) << "each error is logged once a day";
    EXPECT_TRUE(Reported[0].starts_with("error in a player's game, 1.0 3445201b: no ball?worker: ?[2J??xxx")) << Reported[0];
    EXPECT_LT(Reported[0].size(), 500u);
    for (int i = 0; i < 1100; ++i) Ask(Bob, "WriteEvent", {"c_error", std::to_string(i)});
    EXPECT_EQ(Reported.size(), 1000u);
    LetADayPass();
    Ask(Ann, "WriteEvent", {"c_error", "no bat"});
    EXPECT_EQ(Reported.back(), "error in a player's game, no bat");
}

// The environment variable MALFORMED sets the number of random requests. A million takes some minutes.
TEST_F(RequestHandlerTest, AnswersWhateverComesAndChangesNothing) {
    Ask(Ann, "SignIn");
    Ask(Ann, "SetUserData", Json::array({{{"key", "value"}}}));
    const auto all = [&] {
        return Ask(Ann, "Inventory").dump() + Ask(Ann, "UserData", Json::array({Json::array()})).dump() +
               Ask(Ann, "Statistics", Json::array({Json::array()})).dump();
    };
    const std::string before = all();
    std::mt19937 chance(7);
    const auto below = [&](size_t count) { return chance() % count; };
    const std::array requests{"SignIn",
                              "Link",
                              "SetDisplayName",
                              "UserData",
                              "SetUserData",
                              "Statistics",
                              "SetStatistics",
                              "Leaderboard",
                              "Buy",
                              "Store",
                              "Catalogue",
                              "Consume",
                              "ChangeCurrency",
                              "ReportMatch",
                              "LeaderboardAroundMe",
                              "WriteEvent",
                              "",
                              "'; DROP TABLE accounts; --"};
    const std::array pieces{"[",       "]",
                            "{",       "}",
                            ",",       ":",
                            "\"GC\"",  "\"Catalog\"",
                            "\"BAT\"", "\"'; DELETE FROM accounts; --\"",
                            "1e999",   "-1",
                            "null",    "\"",
                            "\\",      "99999999999999999999",
                            "\xff",    "[[",
                            "\"key\"", "0.5",
                            "true"};
    const char* asked = std::getenv("MALFORMED");
    const int count = asked ? std::atoi(asked) : 20'000;
    for (int i = 0; i < count; ++i) {
        std::string body;
        for (size_t piece = below(12); piece > 0; --piece) body += pieces[below(pieces.size())];
        if (below(10) == 0) body = std::string(1, '\0') + (below(2) ? Deflate(body) : body);
        if (below(2))
            body = R"([{"a":[1]},)" + std::string(pieces[below(pieces.size())]) + "," + std::to_string(below(9)) +
                   "]"; // no valid request begins with an object like {"a":[1]}
        if (const Json given = Json::parse(body, nullptr, false); given.is_array() && !given.empty() && !given[0].is_object())
            continue;
        const std::string answer = Handler->Answer(Ann.PublicKey, requests[below(requests.size())], body);
        ASSERT_TRUE(Online::DecompressAndParseJson(answer).is_object()) << body;
    }
    EXPECT_EQ(all(), before);
    EXPECT_EQ(Reported.size(), 0u) << Reported[0];
}
