// Tests of the players' accounts. They use SQLite, or the PostgreSQL database that the environment variable DATABASE names. The
// script tests/with-postgres runs them with PostgreSQL.
#include "platform/accounts/Accounts.h"

#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "platform/accounts/Database.h"

namespace fs = std::filesystem;

class AccountsTest : public testing::Test {
protected:
    fs::path Folder = fs::temp_directory_path() / ("accounts-" + std::to_string(getpid()));
    std::string DatabaseAddress;
    std::vector<std::string> Reported;
    std::unique_ptr<Accounts> TestedAccounts;
    void SetUp() override {
        fs::remove_all(Folder);
        fs::create_directories(Folder / "catalogues");
        fs::create_directories(Folder / "stores");
        const auto write = [&](const char* name, const char* text) { std::ofstream(Folder / name) << text; };
        write("new_account.json", R"({"Currencies": {"GC": 1000, "PC": 10}, "Items": [{"Item": "CAP"}]})");
        write("catalogues/Catalog.json",
              R"([{"ItemId": "CAP"}, {"ItemId": "BAT", "ItemClass": "Gear", "VirtualCurrencyPrices": {"GC": 30, "PC": 2}},
            {"ItemId": "BALLS", "VirtualCurrencyPrices": {"GC": 5}, "Uses": 3}, {"ItemId": "PRIZE", "VirtualCurrencyPrices": {"FA": 0}, "Uses": 0,
            "Bundle": {"BundledVirtualCurrencies": {"GC": 7}, "BundledItems": ["BAT", "BALLS"]}}, {"ItemId": "KNOT", "VirtualCurrencyPrices": {"GC": 1},
            "Bundle": {"BundledItems": ["KNOT"]}}, {"ItemId": "CHEST", "VirtualCurrencyPrices": {"RM": 99}, "Uses": 0,
            "Bundle": {"BundledVirtualCurrencies": {"PC": 50}}}, {"wrong": 1}])");
        write("stores/Sale.json", R"([{"ItemId": "BAT", "VirtualCurrencyPrices": {"GC": 20}},
            {"ItemId": "PRIZE", "VirtualCurrencyPrices": {"GC": 1}, "Begins": "01-01-2999 00:00:00"},
            {"From": "01-01-2020", "Days": 1, "Repeat": {"ItemId": "BALLS", "VirtualCurrencyPrices": {"GC": 1}, "CustomData": {"Ends": "<0 dd-MM-yyyy HH:mm:ss>"}}}])");
        const char* asked = std::getenv("DATABASE");
        DatabaseAddress = asked ? asked : "sqlite3://" + (Folder / "players.sqlite").string();
        Restart();
    }
    void TearDown() override {
        TestedAccounts.reset();
        fs::remove_all(Folder);
    }
    void Restart() {
        TestedAccounts.reset();
        TestedAccounts = std::make_unique<Accounts>(DatabaseAddress, Folder.string(),
                                                    [this](const std::string& line) { Reported.push_back(line); });
    }
    // Returns a credential that no other test uses, because all tests share the PostgreSQL database.
    std::string UniqueCredential(const std::string& name) {
        return name + std::to_string(getpid()) + testing::UnitTest::GetInstance()->current_test_info()->name();
    }
    // Lists what the account owns, for example "GC 1000 PC 10 CAP BALLS*3".
    std::string InventoryAsText(const std::string& account) {
        const Belongings owned = TestedAccounts->Inventory(account);
        std::string text;
        for (const auto& [code, amount] : owned.Currencies) text += code + " " + std::to_string(amount) + " ";
        for (const OwnedItem& item : owned.Items)
            text += item.ItemId + (item.RemainingUses ? "*" + std::to_string(*item.RemainingUses) : "") + " ";
        return text;
    }
    static std::string RefusalErrorOf(const std::function<void()>& request) {
        try {
            request();
        } catch (const RequestRefusedError& refusal) { return refusal.Error; }
        return "";
    }
};

// A server that hangs may carry out an old save at the same time as a newer one.
TEST_F(AccountsTest, TheNewerOfTwoSavesAtTheSameTimeStays) {
    const std::string ann = TestedAccounts->SignIn(UniqueCredential("ann"));
    Accounts other(DatabaseAddress, Folder.string(), [](const std::string&) {});
    for (int number = 1; number < 400; number += 2) {
        const auto save = [&](Accounts& at, int which) {
            RefusalErrorOf(
                [&] { at.SetUserData(ann, {{SaveNumberKey, std::to_string(which)}, {"cup", std::to_string(which)}}); });
        };
        std::jthread newer([&] { save(other, number + 1); });
        save(*TestedAccounts, number);
        newer.join();
        ASSERT_EQ(TestedAccounts->UserData(ann, {"cup"})["cup"], std::to_string(number + 1));
    }
}

TEST_F(AccountsTest, GoodsHaveTheirPriceAndArePaidOnce) {
    const std::string ann = TestedAccounts->SignIn(UniqueCredential("ann"));
    EXPECT_EQ(TestedAccounts->SignIn(UniqueCredential("ann")), ann);
    ASSERT_EQ(InventoryAsText(ann), "GC 1000 PC 10 CAP ");
    struct Case {
        const char *Catalogue, *Item, *Currency;
        int Price;
        const char *Store, *IdempotencyKey, *Error, *InventoryAfter;
    };
    for (const Case& c : {Case{"Catalog", "BAT", "GC", 0, "", "", "WrongPrice", "GC 1000 PC 10 CAP "},
                          {"Catalog", "BAT", "GC", 20, "", "", "WrongPrice", "GC 1000 PC 10 CAP "},
                          {"Catalog", "BAT", "XX", 0, "", "", "WrongPrice", "GC 1000 PC 10 CAP "},
                          {"Catalog", "BAT", "FA", 0, "", "", "WrongPrice", "GC 1000 PC 10 CAP "},
                          {"Catalog", "CHEST", "RM", 99, "", "", "WrongPrice", "GC 1000 PC 10 CAP "},
                          {"Catalog", "NONE", "GC", 0, "", "", "ItemNotFound", "GC 1000 PC 10 CAP "},
                          {"../stores/Sale", "BAT", "GC", 20, "", "", "InvalidParams", "GC 1000 PC 10 CAP "},
                          // this bundle contains itself, so the purchase must be undone
                          {"Catalog", "KNOT", "GC", 1, "", "", "InvalidParams", "GC 1000 PC 10 CAP "},
                          // this offer has ended, so it cannot be bought
                          {"Catalog", "BALLS", "GC", 1, "Sale", "", "ItemNotFound", "GC 1000 PC 10 CAP "},
                          // this offer begins in the future, so it cannot be bought yet
                          {"Catalog", "PRIZE", "GC", 1, "Sale", "", "ItemNotFound", "GC 1000 PC 10 CAP "},
                          {"Catalog", "BAT", "GC", 20, "Sale", "one", "", "GC 980 PC 10 CAP BAT "},
                          // repeats a request whose response was lost: it must not be charged again
                          {"Catalog", "BAT", "GC", 20, "Sale", "one", "", "GC 980 PC 10 CAP BAT "},
                          {"Catalog", "BAT", "PC", 2, "", "two", "AlreadyOwned", "GC 980 PC 10 CAP BAT "},
                          {"Catalog", "BALLS", "GC", 5, "", "three", "", "GC 975 PC 10 CAP BAT BALLS*3 "},
                          {"Catalog", "BALLS", "GC", 5, "", "four", "", "GC 970 PC 10 CAP BAT BALLS*3 BALLS*3 "},
                          {"Catalog", "PRIZE", "FA", 0, "", "five", "", "GC 977 PC 10 CAP BAT BALLS*3 BALLS*3 BALLS*3 "}}) {
        EXPECT_EQ(RefusalErrorOf(
                      [&] { TestedAccounts->Buy(ann, c.Catalogue, c.Item, c.Currency, c.Price, c.Store, c.IdempotencyKey); }),
                  c.Error)
            << c.Item << c.Price;
        EXPECT_EQ(InventoryAsText(ann), c.InventoryAfter) << c.Item << " for " << c.Price << " " << c.Currency;
    }
    for (int sent = 0; sent < 2; ++sent) TestedAccounts->DeliverPurchase(ann, "CHEST", "paid");
    EXPECT_EQ(RefusalErrorOf([&] { TestedAccounts->DeliverPurchase(ann, "BAT", "not for money"); }), "WrongPrice");
    // User data that is sent with a payment must be saved together with it, or not at all.
    const auto cup = [&] { return TestedAccounts->UserData(ann, {"cup"})["cup"]; };
    TestedAccounts->ChangeCurrency(ann, "GC", -977, {"fee", {{"cup", "entered"}}});
    TestedAccounts->SetUserData(ann, {{"cup", "under way"}});
    TestedAccounts->ChangeCurrency(ann, "GC", -977, {"fee", {{"cup", "entered"}}}); // repeats a request whose response was lost
    EXPECT_EQ(cup(), "under way");
    EXPECT_EQ(RefusalErrorOf([&] { TestedAccounts->ChangeCurrency(ann, "GC", -1, {"", {{"cup", "another"}}}); }),
              "InsufficientFunds");
    EXPECT_EQ(cup(), "under way");
    TestedAccounts->ChangeCurrency(ann, "GC", INT32_MAX, {});
    TestedAccounts->ChangeCurrency(ann, "GC", 1, {});
    EXPECT_EQ(TestedAccounts->Inventory(ann).Currencies, (Amounts{{"GC", INT32_MAX}, {"PC", 60}}));

    const std::string balls = TestedAccounts->Inventory(ann).Items.back().ItemInstanceId,
                      bob = TestedAccounts->SignIn(UniqueCredential("bob"));
    EXPECT_EQ(RefusalErrorOf([&] { TestedAccounts->ConsumeItem(bob, balls, 1); }), "ItemNotFound");
    EXPECT_EQ(RefusalErrorOf([&] { TestedAccounts->ConsumeItem(ann, balls, 4); }), "ItemNotFound");
    EXPECT_EQ(RefusalErrorOf([&] { TestedAccounts->ConsumeItem(ann, balls, 0); }), "InvalidParams");
    TestedAccounts->ConsumeItem(ann, balls, 3);
    EXPECT_EQ(TestedAccounts->Inventory(ann).Items.size(), 4u);
    // accounts do not disturb each other, even if they use the same idempotency keys
    EXPECT_EQ(InventoryAsText(bob), "GC 1000 PC 10 CAP ");
    EXPECT_EQ(Reported.size(), 1u); // only the invalid item in the catalogue is reported
}

TEST_F(AccountsTest, PlayersAreToldApartAndRanked) {
    const std::string runs = UniqueCredential("runs"), word = "it's \"two\" \xc3\xa4; DROP TABLE accounts";
    std::vector<std::string> players;
    for (int i = 0; i < 6; ++i) {
        players.push_back(TestedAccounts->SignIn(UniqueCredential("player" + std::to_string(i))));
        TestedAccounts->SetDisplayName(players.back(), "P" + std::to_string(i));
        TestedAccounts->SetStatistics(players.back(), {{runs, 10 * (i / 2)}, {"other", i}});
        TestedAccounts->SetUserData(players.back(), {{"k", word + std::to_string(i)}, {"l", ""}});
    }
    TestedAccounts->SetStatistics(players[0], {{runs, 100}});
    Restart();
    EXPECT_EQ(TestedAccounts->UserData(players[3], {"k", "none"}), (Texts{{"k", word + "3"}}));
    EXPECT_EQ(TestedAccounts->UserData(players[3], {}).size(), 2u);
    EXPECT_EQ(TestedAccounts->Statistics(players[0], {}), (Amounts{{runs, 100}, {"other", 0}}));
    const auto told = [](const std::vector<Rank>& ranks) {
        std::string text;
        for (const Rank& rank : ranks) text += std::to_string(rank.Position) + ":" + std::to_string(rank.Value) + " ";
        return text;
    };
    EXPECT_EQ(told(TestedAccounts->Leaderboard(runs, 0, 100)), "0:100 1:20 2:20 3:10 4:10 5:0 ");
    EXPECT_EQ(told(TestedAccounts->Leaderboard(runs, 4, 10)), "4:10 5:0 ");
    EXPECT_EQ(TestedAccounts->Leaderboard(runs, 0, 1)[0].DisplayName, "P0");
    EXPECT_EQ(told(TestedAccounts->LeaderboardAround(players[1], runs, 3)), "4:10 5:0 ") << "the last has nobody below";
    std::ofstream(Folder / "rivals.json") << R"([{"Name": "Zed", "Statistics": {")" << runs
                                          << R"(": 15}}, {"Name": "Yan", "Statistics": {")" << runs << R"(": 200}}])";
    Restart();
    EXPECT_EQ(told(TestedAccounts->Leaderboard(runs, 0, 100)), "0:200 1:100 2:20 3:20 4:15 5:10 6:10 7:0 ");
    EXPECT_EQ(told(TestedAccounts->Leaderboard(runs, 3, 3)), "3:20 4:15 5:10 ");
    EXPECT_EQ(told(TestedAccounts->LeaderboardAround(players[1], runs, 1)), "7:0 ");

    Texts empty; // the number of keys must be limited as well as their size, because each one takes time to read
    for (int i = 0; i < 6000; ++i) empty[std::to_string(i)] = "";
    TestedAccounts->SetUserData(players[0], empty);
    TestedAccounts->SetDailyLimits({});
    EXPECT_EQ(RefusalErrorOf([&] { TestedAccounts->SetUserData(players[1], empty); }), "TooMuch");

    TestedAccounts->Link(players[0], UniqueCredential("second device"));
    EXPECT_EQ(TestedAccounts->SignIn(UniqueCredential("second device")), players[0]);
    EXPECT_EQ(RefusalErrorOf([&] { TestedAccounts->Link(players[1], UniqueCredential("second device")); }),
              "LinkedAccountAlreadyClaimed");
}

// Kills the program at random moments, and checks that each purchase was made exactly once. For 1,000 kills: KILLS=1000
// build/tests --gtest_filter='AccountsTest.*Killed*'
TEST_F(AccountsTest, AgreeWhereverTheProgramIsKilled) {
    const std::string ann = TestedAccounts->SignIn(UniqueCredential("ann"));
    TestedAccounts->ChangeCurrency(ann, "GC", 1000000, {});
    TestedAccounts.reset(); // a database connection must not be shared with the child process
    const char* asked = std::getenv("KILLS");
    const int kills = asked ? std::atoi(asked) : 25;
    // `sent` counts purchases, `lost` those whose response has not arrived.
    int sent = 0, lost = 0;
    for (int kill = 0; kill < kills; ++kill) {
        std::array<int, 2> told;
        ASSERT_EQ(pipe(told.data()), 0);
        const pid_t child = fork();
        if (child == 0) {
            Restart();
            // the child process writes a letter to the pipe before each purchase, and another one after it
            for (int number = sent;; ++number) {
                const std::string once = "purchase " + std::to_string(number);
                if (write(told[1], "?", 1) != 1) _exit(1);
                TestedAccounts->Buy(ann, "Catalog", "BALLS", "GC", 5, "", once);
                if (write(told[1], "!", 1) != 1) _exit(1);
            }
        }
        close(told[1]);
        char word = 0; // waits until the child process has started
        ASSERT_EQ(read(told[0], &word, 1), 1);
        usleep(static_cast<useconds_t>(std::rand() % 20000));
        ::kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        int questions = 1, answers = 0;
        while (read(told[0], &word, 1) == 1) ++(word == '?' ? questions : answers);
        close(told[0]);
        Restart();
        const auto count = [&] { return static_cast<int>(TestedAccounts->Inventory(ann).Items.size()) - 1; };
        EXPECT_GE(count(), sent + answers) << "what was answered is there";
        EXPECT_LE(count(), sent + questions);
        sent += questions;
        lost += questions - answers;
        if (questions > answers)
            // repeats the last purchase, as the game does after a lost response
            TestedAccounts->Buy(ann, "Catalog", "BALLS", "GC", 5, "", "purchase " + std::to_string(sent - 1));
        ASSERT_EQ(count(), sent) << "after kill " << kill;
        ASSERT_EQ(TestedAccounts->Inventory(ann).Currencies["GC"], 1001000 - 5 * sent) << "after kill " << kill;
        TestedAccounts.reset();
    }
    RecordProperty("purchases", sent);
    EXPECT_GT(lost, 0);
}

// --- SQLite files that are old or damaged

class OldOrDamagedDatabaseTest : public AccountsTest {
protected:
    std::string File = (Folder / "players.sqlite").string();
    void SetUp() override {
        if (std::getenv("DATABASE")) GTEST_SKIP() << "a matter of SQLite";
        AccountsTest::SetUp();
    }
    void TearDown() override {
        if (!std::getenv("DATABASE")) AccountsTest::TearDown();
    }
    void Run(const std::string& text) {
        TestedAccounts.reset();
        sqlite3* data = nullptr;
        sqlite3_open(File.c_str(), &data);
        char* error = nullptr;
        sqlite3_exec(data, text.c_str(), nullptr, nullptr, &error);
        ASSERT_EQ(error, nullptr) << error;
        sqlite3_close(data);
        Restart();
    }
};

TEST_F(OldOrDamagedDatabaseTest, OlderOnesMoveOver) {
    Run("CREATE TABLE accounts(id TEXT PRIMARY KEY, name TEXT NOT NULL DEFAULT '');"
        "CREATE TABLE credentials(digest TEXT PRIMARY KEY, account TEXT NOT NULL);"
        "CREATE TABLE userdata(account TEXT, key TEXT, value TEXT, PRIMARY KEY(account, key));"
        "CREATE TABLE statistics(account TEXT, name TEXT, value INTEGER, PRIMARY KEY(account, name));"
        "CREATE TABLE currencies(account TEXT, code TEXT, amount INTEGER, PRIMARY KEY(account, code));"
        "CREATE TABLE items(instance INTEGER PRIMARY KEY AUTOINCREMENT, account TEXT, item TEXT, class TEXT, name TEXT, "
        "catalogue TEXT, "
        "parent TEXT, uses INTEGER);"
        "CREATE TABLE events(account TEXT, time INTEGER, name TEXT, body TEXT);"
        "INSERT INTO accounts VALUES('A1','Ann'); INSERT INTO credentials VALUES('c','A1'); INSERT INTO userdata "
        "VALUES('A1','k','v');"
        "INSERT INTO statistics VALUES('A1','runs',7); INSERT INTO currencies VALUES('A1','GC',55);"
        "INSERT INTO items VALUES(9,'A1','BALLS','','','Catalog','',2),(10,'A1','BAT','Gear','Bat','Catalog','',NULL);"
        "INSERT INTO events VALUES('A1',5,'e','b')");
    for (int start = 0; start < 2; ++start) {
        ASSERT_EQ(TestedAccounts->SignIn("c"), "A1");
        EXPECT_EQ(InventoryAsText("A1"), "GC 55 BALLS*2 BAT ");
        EXPECT_EQ(TestedAccounts->UserData("A1", {}), (Texts{{"k", "v"}}));
        EXPECT_EQ(TestedAccounts->Leaderboard("runs", 0, 1)[0].DisplayName, "Ann");
        Restart();
    }
    TestedAccounts->ConsumeItem("A1", "9", 2);
    EXPECT_EQ(InventoryAsText("A1"), "GC 55 BAT ");
}

TEST_F(OldOrDamagedDatabaseTest, BearWhatAnEditorLeaves) {
    const std::string ann = TestedAccounts->SignIn("ann");
    TestedAccounts->SetStatistics(ann, {{"runs", 1}});
    for (const auto& [amount, read] : {std::pair("NULL", 0), {"'abc'", 0}, {"99999999999", INT32_MAX}, {"-5", 0}, {"12.7", 12}}) {
        Run(std::string("UPDATE currencies SET amount=") + amount + "; UPDATE statistics SET value=" + amount +
            "; UPDATE items SET name=NULL");
        EXPECT_EQ(TestedAccounts->Inventory(ann).Currencies["GC"], read) << amount;
        EXPECT_EQ(TestedAccounts->Statistics(ann, {}).size(), 1u);
        TestedAccounts->ChangeCurrency(ann, "GC", 10, {});
        EXPECT_EQ(TestedAccounts->Inventory(ann).Currencies["GC"], read == INT32_MAX ? read : read + 10) << amount;
    }
}

// Overwrites each page of the file in turn. The player must always be able to sign in and to play. A message must report the
// damage if it was there before the program opened the file.
TEST_F(OldOrDamagedDatabaseTest, SaveWhatADamagedFileStillHolds) {
    const std::string ann = TestedAccounts->SignIn("ann");
    for (int i = 0; i < 60; ++i) TestedAccounts->SetUserData(ann, {{"key" + std::to_string(i), std::string(300, 'x')}});
    TestedAccounts->Buy(ann, "Catalog", "BAT", "GC", 30, "", "");
    TestedAccounts.reset();
    std::ifstream in(File, std::ios::binary);
    const std::string whole(std::istreambuf_iterator<char>(in), {});
    int known = 0, rich = 0, pages = 0;
    size_t texts = 0;
    for (size_t page = 0; page < whole.size(); page += 4096, ++pages)
        for (const bool isRunning : {false, true}) { // the file is damaged before the program opens it, or while it is open
            std::string damaged = whole;
            std::fill_n(damaged.begin() + static_cast<std::ptrdiff_t>(page), 4096, '\0');
            fs::remove(File + "-wal");
            fs::remove(File + "-shm");
            std::ofstream(File, std::ios::binary) << (isRunning ? whole : damaged);
            Restart();
            if (isRunning) {
                TestedAccounts->UserData(ann, {});
                std::ofstream(File, std::ios::binary | std::ios::in) << damaged;
            }
            const std::string back = TestedAccounts->SignIn("ann");
            known += back == ann;
            const Belongings owned = TestedAccounts->Inventory(back);
            EXPECT_GE(owned.Currencies.at("GC"), 970) << "page " << page / 4096;
            rich += std::ranges::count(owned.Items, "BAT", &OwnedItem::ItemId) == 1;
            texts += TestedAccounts->UserData(back, {}).size();
            if (!isRunning) EXPECT_NE(TestedAccounts->TakeMessageForUser(), "") << "page " << page / 4096;
            EXPECT_EQ(TestedAccounts->TakeMessageForUser(), "");
            TestedAccounts.reset();
        }
    EXPECT_EQ(known, 2 * pages);
    EXPECT_GE(rich, 2 * pages - 4); // the item BAT may only be lost if its own page or the file's first page is damaged
    EXPECT_GE(texts, 2u * static_cast<size_t>(pages - 3) * 40);
    EXPECT_TRUE(fs::exists(File + ".damaged2")); // damaged files are renamed and never deleted
}

TEST_F(OldOrDamagedDatabaseTest, AFolderInTheFilesPlaceLocksNobodyOut) {
    TestedAccounts.reset();
    std::filesystem::remove(File);
    std::filesystem::create_directory(File);
    Restart();
    EXPECT_FALSE(TestedAccounts->SignIn("c").empty());
}

TEST_F(OldOrDamagedDatabaseTest, BelieveTheDeviceAgainAfterAWrongDate) {
    const double device = static_cast<double>(DateTime::Utc().Seconds);
    // older versions of the game stored a clock in this table
    Run("CREATE TABLE IF NOT EXISTS clock(id INTEGER PRIMARY KEY, latest BIGINT, ahead BIGINT)");
    Run("INSERT INTO clock VALUES(0," + std::to_string(DateTime::Utc().Seconds + 300000) + ",300000)");
    Restart();
    EXPECT_NEAR(static_cast<double>(TestedAccounts->Now().Seconds), device, 5);
}
