// Players' accounts: who they are, what they own, what they may buy. The game uses them on board, a server for many devices:
// this folder and core/DateTime.cpp need nothing else of the game.
// Each operation is done whole or not at all; one that is refused throws a Refusal. "once" is a random name for something that
// is paid: sent again after a lost answer, it counts once.
#pragma once
#include "platform/accounts/Records.h"

class Database;

struct Refusal {
    std::string Error, Message;
};

class Accounts {
public:
    // "content": the folder that assets/backend/README.md describes.
    Accounts(std::string database, std::string content, std::function<void(const std::string&)> report);
    ~Accounts();

    // On a server many players share the tables, and nobody sees how they earn what they claim: in a day at most so much.
    struct Limits {
        std::map<std::string, long long> Currencies; // there are no others
        long long Gifts = 0;                         // of one kind that holds no currency
        struct Range {
            std::string Names; // of statistics; "%" stands for anything
            long long Least, Most;
        };
        std::vector<Range> Statistics; // what lies outside cannot have been earned, and goes when the tables are opened
    };
    void SetDailyLimits(Limits aDay) { DailyLimits = std::move(aDay); }

    std::string SignIn(const std::string& credential); // the account's id; an unknown credential opens a new one
    void Link(const std::string& account, const std::string& credential);
    void SetDisplayName(const std::string& account, const std::string& name);
    DateTime Now();

    Texts TitleData();
    std::string TitleText(const std::string& key);
    Texts UserData(const std::string& account, const std::vector<std::string>& keys);
    void SetUserData(const std::string& account, const Texts& pairs);
    Amounts Statistics(const std::string& account, const std::vector<std::string>& names);
    void SetStatistics(const std::string& account, const Amounts& values);
    // One that grows by at most so many units a day: what goes beyond is left out. A rest of up to half a unit, above or
    // below, is kept as it is.
    void RaiseStatistic(const std::string& account, const std::string& name, int value, int aDay, int unit = 1);
    std::vector<Rank> Leaderboard(const std::string& statistic, int from, int count);
    std::vector<Rank> LeaderboardAround(const std::string& account, const std::string& statistic, int count);

    std::vector<CatalogueRecord> Catalogue(const std::string& name);
    std::vector<CatalogueRecord> Store(const std::string& name);
    void Buy(const std::string& account, const std::string& catalogue, const std::string& item, const std::string& currency,
             int price, const std::string& store, const std::string& once);
    void Deliver(const std::string& account, const std::string& product, const std::string& once); // paid for with real money
    Belongings Inventory(const std::string& account);
    void Consume(const std::string& account, const std::string& instance, int uses);
    void ChangeCurrency(const std::string& account, const std::string& code, int amount, const Payment& payment);
    void WriteEvent(const std::string& account, const std::string& name, const std::string& body);

    // What the player must hear about his account, once; "" for nothing.
    std::string TakeNotice() { return std::exchange(Notice, ""); }

private:
    std::string Place, Content, Notice;
    std::function<void(const std::string&)> Report;
    std::unique_ptr<Database> Data;
    std::optional<Limits> DailyLimits;
    std::map<std::string, std::vector<CatalogueRecord>> Shelves; // content that has been read
    struct NewAccount {
        Amounts Currencies;
        std::vector<std::pair<std::string, std::string>> Items; // catalogue and item
    };
    struct Rival { // a name on the leaderboards that comes with the game
        std::string Name;
        Amounts Statistics;
    };
    std::optional<std::vector<Rival>> Rivals;

    void Open();
    void SetAside(const std::string& why);
    void InTransaction(const std::function<void()>& work, bool isLasting = false);
    bool ClaimKey(const std::string& account, const std::string& once);
    std::string Document(const std::string& file);
    void Write(const std::string& account, const Texts& pairs);
    long long TakeFromLimit(const std::string& account, const std::string& what, long long amount, long long aDay);
    void Earn(const std::string& account, const std::string& code, long long amount);

    const std::vector<CatalogueRecord>& Shelf(const std::string& folder, const std::string& name);
    const CatalogueRecord& Find(const std::string& folder, const std::string& name, const std::string& item);
    NewAccount Start() const;
    void Welcome(const std::string& account);
    void Grant(const std::string& account, const std::string& catalogue, const CatalogueRecord& item, const std::string& parent,
               int depth = 0);
    Amounts CurrenciesIn(const std::string& catalogue, const CatalogueRecord& item, int depth = 0);
    bool OwnsForGood(const std::string& account, const std::string& item);
    void Change(const std::string& account, const std::string& code, long long amount);
    long long Moment();
    const std::vector<Rival>& AllRivals();
    std::vector<Rank> Ranks(const std::string& statistic, int from, int count);
};
