// A backend that accepts every request and stores nothing. Tests override the functions that they need.
#pragma once
#include "platform/services/ServiceRequestQueue.h"

struct StubServerBackend : Backend {
    template <class T> static Reply<T> Answering(T value) {
        return ServiceRequestQueue::AnswerInNextFrame<T>([value] { return Answer<T>{value, {}, {}}; });
    }
    Reply<std::string> SignIn(std::string) override { return Answering<std::string>("P1"); }
    Reply<> Link(std::string) override { return Answering(Nothing()); }
    Reply<> SetDisplayName(std::string) override { return Answering(Nothing()); }
    Reply<DateTime> Now() override { return Answering(DateTime()); }
    Reply<Texts> TitleData() override { return Answering(Texts()); }
    Reply<Texts> UserData(std::vector<std::string>) override { return Answering(Texts()); }
    Reply<> SetUserData(Texts) override { return Answering(Nothing()); }
    Reply<Amounts> Statistics(std::vector<std::string>) override { return Answering(Amounts()); }
    Reply<> SetStatistics(Amounts) override { return Answering(Nothing()); }
    Reply<std::vector<Rank>> Leaderboard(std::string, int, int) override { return Answering(std::vector<Rank>()); }
    Reply<std::vector<Rank>> LeaderboardAroundMe(std::string, int) override { return Answering(std::vector<Rank>()); }
    Reply<std::vector<CatalogueRecord>> Catalogue(std::string) override { return Answering(std::vector<CatalogueRecord>()); }
    Reply<std::vector<CatalogueRecord>> Store(std::string, std::string) override {
        return Answering(std::vector<CatalogueRecord>());
    }
    Reply<> Buy(std::string, std::string, std::string, int, std::string, std::string) override { return Answering(Nothing()); }
    Reply<Belongings> Inventory() override { return Answering(Belongings()); }
    Reply<> ConsumeItem(std::string, int) override { return Answering(Nothing()); }
    Reply<> DeliverPurchase(std::string, std::string) override { return Answering(Nothing()); }
    Reply<> ChangeCurrency(std::string, int, PaymentKeyAndUserData) override { return Answering(Nothing()); }
    Reply<> SendAnalyticsEvent(std::string, std::string) override { return Answering(Nothing()); }
};
