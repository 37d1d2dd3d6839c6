// Accounts and what belongs to them. Every answer arrives in a later frame, in the order of the requests.
#pragma once
#include "platform/accounts/Records.h"

struct Nothing {};
template <class T> struct Answer {
    T Value{};
    std::string Error, Message;
    explicit operator bool() const { return Error.empty(); }
};
template <class T = Nothing> using Reply = Task<Answer<T>>;
struct Backend {
    virtual ~Backend() = default;
    virtual Reply<std::string> SignIn(std::string device) = 0; // the account's id
    virtual Reply<> Link(std::string device) = 0; // a further way into this account; fails when it leads into another
    virtual Reply<> SetDisplayName(std::string name) = 0;
    virtual Reply<DateTime> Now() = 0;
    virtual Reply<Texts> TitleData() = 0;
    virtual Reply<Texts> UserData(std::vector<std::string> keys = {}) = 0;
    virtual Reply<> SetUserData(Texts pairs) = 0;
    virtual Reply<Amounts> Statistics(std::vector<std::string> names = {}) = 0;
    virtual Reply<> SetStatistics(Amounts values) = 0;
    virtual Reply<std::vector<Rank>> Leaderboard(std::string statistic, int from, int count) = 0;
    virtual Reply<std::vector<Rank>> LeaderboardAroundMe(std::string statistic, int count) = 0;
    virtual Reply<std::vector<CatalogueRecord>> Catalogue(std::string name = "Catalog") = 0;
    virtual Reply<std::vector<CatalogueRecord>> Store(std::string store, std::string catalogue) = 0;
    // Goods have the price that the catalogue or the store names. "once": a random name for what is paid; sent again after an
    // answer that was lost, it counts once.
    virtual Reply<> Buy(std::string catalogue, std::string item, std::string currency, int price, std::string store = "",
                        std::string once = "") = 0;
    virtual Reply<> Deliver(std::string product, std::string once) = 0; // paid for with real money
    virtual Reply<Belongings> Inventory() = 0;
    virtual Reply<> Consume(std::string instance, int uses = 1) = 0;
    virtual Reply<> ChangeCurrency(std::string code, int amount, Payment payment = {}) = 0;
    virtual Reply<> WriteEvent(std::string name, std::string body) = 0;
    // How an online match ended: "won", "lost", "tied" or "cut", when the server was gone. It counts when both devices say the
    // same. What the other one has said so far comes back.
    virtual Reply<std::string> ReportMatch(std::string room, std::string outcome); // on board nobody counts them
    virtual std::string TakeNotice() { return ""; } // what the player must hear about his account, once
};
