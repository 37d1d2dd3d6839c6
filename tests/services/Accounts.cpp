#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Progress.h"
#include "economy/InAppPurchaseService.h"
#include "economy/Owed.h"
#include "economy/StoreItem.h"
#include "foundation/CGenericDB.h"
#include "menus/DataCompareScreen.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "services/PlayfabManager.h"
#include "services/ServicesTest.h"
#include "services/StubServerBackend.h"
#include "services/UserStatsKey.h"
#include <filesystem>
#include <fstream>

using namespace Tavmo::Framework::PlatformServices;

class Accounts : public ServicesTest {
protected:
    std::optional<bool> SignIn() {
        std::optional<bool> result;
        PlatformServices::Instance()->LoginWithAuthService([&](bool success) { result = success; });
        WaitUntil([&] { return result.has_value(); }, 5);
        WaitUntil([] { return Inventory::isLoaded && PlatformServices::Instance()->IsUserDataLoaded(); }, 5);
        return result;
    }
    int Coins() { return ZRTCurrency::Instance()->GetUpdatedCurrency("GC"); }
    Catalog& Shop() { return *Facade->Get<Catalog>(); }
    std::string LoadUserDataFromBackend(const std::string& key) {
        const auto texts = Service<Backend>().UserData({key});
        WaitUntil([&] { return texts.IsDone(); }, 5);
        return texts.Result().Value[key];
    }
    int Rent() { return static_cast<int>(Shop().GetRentableItemByItemID("STADIUM_HARBOUR")->CoinPrice); }
    static void FailRequestOnce(const std::string& request) {
        SimulatedBackendFault = [request,
                                 isDone = std::make_shared<bool>(false)](std::string_view name) -> std::optional<std::string> {
            if (name != request || std::exchange(*isDone, true)) return std::nullopt;
            return "Unavailable";
        };
    }
    void TearDown() override {
        SimulatedBackendFault = nullptr;
        ServiceRequestQueue::AreResponsesDelayed = false;
        GameTest::TearDown();
    }
};

TEST_F(Accounts, AGuestIsKnownAgainWithAllThatHeOwns) {
    RestartServices();
    EXPECT_FALSE(PlatformServices::Instance()->IsUserLoggedIn());
    EXPECT_EQ(PlatformServices::Instance()->GetUserStat(UserStatsKey::TOTAL_RUNS_MP), -1);
    ASSERT_EQ(SignIn(), true);
    const std::string player = PlayfabManager::PlayfabId;
    EXPECT_EQ(Coins(), 25000);
    PlatformServices::Instance()->SetUserData("progress", "seven \"overs\"");
    PlatformServices::Instance()->SetUserStat(UserStatsKey::TOTAL_RUNS_MP, 321);
    int bought = 0;
    Shop().TryItemPurchase("STADIUM_HARBOUR", [&] { ++bought; }, [&] { bought = -100; });
    ASSERT_TRUE(WaitUntil([&] { return bought != 0 && Coins() == 10000; }, 2)) << Coins();

    Preferences::Set("LOGIN_TYPE", "GUEST_LOGJN"); // a single letter of the setting is wrong, as after a disk error
    RestartServices();                             // a wrong setting must not prevent the automatic sign-in
    ASSERT_TRUE(WaitUntil([] { return Inventory::isLoaded && PlatformServices::Instance()->IsUserDataLoaded(); }, 5));
    AdvanceTime(0.1f);
    EXPECT_EQ(PlayfabManager::PlayfabId, player);
    EXPECT_EQ(PlatformServices::Instance()->GetUserData("progress"), "seven \"overs\"");
    EXPECT_EQ(PlatformServices::Instance()->GetUserStat(UserStatsKey::TOTAL_RUNS_MP), 321);
    EXPECT_TRUE(Shop().IsItemInInventory("STADIUM_HARBOUR"));
    EXPECT_EQ(Coins(), 10000);
    for (const auto& line : LogLines) EXPECT_EQ(line.find(*GameDataFolder::Read("guest.secret")), std::string::npos);
}

TEST_F(Accounts, ALeaderboardShowsTheNameThatThePlayerChose) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    PlatformServices::Instance()->SetUserStat(UserStatsKey::TOTAL_RUNS_MP, 321);
    const auto name = [&] {
        std::optional<std::string> shown;
        Service<Backend>().LeaderboardAroundMe("TOTAL_RUNS_MP", 1).Then([&](const Task<Answer<std::vector<Rank>>>& task) {
            const auto rows = task.Result();
            shown = rows && !rows.Value.empty() ? rows.Value.front().DisplayName : "nobody";
        });
        WaitUntil([&] { return shown.has_value(); }, 5);
        return shown.value_or("no answer");
    };
    AdvanceTime(0.5f);
    EXPECT_TRUE(name().starts_with("GUEST_")) << name();
    for (const char* chosen : {"LAKSHMI", "ANN"}) { // the player may change the name again
        Preferences::Set(PlatformServices::GUEST_USER_NAME, chosen);
        PlatformServices::Instance()->SaveDisplayName();
        AdvanceTime(0.5f);
        EXPECT_EQ(name(), chosen);
    }
}

namespace {
struct FakePlatformAccount : PlatformAccount {
    bool ShouldSignInSucceed = true;
    std::shared_ptr<const Sprite> Face;
    Reply<std::string> SignIn() override {
        return ShouldSignInSucceed
                   ? ServiceRequestQueue::AnswerInNextFrame<std::string>([] { return Answer<std::string>{"ann's code", {}, {}}; })
                   : ServiceRequestQueue::ReplyWithError<std::string>("Refused", "not now");
    }
    void SignOut() override {}
    std::string Name() const override { return "Ann"; }
    std::shared_ptr<const Sprite> Picture() const override { return Face; }
};
struct FakeMoneyStore : RealMoneyStore {
    std::vector<std::string> OfferedProducts;
    bool AcceptsPayment = true;
    int Payments = 0;
    Reply<> Start(std::vector<std::string> consumables) override {
        OfferedProducts = std::move(consumables);
        return ServiceRequestQueue::AnswerInNextFrame<Nothing>([] { return Answer<Nothing>(); });
    }
    bool HasStarted() const override { return !OfferedProducts.empty(); }
    std::vector<PlatformProduct> Products() const override {
        std::vector<PlatformProduct> products;
        for (const auto& id : OfferedProducts) products.push_back({id, "1 euro", "EUR", 0, 1});
        return products;
    }
    Reply<> Buy(std::string) override {
        ++Payments;
        return AcceptsPayment ? ServiceRequestQueue::AnswerInNextFrame<Nothing>([] { return Answer<Nothing>(); })
                              : ServiceRequestQueue::ReplyWithError<Nothing>("UserCancelled", "");
    }
};
} // namespace

TEST_F(Accounts, APlatformAccountTakesAGuestsProgressOver) {
    const auto member = std::make_shared<FakePlatformAccount>();
    ServiceSlot<PlatformAccount>() = member;
    const auto facade = [] { return PlatformServices::Instance(); };
    const auto isLinked = [&] {
        std::optional<bool> result;
        facade()->LinkWithGoogle([&](bool success) { result = success; });
        WaitUntil([&] { return result.has_value(); }, 5);
        return result;
    };
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    const std::string player = PlayfabManager::PlayfabId;
    facade()->SetUserData("progress", "a guest's");
    member->ShouldSignInSucceed = false;
    EXPECT_EQ(isLinked(), false);
    EXPECT_EQ(facade()->LoggedInType(), PlatformServices::GUEST);
    member->ShouldSignInSucceed = true;
    EXPECT_EQ(isLinked(), true);
    AdvanceTime(1);
    EXPECT_FALSE(facade()->gpgUserProfilePic);
    member->Face = std::make_shared<Sprite>(); // the picture is loaded some time after signing in
    AdvanceTime(1);
    EXPECT_EQ(facade()->gpgUserProfilePic, member->Face);

    // Without the guest's credential, the platform's account is the only way to sign in.
    for (const char* file : {"guest.secret", "guest.secret.copy"}) GameDataFolder::Delete(file);
    RestartServices();
    ASSERT_TRUE(WaitUntil([&] { return facade()->IsUserDataLoaded(); }, 5));
    EXPECT_EQ(PlayfabManager::PlayfabId, player);
    EXPECT_EQ(facade()->GetUserData("progress"), "a guest's");
    EXPECT_EQ(Preferences::Get(PlatformServices::GPG_USER_NAME, ""), "Ann");

    ASSERT_EQ(SignIn(), true); // a second guest, whose account must not be merged into Ann's
    const std::string other = PlayfabManager::PlayfabId;
    EXPECT_NE(other, player);
    EXPECT_EQ(isLinked(), false);
    EXPECT_EQ(PlayfabManager::PlayfabId, other);
}

TEST_F(Accounts, WhatIsPaidForWithMoneyIsGranted) {
    const auto till = std::make_shared<FakeMoneyStore>();
    ServiceSlot<RealMoneyStore>() = till;
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    ASSERT_TRUE(WaitUntil([] { return PlatformServices::Instance()->IsStoreInitialized(); }, 5));
    EXPECT_TRUE(std::ranges::is_sorted(till->OfferedProducts));
    ASSERT_EQ(SignIn(), true); // again, as after a change of the account: the products must still be known
    AdvanceTime(1);
    EXPECT_FALSE(PlatformServices::Instance()->GetService<InAppPurchase::InAppPurchaseService>()->Catalog.empty());
    const auto shop = PlatformServices::Instance()->GetService<InAppPurchase::InAppPurchaseService>();
    const int before = ZRTCurrency::Instance()->GetUpdatedCurrency("PC");
    std::string told;
    const auto buy = [&] {
        shop->PurchaseItem("CASH_PACK_1", [&](std::string id) { told += '+' + id; }, [&](std::string id) { told += '-' + id; });
        AdvanceTime(3);
        ZRTCurrency::Instance()->AddCurrency("GC", 0); // any request makes the game load the balances
        AdvanceTime(0.2f);
        return ZRTCurrency::Instance()->GetUpdatedCurrency("PC") - before;
    };
    till->AcceptsPayment = false;
    EXPECT_EQ(buy(), 0);
    till->AcceptsPayment = true;
    FailRequestOnce("Deliver");
    EXPECT_EQ(buy(), 50);
    EXPECT_EQ(told, "-CASH_PACK_1+CASH_PACK_1");

    SimulatedBackendFault = [](std::string_view name) -> std::optional<std::string> {
        if (name == "Deliver") return "Unavailable";
        return std::nullopt;
    };
    EXPECT_EQ(buy(), 50); // still 50: this purchase is paid, but the server cannot be reached to deliver it
    till->Payments = 0;
    for (int taps = 0; taps < 2; ++taps) {
        shop->PurchaseItem("REMOVE_ADS", {}, {});
        AdvanceTime(4);
    }
    EXPECT_EQ(till->Payments, 1) << "what is owed to him is paid already";
    SimulatedBackendFault = nullptr;
    for (int start = 0; start < 2; ++start) {
        RestartServices();
        EXPECT_TRUE(WaitUntil([&] { return ZRTCurrency::Instance()->GetUpdatedCurrency("PC") == before + 100; }, 5)) << start;
        AdvanceTime(2);
        EXPECT_EQ(ZRTCurrency::Instance()->GetUpdatedCurrency("PC"), before + 100); // the items must be given exactly once
        EXPECT_EQ(CGameSettings::GetAdsRemovalStatus(), "OWN");
        PlatformServices::Instance()->GetService<InAppPurchase::InAppPurchaseService>()->PurchaseItem("REMOVE_ADS", {}, {});
        AdvanceTime(1);
        EXPECT_EQ(till->Payments, 1) << "it is his";
    }
}

TEST_F(Accounts, AGuestSurvivesAFlippedBit) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    const std::string player = PlayfabManager::PlayfabId;
    const auto meets = [&](const char* what) {
        RestartServices();
        EXPECT_TRUE(WaitUntil([] { return !PlayfabManager::PlayfabId.empty(); }, 5)) << what;
        EXPECT_EQ(PlayfabManager::PlayfabId, player) << what;
    };
    for (const char* file : {"guest.secret", "guest.secret.copy"})
        for (const size_t at : {0u, 31u, 39u}) {
            std::string secret = *GameDataFolder::Read(file);
            secret[at] = static_cast<char>(secret[at] ^ 4);
            GameDataFolder::Write(file, secret);
            meets(file);
        }
    const std::string secret = GameDataFolder::Read("guest.secret")->substr(0, 32);
    GameDataFolder::Delete("guest.secret.copy");
    GameDataFolder::Write("guest.secret", secret);
    meets("a file of an older release");
    GameDataFolder::Delete("guest.secret");
    meets("a missing file");
    const std::string foreign(32, 'f');
    GameDataFolder::Write("guest.secret", foreign + Md5(foreign).substr(0, 8));
    RestartServices();
    EXPECT_TRUE(WaitUntil([] { return !PlayfabManager::PlayfabId.empty(); }, 5));
    EXPECT_NE(PlayfabManager::PlayfabId, player);
    GameDataFolder::Delete("guest.secret");
    meets("another one's file is taken away again");
    std::filesystem::remove(GameDataFolder::Path() + "/backend.sqlite");
    meets("no accounts: a new one has the old name, so that the player's other files fit");
}

TEST_F(Accounts, APurchaseIsChargedAndGrantedTogetherOrNotAtAll) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    struct Case {
        const char* What;
        std::function<void(std::function<void(bool)>)> Buy;
        bool ShouldSucceed;
        int Coins;
    };
    const auto buy = [this](const char* item, bool isForCash = false) {
        return [=, this](std::function<void(bool)> done) {
            Shop().TryItemPurchase(item, [=] { done(true); }, [=] { done(false); }, isForCash);
        };
    };
    const auto rent = [this](const char* item, const char* currency, int price) {
        return [=, this](std::function<void(bool)> done) {
            Shop().TryRentStoreItem(item, currency, price, [=](const CatalogItem* rented) { done(rented); });
        };
    };
    const auto grant = [this](std::function<void(bool)> done) {
        Shop().TryFakeItemPurchase(*Shop().GetCatalogItemByItemID("QMR_WIN_2"),
                                   [=](bool success, std::string, const CatalogItem&) { done(success); });
    };
    std::ranges::find(Shop().m_CatalogItems, "MUSIC_NIGHT_GAME", &CatalogItem::ItemId)->DiscountedPrice = 2000; // in coins
    for (const Case& c :
         {Case{"for cash during a sale", buy("MUSIC_NIGHT_GAME", true), true, 25000},
          Case{"sale", buy("CARD_PACK_3"), true, 18000}, Case{"ground", buy("STADIUM_HARBOUR"), true, 3000},
          Case{"his already", buy("STADIUM_HARBOUR"), true, 3000},
          Case{"his already, for cash", buy("STADIUM_HARBOUR", true), true, 3000},
          Case{"too dear", buy("COINS_PACK_4", true), false, 3000}, Case{"not for coins", buy("CASH_PACK_4"), false, 3000},
          Case{"unknown", buy("NOTHING"), false, 3000},
          Case{"rental", rent("STADIUM_HARBOUR", "GC", Rent()), true, 3000 - Rent()},
          Case{"rental for an advert", rent("STADIUM_HARBOUR", "FA", 1), true, 3000 - Rent()},
          Case{"no rental", rent("QMR_WIN_2", "GC", 5), false, 3000 - Rent()}, Case{"reward", grant, true, 3500 - Rent()}}) {
        int answers = 0;
        bool succeeded = false;
        c.Buy([&](bool success) {
            ++answers;
            succeeded = success;
        });
        EXPECT_EQ(answers, 0) << c.What; // callbacks must never run inside the call
        AdvanceTime(0.2f);
        EXPECT_EQ(answers, 1) << c.What;
        EXPECT_EQ(succeeded, c.ShouldSucceed) << c.What;
        EXPECT_EQ(Coins(), c.Coins) << c.What;
    }
    const auto inventory = PlatformServices::Instance()->GetService<InventoryAndStoreService::IInventoryService>();
    for (const int left : {1, 0}) { // the player has rented the item twice, for one use each
        std::optional<bool> consumed;
        inventory->ConsumeInventoryItem("STADIUM_HARBOUR", [&](bool success) { consumed = success; });
        ASSERT_TRUE(WaitUntil([&] { return consumed.has_value(); }, 2));
        EXPECT_EQ(inventory->GetConsumableInventoryItem("STADIUM_HARBOUR") != nullptr, left > 0);
    }
    // the rentals are used up, but the item that was bought permanently stays
    EXPECT_TRUE(inventory->GetDurableInventoryItem("STADIUM_HARBOUR"));
}

TEST_F(Accounts, WhoNeverHeardOfHisPurchasePaysNoSecondTime) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    // Simulates a connection that breaks after the account has taken the coins, and before the response arrives.
    struct Line : StubServerBackend {
        std::shared_ptr<Backend> Account = ServiceSlot<Backend>();
        bool IsReplyLost = false;
        Reply<> Buy(std::string catalogue, std::string item, std::string currency, int price, std::string store,
                    std::string once) override {
            const auto reply = Account->Buy(catalogue, item, currency, price, store, once);
            return IsReplyLost ? ServiceRequestQueue::ReplyWithError<Nothing>("Unavailable", "") : reply;
        }
        Reply<> ChangeCurrency(std::string code, int amount, PaymentKeyAndUserData payment) override {
            const auto reply = Account->ChangeCurrency(code, amount, payment);
            return IsReplyLost ? ServiceRequestQueue::ReplyWithError<Nothing>("Unavailable", "") : reply;
        }
        Reply<Belongings> Inventory() override {
            return IsReplyLost ? ServiceRequestQueue::ReplyWithError<Belongings>("Unavailable", "") : Account->Inventory();
        }
        Reply<> ConsumeItem(std::string instance, int uses) override {
            const auto reply = Account->ConsumeItem(instance, uses);
            return IsReplyLost ? ServiceRequestQueue::ReplyWithError<Nothing>("Unavailable", "") : reply;
        }
        Reply<Texts> UserData(std::vector<std::string> keys) override { return Account->UserData(std::move(keys)); }
    };
    const auto line = std::make_shared<Line>();
    ServiceSlot<Backend>() = line;
    const auto buys = [&](const char* item, bool isBroken) {
        line->IsReplyLost = isBroken;
        std::optional<bool> isBought;
        Shop().TryItemPurchase(item, [&] { isBought = true; }, [&] { isBought = false; });
        EXPECT_TRUE(WaitUntil([&] { return isBought.has_value(); }, 2));
        AdvanceTime(0.2f);
        return isBought == true;
    };
    for (const auto& [item, left] : {std::pair("STADIUM_HARBOUR", 10000), {"CARD_PACK_1", 8500}}) {
        EXPECT_FALSE(buys(item, true));
        EXPECT_TRUE(buys(item, false)) << item;
        EXPECT_EQ(Coins(), left) << item;
    }
    EXPECT_TRUE(buys("CARD_PACK_1", false));
    EXPECT_EQ(Coins(), 7000) << "another pack costs as much";

    EXPECT_FALSE(buys("MUSIC_NIGHT_GAME", true));
    line->IsReplyLost = false;
    const auto owned = PlatformServices::Instance()->GetService<InventoryAndStoreService::IInventoryService>();
    EXPECT_TRUE(WaitUntil([&] { return owned->GetDurableInventoryItem("MUSIC_NIGHT_GAME") && Coins() < 7000; }, 6))
        << "comes by itself";

    const auto pack = [&] { return owned->GetConsumableInventoryItem("CARD_PACK_1")->ItemInstanceId; };
    const std::string first = pack();
    AdvanceTime(6); // no earlier request may load the inventory again
    line->IsReplyLost = true;
    owned->ConsumeInventoryItem("CARD_PACK_1");
    AdvanceTime(0.2f);
    line->IsReplyLost = false;
    EXPECT_TRUE(WaitUntil([&] { return pack() != first; }, 6)) << "an opened pack lies before the next one";

    // Makes a payment that saves user data in the same request.
    const auto pays = [&](int coins, const char* what, bool isBroken = false) {
        line->IsReplyLost = isBroken;
        std::optional<bool> isPaid;
        CGameSettings::DeductUserCurrency(coins, [&](bool success) { isPaid = success; }, what ? Texts{{what, "True"}} : Texts());
        EXPECT_TRUE(WaitUntil([&] { return isPaid.has_value(); }, 10));
        EXPECT_EQ(isPaid, !isBroken);
    };
    const int before = Coins();
    const auto paid = [&](int coins) { return WaitUntil([&] { return Coins() == before - coins; }, 6); };
    pays(100, "a match", true);
    pays(100, "a match");
    EXPECT_TRUE(paid(100)) << Coins();
    pays(100, "a match");
    EXPECT_TRUE(paid(200)) << "the next one is another";
    pays(100, "a match", true);
    pays(100, "another match");
    pays(200, "a match");
    EXPECT_TRUE(paid(600)) << "they only look alike";
    AdvanceTime(601);
    pays(100, "a match");
    EXPECT_TRUE(paid(700)) << "that was long ago";
    for (const bool isBroken : {true, false}) pays(100, nullptr, isBroken);
    EXPECT_TRUE(paid(800)) << "a fee that saves nothing else";
    for (const bool isBroken : {true, false}) pays(100, nullptr, isBroken);
    EXPECT_TRUE(paid(900)) << "the next one";
    pays(100, "a third match", true);
    PlatformServices::Instance()->SetUserData("a third match", "another choice");
    line->IsReplyLost = false;
    AdvanceTime(1);
    EXPECT_EQ(Coins(), before - 900) << "what he has not got is not paid";
    pays(Coins(), nullptr, true); // exactly what he has
    line->IsReplyLost = false;
    Currency::CurrencyUpdatedSignal::OnCurrencyUpdated.Dispatch();
    EXPECT_TRUE(WaitUntil([&] { return Coins() == 0; }, 1)) << Coins();
    EXPECT_TRUE(WaitUntil([&] { return Coins() == before - 900; }, 15)) << "it comes back to whoever does not try again";
}

// The account takes payments, but the game gets no answer to any request.
static std::optional<std::string> TakePaymentsSilently(std::string_view request) {
    return request == "ChangeCurrency" ? "ResponseLost" : "Unavailable";
}

// The server is silent. It has taken the fee of a match, but the user cannot know that, and pays for a dearer one. When the
// server comes back, it first tells what became of the earlier payment.
TEST_F(Accounts, WhoPaysForAnotherMatchDuringAnOutageGetsTheFirstFeeBack) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    AdvanceTime(0.5f);
    const int before = Coins();
    SimulatedBackendFault = TakePaymentsSilently;
    const auto pays = [](int coins, const char* match) {
        const auto answer = std::make_shared<std::optional<bool>>();
        CGameSettings::DeductUserCurrency(coins, [=](bool isPaid) { *answer = isPaid; }, {{"match", match}});
        return answer;
    };
    const auto first = pays(100, "short");
    ASSERT_TRUE(WaitUntil([&] { return first->has_value(); }, 10));
    SimulatedBackendFault = nullptr;
    ServiceRequestQueue::AreResponsesDelayed = true;
    AdvanceTime(6); // the game asks again what became of the payment
    const auto second = pays(300, "long");
    AdvanceTime(0.1f);
    ServiceRequestQueue::AreResponsesDelayed = false;
    EXPECT_TRUE(WaitUntil([&] { return second->has_value(); }, 5));
    EXPECT_EQ(*second, true);
    AdvanceTime(15);
    EXPECT_EQ(Coins(), before - 300);
    EXPECT_EQ(LoadUserDataFromBackend("match"), "long");
}

// The account has taken the fee, the answer is lost, and the game is closed before it can look for what became of the payment.
TEST_F(Accounts, AnUnansweredPaymentIsSettledAtTheNextStart) {
    for (const bool hasChangedMind : {false, true}) {
        RunInKilledProcess([&] {
            RestartServices();
            ASSERT_EQ(SignIn(), true);
            AdvanceTime(0.5f);
            SimulatedBackendFault = TakePaymentsSilently;
            std::optional<bool> isPaid;
            CGameSettings::DeductUserCurrency(100, [&](bool success) { isPaid = success; }, {{"match", "paid"}});
            EXPECT_TRUE(WaitUntil([&] { return isPaid.has_value(); }, 10));
            if (hasChangedMind) PlatformServices::Instance()->SetUserData("match", "another");
            AdvanceTime(1);
        });
        RunInKilledProcess([&] {
            RestartServices();
            ASSERT_EQ(SignIn(), true);
            AdvanceTime(5);
            EXPECT_EQ(Coins(), 24900) << "he gets the fee back only if he has not got the match";
            EXPECT_EQ(LoadUserDataFromBackend("match"), hasChangedMind ? "another" : "paid");
            EXPECT_FALSE(Preferences::Has("Owed_" + PlayfabManager::PlayfabId));
            Preferences::Flush();
        });
    }
}

// The account takes the fee, but the game is closed before it hears of that. The next start saves the user's earlier choice,
// which replaces what he has paid for.
TEST_F(Accounts, AFeeComesBackIfAnEarlierChoiceReplacesWhatItWasFor) {
    RunInKilledProcess([&] {
        RestartServices();
        ASSERT_EQ(SignIn(), true);
        AdvanceTime(0.5f);
        SimulatedBackendFault = TakePaymentsSilently;
        PlatformServices::Instance()->SetUserData("match", "free");
        AdvanceTime(0.5f);
        CGameSettings::DeductUserCurrency(100, {}, {{"match", "paid"}});
        AdvanceTime(0.5f);
        SimulatedBackendFault = nullptr;
        EXPECT_EQ(LoadUserDataFromBackend("match"), "paid");
    });
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    AdvanceTime(5);
    EXPECT_EQ(LoadUserDataFromBackend("match"), "free");
    EXPECT_EQ(Coins(), 25000);
}

// The server has left the payment lying, and carries it out while the game finds out what became of it.
TEST_F(Accounts, APaymentThatIsCarriedOutLateBringsNoFreeMatch) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    AdvanceTime(0.5f);
    SimulatedBackendFault = [](std::string_view request) -> std::optional<std::string> {
        return request == "ChangeCurrency" ? std::optional("Unavailable") : std::nullopt;
    };
    std::optional<bool> isPaid;
    const auto hears = [&](bool success) {
        isPaid = success;
        std::vector<OwedReward> owed;
        EXPECT_TRUE(ReadJson(Preferences::Get("Owed_" + PlayfabManager::PlayfabId, ""), owed) && owed.size() == 1);
        SimulatedBackendFault = [key = owed.at(0).PaymentKey, isDone = false](std::string_view request) mutable {
            if (request == "UserData" && !std::exchange(isDone, true))
                Service<Backend>().ChangeCurrency("GC", -100, {key, {{"match", "paid"}}});
            return std::optional<std::string>();
        };
    };
    CGameSettings::DeductUserCurrency(100, hears, {{"match", "paid"}});
    ASSERT_TRUE(WaitUntil([&] { return isPaid.has_value(); }, 10));
    EXPECT_EQ(isPaid, false);
    AdvanceTime(10);
    EXPECT_EQ(Coins(), LoadUserDataFromBackend("match") == "paid" ? 24900 : 25000);
}

// While the game finds out what became of one fee, the answer to another one is lost.
TEST_F(Accounts, TheSecondOfTwoUnansweredFeesComesBackToo) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    AdvanceTime(0.5f);
    SimulatedBackendFault = TakePaymentsSilently;
    CGameSettings::DeductUserCurrency(100, [this](bool) {
        SimulatedBackendFault = [this, isDone = false](std::string_view request) mutable -> std::optional<std::string> {
            if (request == "Buy") return "ResponseLost";
            if (request == "ChangeCurrency" && !std::exchange(isDone, true))
                Shop().TryItemPurchase("SUPEROVER_ENTRY_FEE_CUSTOM", {}, {});
            return std::nullopt;
        };
    });
    AdvanceTime(25);
    EXPECT_EQ(Coins(), 25000);
    EXPECT_FALSE(Preferences::Has("Owed_" + PlayfabManager::PlayfabId));
}

TEST_F(Accounts, WhatThePageDoesWithTheAnswerDisturbsNoPayment) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    AdvanceTime(0.5f);
    for (const auto& match : {Texts(), Texts{{"match", "paid"}}}) {
        const int before = Coins();
        SimulatedBackendFault = TakePaymentsSilently;
        std::optional<bool> isPaid;
        const auto triesAgain = [&](bool success) {
            EXPECT_FALSE(success);
            SimulatedBackendFault = nullptr;
            CGameSettings::DeductUserCurrency(100, [&](bool again) { isPaid = again; }, match);
        };
        CGameSettings::DeductUserCurrency(100, triesAgain, match);
        EXPECT_TRUE(WaitUntil([&] { return isPaid.has_value(); }, 10));
        EXPECT_EQ(isPaid, true);
        AdvanceTime(10);
        EXPECT_EQ(Coins(), before - 100) << "the second payment is the first one, repeated";
    }
    const int before = Coins();
    CGameSettings::DeductUserCurrency(100, [](bool) { throw std::runtime_error("a fault of the page"); });
    AdvanceTime(0.5f);
    ExpectCaughtExceptions(1);
    SimulatedBackendFault = TakePaymentsSilently;
    CGameSettings::DeductUserCurrency(300, [](bool) { SimulatedBackendFault = nullptr; });
    AdvanceTime(20);
    EXPECT_EQ(Coins(), before) << "both fees come back, as nobody has got anything for them";
}

TEST_F(Accounts, EachRequestMayFailOnce) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    PlatformServices::Instance()->SetUserData("progress", "kept");
    AdvanceTime(0.2f);
    for (const char* request : {"TitleData", "UserData", "Statistics", "SetDisplayName", "Store", "Inventory", "Catalogue"}) {
        FailRequestOnce(request);
        int loaded = 0;
        RestartServices();
        PlatformServices::Instance()->AllServicesRegisteredCallback.Add([&] { ++loaded; });
        // The game must start even if this request fails at first.
        EXPECT_TRUE(WaitUntil([&] { return loaded > 0; }, 5)) << request;
        EXPECT_TRUE(WaitUntil([] { return PlatformServices::Instance()->IsUserDataLoaded(); }, 5)) << request;
        EXPECT_EQ(PlatformServices::Instance()->GetUserData("progress"), "kept") << request;
    }
    FailRequestOnce("SignIn");
    RestartServices();
    EXPECT_EQ(SignIn(), false);
    EXPECT_EQ(SignIn(), true);
    FailRequestOnce("ChangeCurrency");
    bool isPaid = false;
    ZRTCurrency::Instance()->AddCurrency("GC", 100, [&](bool success) { isPaid = success; });
    EXPECT_TRUE(WaitUntil([&] { return isPaid && Coins() == 25100; }, 5)); // the request must be repeated until it succeeds
}

TEST_F(Accounts, AFeeIsPaidOnceHoweverOftenTheGameIsKilled) {
    // The account has taken the fee. The game is killed either before or after it has saved what the user gets for it.
    for (const bool isSaved : {false, true}) {
        RunInKilledProcess([&] {
            RestartServices();
            ASSERT_EQ(SignIn(), true);
            SimulatedBackendFault = [](std::string_view request) -> std::optional<std::string> {
                if (request == "SetUserData") _exit(HasFailure());
                return std::nullopt;
            };
            CGameSettings::DeductUserCurrency(100, [&](bool) {
                if (!isSaved) _exit(HasFailure());
                PlatformServices::Instance()->SetUserData("ticket", "paid");
            });
            AdvanceTime(1);
            ADD_FAILURE() << "nothing was paid";
        });
        RunInKilledProcess([&] {
            RestartServices();
            ASSERT_EQ(SignIn(), true);
            AdvanceTime(3);
            EXPECT_EQ(Coins(), isSaved ? 24900 : 25000);
            EXPECT_EQ(LoadUserDataFromBackend("ticket"), isSaved ? "paid" : "");
            Preferences::Flush();
        });
    }
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    ASSERT_TRUE(WaitUntil([this] { return Coins() == 24900; }, 5));
    const auto pay = [this](int expected) {
        bool isPaid = false;
        CGameSettings::DeductUserCurrency(100, [&](bool success) { isPaid = success; });
        EXPECT_TRUE(WaitUntil([&] { return isPaid && Coins() == expected; }, 5)) << Coins();
        AdvanceTime(0.2f);
    };
    pay(24800);
    pay(24700); // the same amount again is a new payment, not a repetition
    // An older version of the game had no answer to two fees when it was updated. The account has taken one of them.
    const std::string player = PlayfabManager::PlayfabId;
    Preferences::Set("Fee_GC_100_" + player, "taken");
    Preferences::Set("Fee_SUPEROVER_RETRY_FEE_CUSTOMGC_70_" + player, "never sent");
    Service<Backend>().ChangeCurrency("GC", -100, {"taken", {}});
    AdvanceTime(0.1f);
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    EXPECT_TRUE(WaitUntil([this] { return Coins() == 24700; }, 5)) << Coins();
    // User data is saved in the same request as the payment.
    bool isPaid = false;
    CGameSettings::DeductUserCurrency(100, [&](bool success) { isPaid = success; }, {{"cup", "entered"}});
    EXPECT_TRUE(WaitUntil([&] { return isPaid; }, 5));
    const auto kept = Service<Backend>().UserData({"cup"});
    EXPECT_TRUE(WaitUntil([&] { return kept.IsDone(); }, 5));
    EXPECT_EQ(kept.Result().Value.at("cup"), "entered");
}

// What a fee pays for is stored on the device, and so is what was bought for real money until the account has it. It would be
// lost when the game is closed.
TEST_F(Accounts, AFullDiskCostsNothing) {
    const auto till = std::make_shared<FakeMoneyStore>();
    ServiceSlot<RealMoneyStore>() = till;
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    ASSERT_TRUE(WaitUntil([this] { return Coins() == 25000; }, 5));
    std::filesystem::create_directory(Folder + "/preferences.json.new"); // prevents the preferences from being written
    int payments = 0;
    SimulatedBackendFault = [&](std::string_view request) -> std::optional<std::string> {
        payments += request == "Buy" || request == "ChangeCurrency";
        return std::nullopt;
    };
    std::optional<bool> isPaid;
    Shop().TryItemPurchase("SUPEROVER_ENTRY_FEE_CUSTOM", [&] { isPaid = true; }, [&] { isPaid = false; });
    EXPECT_TRUE(WaitUntil([&] { return isPaid.has_value(); }, 5));
    EXPECT_EQ(isPaid, false);
    PlatformServices::Instance()->GetService<InAppPurchase::InAppPurchaseService>()->PurchaseItem("CASH_PACK_1", {}, {});
    const auto matchFee = Owed::AddAndPay({.Once = "Fee room", .Currency = "GC", .Amount = -500});
    AdvanceTime(10);
    EXPECT_EQ(payments, 0) << "taken and given back would be lost if the game were closed in between";
    EXPECT_EQ(till->Payments, 0);
    EXPECT_TRUE(matchFee.IsDone() && !matchFee.Result() && !Owed::Has("Fee room")) << "so nothing is returned, either";
}

TEST_F(Accounts, AFeeIsNotAskedOfWhoHasSignedInMeanwhile) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    ASSERT_TRUE(WaitUntil([this] { return Coins() == 25000; }, 5));
    FailRequestOnce("ChangeCurrency");
    std::optional<bool> isPaid;
    CGameSettings::DeductUserCurrency(100, [&](bool success) { isPaid = success; });
    const auto other = Service<Backend>().SignIn("his sister's");
    ASSERT_TRUE(WaitUntil([&] { return other.IsDone(); }, 5));
    const std::string payer = PlayfabManager::PlayfabId;
    ServiceSlot<RealMoneyStore>() = std::make_shared<FakeMoneyStore>();
    PlatformServices::Instance()->GetService<InAppPurchase::InAppPurchaseService>()->PurchaseItem("CASH_PACK_1", {}, {});
    PlayfabManager::PlayfabId = other.Result().Value;
    Preferences::Set(PlatformServices::PLAYER_ID, PlayfabManager::PlayfabId);
    EXPECT_TRUE(WaitUntil([&] { return isPaid.has_value(); }, 5));
    EXPECT_FALSE(*isPaid);
    const auto hers = Service<Backend>().Inventory();
    ASSERT_TRUE(WaitUntil([&] { return hers.IsDone(); }, 5));
    EXPECT_EQ(hers.Result().Value.Currencies.at("GC"), 25000);
    EXPECT_TRUE(Preferences::Has("Owed_" + payer)) << "what he has bought waits for him";
}

TEST_F(Accounts, EveryServiceGetsItsTurnWhateverTheOthersDo) {
    struct TestService : IGameService {
        std::function<void(ResultCallback)> Work;
        bool IsEnabled = true;
        void Initialize(ResultCallback completion) override { Work(std::move(completion)); }
        bool IsServiceEnabled() const override { return IsEnabled; }
    };
    const auto loader = std::make_shared<PlatformGameServiceLoader>();
    std::string told;
    const auto hire = [&](char name, std::function<void(ResultCallback)> work, bool isHired = true) {
        const auto clerk = std::make_shared<TestService>();
        clerk->Work = std::move(work);
        clerk->IsEnabled = isHired;
        loader->RegisterService(clerk, [&told, name](bool success) {
            (told += name) += success ? '+' : '-';
            if (name == 'd') throw std::runtime_error("a listener's fault");
        });
    };
    hire('a', [](auto done) { done(false); });
    hire('b', [](auto) { throw std::runtime_error("a service's fault"); });
    hire('c', [](auto) {}, false);
    hire('d', [](auto done) { Delay(SceneObject::Create("late"), 0.1f, [done] { done(true); }); });
    hire('e', [](auto done) { done(true); });
    const auto object = SceneObject::Create("loader");
    object->Add<Catalog>()->Run(PlatformGameServiceLoader::StartSerivices(loader, [&](bool) { told += '.'; }));
    AdvanceTime(1);
    EXPECT_EQ(told, "a-b-d+e+.");
    ExpectCaughtExceptions(2);
}

TEST_F(Accounts, ALateAnswerDoesNotUndoNewerWrites) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    PlatformServices::Instance()->SetUserData("progress", "old");
    PlatformServices::Instance()->SetUserData("PlayerXp", "100");
    AdvanceTime(0.2f);
    RestartServices();
    ASSERT_TRUE(WaitUntil([] { return PlatformServices::Instance()->GetService<IUserDataService>() != nullptr; }, 2));
    PlatformServices::Instance()->SetUserData("progress", "new");
    CGameSettings::SetPlayerXp(50);
    AdvanceTime(0.5f);
    EXPECT_EQ(PlatformServices::Instance()->GetUserData("progress"), "new");
    EXPECT_EQ(CGameSettings::GetPlayerXp(), 150) << "what is added is added to what the account has";
}

TEST_F(Accounts, DamagedOnesAreSetAside) {
    std::filesystem::create_directories(GameDataFolder::Path());
    std::ofstream(GameDataFolder::Path() + "/backend.sqlite") << std::string(4000, 'x');
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    EXPECT_EQ(Coins(), 25000);
    EXPECT_EQ(std::filesystem::file_size(GameDataFolder::Path() + "/backend.sqlite.damaged"), 4000u);
    EXPECT_NE(Service<Backend>().TakeMessageForUser(), ""); // the main menu shows this message to the player
}

// Repeats each action until it succeeds, as a player would. Each attempt must call back once, in a later frame, and a failed one
// must cost nothing.
class Failures : public Accounts, public testing::WithParamInterface<const char*> {
protected:
    using Request = std::function<void(std::function<void(bool)>)>;
    void ExpectGrantedWithinTwoTries(const char* what, const Request& request) {
        for (int tries = 0; tries < 2; ++tries) {
            const int before = Coins();
            int answers = 0;
            bool isGranted = false;
            request([&](bool success) {
                ++answers;
                isGranted = success;
            });
            EXPECT_EQ(answers, 0) << what;
            EXPECT_TRUE(WaitUntil([&] { return answers > 0; }, 10)) << what;
            AdvanceTime(6); // long enough for the game to repeat what has failed
            EXPECT_EQ(answers, 1) << what;
            if (isGranted) return;
            EXPECT_EQ(Coins(), before) << what;
        }
        ADD_FAILURE() << what << " fails for good";
    }
};

TEST_P(Failures, OneLostRequestChangesNothingInTheEnd) {
    FailRequestOnce(GetParam());
    RestartServices();
    if (SignIn() != true) ASSERT_EQ(SignIn(), true);
    ASSERT_TRUE(WaitUntil(
        [&] {
            // the card pack has a lower price on the date of this test
            const auto* pack = Shop().GetCatalogItemByItemID("CARD_PACK_3");
            return pack && pack->DiscountedPrice != -1 && Shop().GetRentableItemByItemID("STADIUM_HARBOUR") &&
                   Inventory::isLoaded && Coins() == 25000 && PlatformServices::Instance()->IsUserDataLoaded();
        },
        20));
    const auto facade = [] { return PlatformServices::Instance(); };
    ExpectGrantedWithinTwoTries(
        "buy", [&](auto done) { Shop().TryItemPurchase("STADIUM_HARBOUR", [=] { done(true); }, [=] { done(false); }); });
    EXPECT_EQ(Coins(), 10000);
    ExpectGrantedWithinTwoTries("rent", [&](auto done) {
        Shop().TryRentStoreItem("STADIUM_HARBOUR", "GC", Rent(), [=](const CatalogItem* item) { done(item != nullptr); });
    });
    EXPECT_EQ(Coins(), 10000 - Rent());
    ExpectGrantedWithinTwoTries("grant", [&](auto done) {
        Shop().TryFakeItemPurchase(*Shop().GetCatalogItemByItemID("QMR_WIN_2"),
                                   [=](bool success, const std::string&, const CatalogItem&) { done(success); });
    });
    EXPECT_EQ(Coins(), 10500 - Rent());
    const auto inventory = [&] { return facade()->GetService<InventoryAndStoreService::IInventoryService>(); };
    ExpectGrantedWithinTwoTries("consume", [&](auto done) { inventory()->ConsumeInventoryItem("STADIUM_HARBOUR", done); });
    ExpectGrantedWithinTwoTries("pay out", [&](auto done) { ZRTCurrency::Instance()->AddCurrency("GC", 100, done); });
    ExpectGrantedWithinTwoTries("write", [&](auto done) { facade()->SetUserData("progress", "kept", done); });
    ExpectGrantedWithinTwoTries("count", [&](auto done) { facade()->SetUserStat(UserStatsKey::TOTAL_RUNS_MP, 321, done); });

    RestartServices();
    ASSERT_TRUE(WaitUntil([&] { return Inventory::isLoaded && facade()->IsUserDataLoaded() && Coins() > 0; }, 10));
    AdvanceTime(0.2f);
    EXPECT_EQ(Coins(), 10600 - Rent());
    EXPECT_TRUE(inventory()->GetDurableInventoryItem("STADIUM_HARBOUR"));
    EXPECT_FALSE(inventory()->GetConsumableInventoryItem("STADIUM_HARBOUR"));
    EXPECT_EQ(facade()->GetUserData("progress"), "kept");
    EXPECT_EQ(facade()->GetUserStat(UserStatsKey::TOTAL_RUNS_MP), 321);
}
INSTANTIATE_TEST_SUITE_P(Of, Failures,
                         testing::Values("nothing", "SignIn", "SetDisplayName", "TitleData", "UserData", "Statistics", "Store",
                                         "Catalogue", "Inventory", "Buy", "Consume", "ChangeCurrency", "SetUserData",
                                         "SetStatistics"),
                         [](const auto& request) { return std::string(request.param); });

TEST_F(Accounts, TheChosenFigureBecomesTheBalance) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    const auto screen = SceneObject::Create("Compare")->Add<DataCompareScreen>();
    for (const auto& container : {&screen->localDataContainers, &screen->cloudDataContainers}) {
        *container = SceneObject::Create("Side")->Add<CompareDataContainer>();
        (*container)->coins = (*container)->Object().Add<Label>();
    }
    for (const bool isLocal : {true, false}) {
        int told = 0;
        screen->Object().SetActive(true);
        screen->InitFillData({31000}, {25000}, [&] { ++told; }); // coins saved on the device, and in the account on the server
        EXPECT_EQ(screen->localDataContainers->coins->Text, "31000");
        isLocal ? screen->OnLocalDataSelected() : screen->OnCloudDataSelected();
        screen->OnCompareSelected(); // pressing the button a second time must change nothing
        AdvanceTime(0.2f);
        EXPECT_EQ(Coins(), isLocal ? 31000 : 25000);
        EXPECT_EQ(told, 1);
        EXPECT_FALSE(screen->Object().IsActive());
    }
}

TEST_F(Accounts, GetWhatWasOnItsWayWhenTheGameWasClosed) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    ServiceRequestQueue::AreResponsesDelayed = true;
    PlatformServices::Instance()->SetUserData("cup", "won");
    PlatformServices::Instance()->SetUserStat(UserStatsKey::TOTAL_RUNS_MP, 321);
    AdvanceTime(0.2f);
    ServiceRequestQueue::Clear();
    ServiceRequestQueue::AreResponsesDelayed = false;
    RestartServices();
    ASSERT_TRUE(WaitUntil([] { return PlatformServices::Instance()->IsUserDataLoaded(); }, 5));
    AdvanceTime(0.1f);
    const auto texts = Service<Backend>().UserData({"cup"});
    const auto runs = Service<Backend>().Statistics({"TOTAL_RUNS_MP"});
    ASSERT_TRUE(WaitUntil([&] { return runs.IsDone(); }, 1));
    EXPECT_EQ(texts.Result().Value["cup"], "won");
    EXPECT_EQ(runs.Result().Value["TOTAL_RUNS_MP"], 321);
}

TEST_F(Accounts, FindWhatWasPaidWithoutAnAnswer) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    SimulatedBackendFault = [](std::string_view name) {
        return name == "ChangeCurrency" ? std::optional<std::string>("Unavailable") : std::nullopt;
    };
    // as if the server had carried out the payment, but its response had been lost
    Service<Backend>().SetUserData({{"ticket", "paid"}});
    std::optional<bool> answer;
    CGameSettings::DeductUserCurrency(100, [&](bool isPaid) { answer = isPaid; }, {{"ticket", "paid"}});
    ASSERT_TRUE(WaitUntil([&] { return answer.has_value(); }, 10));
    EXPECT_EQ(answer, false);
    EXPECT_TRUE(WaitUntil([] { return PlatformServices::Instance()->GetUserData("ticket") == "paid"; }, 1));
}

// The failed save is sent again later, and must not overwrite what the payment has saved.
TEST_F(Accounts, KeepWhatWasPaidRightAfterASaveThatFailed) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    for (const bool isAnswerLost : {false, true}) {
        const int before = Coins();
        SimulatedBackendFault = [=, hasFailed = false](std::string_view request) mutable -> std::optional<std::string> {
            if (request == "SetUserData" && !std::exchange(hasFailed, true)) return "Unavailable";
            if (request == "ChangeCurrency" && isAnswerLost) return "ResponseLost";
            return std::nullopt;
        };
        PlatformServices::Instance()->SetUserData("ticket", "none");
        CGameSettings::DeductUserCurrency(100, {}, {{"ticket", "paid"}});
        AdvanceTime(15);
        EXPECT_EQ(LoadUserDataFromBackend("ticket"), "paid");
        EXPECT_EQ(Coins(), before - 100);
    }
}

// The next run of the game sends the list of unsent changes. It must not contain the value from before the payment.
TEST_F(Accounts, KeepWhatWasPaidWhenTheGameIsClosedAtOnce) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    SimulatedBackendFault = [](std::string_view name) {
        return name == "SetUserData" ? std::optional<std::string>("Unavailable") : std::nullopt;
    };
    PlatformServices::Instance()->SetUserData("ticket", "none");
    std::optional<bool> answer;
    CGameSettings::DeductUserCurrency(100, [&](bool isPaid) { answer = isPaid; }, {{"ticket", "paid"}});
    ASSERT_TRUE(WaitUntil([&] { return answer.has_value(); }, 5));
    EXPECT_EQ(answer, true);
    ServiceRequestQueue::Clear(); // the save that follows the payment is lost
    SimulatedBackendFault = nullptr;
    RestartServices();
    ASSERT_TRUE(WaitUntil([] { return PlatformServices::Instance()->IsUserDataLoaded(); }, 5));
    AdvanceTime(0.5f);
    EXPECT_EQ(LoadUserDataFromBackend("ticket"), "paid");
}

TEST_F(Accounts, SaveNothingWithAPaymentThatChangesOnlyTheBalance) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    AdvanceTime(1);
    int saves = 0;
    SimulatedBackendFault = [&](std::string_view name) -> std::optional<std::string> {
        saves += name == "SetUserData";
        return std::nullopt;
    };
    CGameSettings::DeductUserCurrency(100);
    Owed::Pay(); // the main menu may open at any moment, and pays what is owed: a fee on its way does not come back
    AdvanceTime(1);
    EXPECT_EQ(Coins(), 24900);
    EXPECT_EQ(saves, 0);
}

TEST_F(Accounts, KeepWhatWasPaidWhenTheSameTextIsSavedMeanwhile) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    CGameSettings::DeductUserCurrency(100, {}, {{"ticket", "paid"}});
    PlatformServices::Instance()->SetUserData("ticket", "none");
    AdvanceTime(1);
    EXPECT_EQ(PlatformServices::Instance()->GetUserData("ticket"), "paid");
    EXPECT_EQ(LoadUserDataFromBackend("ticket"), "paid");
}

// A request is repeated while its response is missing, so a server that hangs may carry out an old save long after a payment.
TEST_F(Accounts, KeepWhatWasPaidWhenACopyOfAnEarlierSaveComesLate) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    PlatformServices::Instance()->SetUserData("ticket", "none");
    AdvanceTime(0.5f);
    const Texts copy{{"ticket", "none"}, {SaveNumberKey, LoadUserDataFromBackend(SaveNumberKey)}};
    for (const bool isSaveAnswered : {true, false}) {
        SCOPED_TRACE(isSaveAnswered);
        SimulatedBackendFault = [=](std::string_view name) {
            return name == "SetUserData" && !isSaveAnswered ? std::optional<std::string>("ResponseLost") : std::nullopt;
        };
        CGameSettings::DeductUserCurrency(100, {}, {{"ticket", "paid"}});
        AdvanceTime(1);
        SimulatedBackendFault = nullptr;
        Service<Backend>().SetUserData(copy);
        EXPECT_EQ(LoadUserDataFromBackend("ticket"), "paid");
    }
    // Another device with this account has saved, and its clock is ahead. What this one saves counts nevertheless.
    Service<Backend>().SetUserData({{SaveNumberKey, "9000000000000000"}});
    PlatformServices::Instance()->SetUserData("ticket", "used");
    EXPECT_TRUE(WaitUntil([&] { return LoadUserDataFromBackend("ticket") == "used"; }, 15));
    // Both count on from that number, as if the other device had been switched on before this one saved.
    const long long latest = std::stoll(LoadUserDataFromBackend(SaveNumberKey));
    Service<Backend>().SetUserData({{SaveNumberKey, std::to_string(latest + 1)}});
    PlatformServices::Instance()->SetUserData("ticket", "new");
    EXPECT_TRUE(WaitUntil([&] { return LoadUserDataFromBackend("ticket") == "new"; }, 15));
}

TEST_F(Accounts, GetWhatAnOlderGameHadNotSentWhereItWasPlayed) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    // older versions kept a single list of unsent data for all servers
    const std::string list = "UnsentData_" + PlayfabManager::PlayfabId;
    for (const auto& [place, cup] : {std::pair("", "won"), {"play.example.org", "lost"}}) {
        Preferences::Set(list, std::string(R"({"cup":")") + cup + "\"}");
        Preferences::Set("AccountsAt", place);
        RestartServices();
        ASSERT_TRUE(WaitUntil([] { return PlatformServices::Instance()->IsUserDataLoaded(); }, 5));
        AdvanceTime(0.5f);
        EXPECT_EQ(LoadUserDataFromBackend("cup"), "won");
        EXPECT_FALSE(Preferences::Has(list));
    }
    // The unsent data of the other server stays until the player uses that server again.
    EXPECT_EQ(Preferences::Get(list + "@play.example.org", ""), R"({"cup":"lost"})");
}

TEST_F(Accounts, TakeLaterWhatTheyCannotTakeNow) {
    RestartServices();
    ASSERT_EQ(SignIn(), true);
    SimulatedBackendFault = [](std::string_view name) {
        return name == "SetUserData" ? std::optional<std::string>("Unavailable") : std::nullopt;
    };
    PlatformServices::Instance()->SetUserData("cup", "begun");
    PlatformServices::Instance()->SetUserData("cup", "won");
    PlatformServices::Instance()->SetUserData("ticket", "none");
    AdvanceTime(1);
    // this payment's data is newer than the unsent save, and must not be overwritten
    CGameSettings::DeductUserCurrency(100, {}, {{"ticket", "paid"}});
    AdvanceTime(1);
    RestartServices(); // starts the services again, as if the game had been closed
    ASSERT_TRUE(WaitUntil([] { return PlatformServices::Instance()->IsUserDataLoaded(); }, 5));
    EXPECT_EQ(PlatformServices::Instance()->GetUserData("cup"), "won");
    EXPECT_EQ(PlatformServices::Instance()->GetUserData("ticket"), "paid");
    AdvanceTime(1);
    SimulatedBackendFault = nullptr;
    const auto taken = [this] {
        const auto answer = Service<Backend>().UserData({"cup"});
        WaitUntil([&] { return answer.IsDone(); }, 1);
        return answer.Result().Value["cup"];
    };
    EXPECT_TRUE(WaitUntil([&] { return taken() == "won"; }, 15));
    AdvanceTime(1);
    Service<Backend>().SetUserData({{"cup", "the next one"}}); // the user plays on with another device
    RestartServices();
    ASSERT_TRUE(WaitUntil([] { return PlatformServices::Instance()->IsUserDataLoaded(); }, 5));
    AdvanceTime(0.5f);
    EXPECT_EQ(taken(), "the next one") << "what has been sent is not sent again";
}
