// The game's own backend: accounts and everything that belongs to them. Each response arrives in a later frame, in the order of
// the requests.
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
    virtual Reply<std::string> SignIn(std::string device) = 0; // returns the account's id
    // Adds another credential that can sign in to this account. Fails if that credential already belongs to another account.
    virtual Reply<> Link(std::string device) = 0;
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
    // `price` must be the price in the catalogue or store. `idempotencyKey` is a random name for this purchase, so that the user
    // does not pay twice if the request is repeated after a lost response.
    virtual Reply<> Buy(std::string catalogue, std::string item, std::string currency, int price, std::string store = "",
                        std::string idempotencyKey = "") = 0;
    virtual Reply<> DeliverPurchase(std::string product,
                                    std::string idempotencyKey) = 0; // gives the account a product paid for with real money
    virtual Reply<Belongings> Inventory() = 0;
    virtual Reply<> ConsumeItem(std::string instance, int uses = 1) = 0;
    virtual Reply<> ChangeCurrency(std::string code, int amount, PaymentKeyAndUserData payment = {}) = 0;
    virtual Reply<> SendAnalyticsEvent(std::string name, std::string body) = 0;
    // Reports the result of an online match, in one of the words that `Matchmaker::Report` takes. The match counts once the
    // reports of both devices agree. Returns what the other device has reported so far.
    virtual Reply<std::string> ReportMatch(std::string room, std::string outcome); // fails without a server
    // Returns a message for the user about the account, for example that its file was damaged. Each message is returned once.
    virtual std::string TakeMessageForUser() { return ""; }
};
