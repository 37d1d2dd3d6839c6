// Players' accounts: names, saved data, statistics, currencies, items and purchases. The game uses this class for the accounts on
// a device, the server for those of all players. The server is built without the game, so this folder may use nothing else of the
// game but core/DateTime.cpp. Each operation is one transaction, and throws a `RequestRefusedError` if it is not allowed. `once`
// is a random idempotency key: if a request is repeated after a lost response, it has no further effect.
#pragma once
#include "platform/accounts/Records.h"

class Database;

struct RequestRefusedError {
    std::string Error, Message;
};

class Accounts {
public:
    // `database` is an address as in Database.h, `content` is the folder that assets/backend/README.md describes. `report` gets
    // messages for the log.
    Accounts(std::string database, std::string content, std::function<void(const std::string&)> report);
    ~Accounts();

    // What one account can earn in a day. Only a server has limits, because it does not see the matches for which devices claim
    // rewards.
    struct Limits {
        // The most that can be earned of each currency, by its code. A currency that is not listed cannot be earned at all.
        std::map<std::string, long long> Currencies;
        long long MaxDailyClaimsPerFreeItem = 0; // only for free items that contain no currency
        struct Range {
            std::string StatisticNameSqlPattern; // an SQL pattern for the names of statistics; "%" stands for any text
            long long Min, Max;
        };
        // Possible values of statistics. Others are deleted when the database is opened, because nobody can have earned them.
        std::vector<Range> Statistics;
    };
    void SetDailyLimits(Limits limits) { DailyEarningLimits = std::move(limits); }

    // Returns the id of the account that belongs to this credential, and creates an account if there is none.
    std::string SignIn(const std::string& credential);
    void Link(const std::string& account, const std::string& credential);
    // False if the disk is nearly full and this credential's player has come only today. Otherwise one person could fill the disk
    // with new accounts, and nobody could play any more. The disk of a PostgreSQL server is not known here.
    bool HasRoomFor(const std::string& credential);
    void SetDisplayName(const std::string& account, const std::string& name);
    DateTime Now();

    Texts TitleData();
    std::string TitleDataText(const std::string& key);
    Texts UserData(const std::string& account, const std::vector<std::string>& keys);
    void SetUserData(const std::string& account, const Texts& pairs);
    Amounts Statistics(const std::string& account, const std::vector<std::string>& names);
    void SetStatistics(const std::string& account, const Amounts& values);
    // Sets a statistic, which may rise by at most `dailyLimit` units a day; a higher value is reduced. Some values combine two
    // numbers, for example 100,000 points for each win plus the run rate: then `unit` is 100,000, and only the wins are limited.
    void SetStatisticWithDailyLimit(const std::string& account, const std::string& name, int value, int dailyLimit, int unit = 1);
    std::vector<Rank> Leaderboard(const std::string& statistic, int from, int count);
    std::vector<Rank> LeaderboardAround(const std::string& account, const std::string& statistic, int count);

    std::vector<CatalogueRecord> Catalogue(const std::string& name);
    std::vector<CatalogueRecord> Store(const std::string& name);
    void Buy(const std::string& account, const std::string& catalogue, const std::string& item, const std::string& currency,
             int price, const std::string& store, const std::string& once);
    // Grants a product that was paid for with real money.
    void DeliverPurchase(const std::string& account, const std::string& product, const std::string& once);
    Belongings Inventory(const std::string& account);
    void ConsumeItem(const std::string& account, const std::string& instance, int uses);
    void ChangeCurrency(const std::string& account, const std::string& code, int amount, const PaymentKeyAndUserData& payment);
    void StoreAnalyticsEvent(const std::string& account, const std::string& name, const std::string& body);

    // Returns a message about a damaged account, for the player, and clears it. Empty if there is none.
    std::string TakeMessageForUser() { return std::exchange(PendingUserMessage, ""); }

private:
    std::string DatabaseAddress, ContentFolder, PendingUserMessage;
    std::function<void(const std::string&)> Report;
    std::unique_ptr<Database> Data;
    bool IsDiskNearlyFull = false;
    std::optional<Limits> DailyEarningLimits;
    // Items by file name. A catalogue is read only once; a store is read again at each request, because its offers depend on
    // the date.
    std::map<std::string, std::vector<CatalogueRecord>> CachedCatalogues;
    struct NewAccountContent {
        Amounts Currencies;
        std::vector<std::pair<std::string, std::string>> Items; // pairs of a catalogue and an item in it
    };
    // An invented competitor, so that leaderboards are not empty.
    struct LeaderboardBot {
        std::string Name;
        Amounts Statistics;
    };
    std::optional<std::vector<LeaderboardBot>> LeaderboardBots;

    void OpenDatabase();
    void RescueDatabase(const std::string& why);
    void RunInTransaction(const std::function<void()>& work, bool isLasting = false);
    bool ClaimIdempotencyKey(const std::string& account, const std::string& once);
    std::string ReadFileAndResolveDates(const std::string& file);
    void WriteUserData(const std::string& account, const Texts& pairs);
    long long ConsumeDailyLimit(const std::string& account, const std::string& what, long long amount, long long dailyLimit);
    void EnforceDailyCurrencyLimit(const std::string& account, const std::string& code, long long amount);

    const std::vector<CatalogueRecord>& LoadCatalogue(const std::string& folder, const std::string& name);
    const CatalogueRecord& FindItem(const std::string& folder, const std::string& name, const std::string& item);
    NewAccountContent ReadNewAccountContent() const;
    void GrantNewAccountContent(const std::string& account);
    void Grant(const std::string& account, const std::string& catalogue, const CatalogueRecord& item, const std::string& parent,
               int depth = 0);
    Amounts SumBundledCurrencies(const std::string& catalogue, const CatalogueRecord& item, int depth = 0);
    bool OwnsPermanently(const std::string& account, const std::string& item);
    void ChangeBalance(const std::string& account, const std::string& code, long long amount);
    long long CurrentUnixSeconds();
    const std::vector<LeaderboardBot>& LoadLeaderboardBots();
    std::vector<Rank> ReadRanks(const std::string& statistic, int from, int count);
};
