// Tests what the store shows and charges, and the tables that define it.
#include "GameTest.h"
#include "data/CGameSettings_Cards.h"
#include "economy/CPromotionalPopupValues.h"
#include "economy/CStoreItem.h"
#include "economy/Catalog.h"
#include "foundation/CGenericDB.h"
#include "foundation/JSON.h"
#include "liveops/CRewardValues.h"
#include "loading/CStoreUIValues.h"
#include "platform/accounts/Accounts.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/interface/Interface.h"
#include "platform/services/Backend.h"
#include "platform/services/LocalServices.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "services/AnalyticsParameters.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "store/CoinParticlePlacementController.h"
#include "store/SalePopup.h"
#include "store/StoreOffers.h"

using namespace Tavmo::Framework::PlatformServices;

TEST_F(GameTest, MoreCoinsFlyLonger) {
    const auto flight = SceneObject::Create("Flight")->Add<CoinParticlePlacementController>();
    flight->AmountForDurationChange_store = 100;
    flight->AmountForDurationChange_other = 10;
    struct Case {
        bool IsCoinAnimation, IsAnimationInStore;
        int Amount;
        float Seconds;
    };
    for (const Case& c :
         {Case{true, true, 100, 1.1f}, {true, true, 600, 1.6f}, {true, false, 110, 2.1f}, {false, false, 110, 1.11f}}) {
        flight->isGC = c.IsCoinAnimation;
        EXPECT_FLOAT_EQ(flight->getDuration(c.Amount, c.IsAnimationInStore), c.Seconds) << c.Amount;
    }
    int done = 0;
    flight->startParticleAnim(Vec3(0), Vec3(100), 0, true, [&](bool) { ++done; });
    AdvanceTime(1);
    flight->startParticleAnim(Vec3(0), Vec3(100), 0, true, [&](bool) { done += 10; });
    AdvanceTime(2.2f);
    EXPECT_TRUE(flight->isAnimRun);
    AdvanceTime(0.2f);
    EXPECT_FALSE(flight->isAnimRun);
    EXPECT_EQ(done, 10) << "the second takes the place of the first";
}

TEST_F(GameTest, APaymentIsReportedWithTheNewBalance) {
    StartGameToMenu();
    LoggedAnalyticsEvents.clear();
    CarryOutSteps(R"(tap Right/Cash
        wait "RECOMMENDED"
        tap Popular/Buy
        tap Buttons/Yes
        wait "CONGRATULATIONS!"
        tap "OK"
        pause 3
        tap Shop/Tabs/Coins
        tap "20"
        tap Buttons/Yes
        wait "CONGRATULATIONS!"
        tap "OK"
        pause 3
        tap Shop/Tabs/Grounds
        tap "15000"
        tap Buttons/Yes
        wait "CONGRATULATIONS!"
        tap "OK"
        pause 1)");
    std::map<std::string, int> balances{{"gc", 25000}, {"pc", 50}};
    int payments = 0;
    for (auto& [event, values] : LoggedAnalyticsEvents) {
        if (!event.starts_with("c_credit_") && !event.starts_with("c_debit_")) continue;
        const std::string currency = event.substr(event.size() - 2);
        const int amount = std::stoi(values[AnalyticsParameters::Param_Economy_Amount]);
        balances[currency] += event.starts_with("c_credit_") ? amount : -amount;
        EXPECT_EQ(values["blalance_" + currency], std::to_string(balances[currency])) << event << " " << amount;
        ++payments;
    }
    EXPECT_EQ(payments, 4); // the payments are: cash bought, cash paid for coins, coins received, and coins paid for a ground
    EXPECT_EQ(balances, (std::map<std::string, int>{{"gc", CGameSettings::GetUserCurrency()},
                                                    {"pc", CGameSettings::GetUserPremiumCurrency()}}));
}

TEST_F(GameTest, AnOpenStoreFillsWhenTheCatalogueComesLate) {
    SimulatedBackendFault = [](std::string_view request) {
        return request == "Catalogue" ? std::optional<std::string>("Unavailable") : std::nullopt;
    };
    StartGameToMenu();
    CarryOutSteps("tap Right/Coins\nwait Shop/Tabs/Coins");
    SimulatedBackendFault = nullptr;
    CarryOutSteps("wait \"144000\"\ntap Shop/Tabs/Cash\nwait \"RECOMMENDED\"");
}
TEST_F(GameTest, AGroundIsSoldOnceAndForItsPrice) {
    SimulatedBackendFault = [](std::string_view request) {
        return request == "Catalogue" ? std::optional<std::string>("Unavailable") : std::nullopt;
    };
    StartGameToMenu();
    CarryOutSteps(
        "tap \"QUICK MATCH\"\nwait \"AGAINST\"\ntap \"NEXT\"\nwait Playing\npause 0.5\ntap \"NEXT\"\nwait HARBOUR/Rent\n"
        "gone HARBOUR/Own");
    SimulatedBackendFault = nullptr;
    CarryOutSteps(
        "wait HARBOUR/Own\nexpect HARBOUR/Own \"80\"\ntap Back\nwait Playing\npause 0.5\ntap \"NEXT\"\nwait HARBOUR/Rent");
    // He buys it, and the answer is lost: it must not be rented out to him.
    Service<Backend>().Buy(PlayfabManager::StoreCatalogVersion, "STADIUM_HARBOUR", "GC", 15000, "", "");
    PlatformServices::Current<InventoryAndStoreService::IInventoryService>()->UpdateInventory();
    CarryOutSteps("gone HARBOUR/Rent");
}

TEST_F(GameTest, WhoIsShortOfMoneyIsLedToItAndBack) {
    StartGameToMenu();
    for (const auto& [missing, sold] : {std::pair(CatalogItemType::CASH, "RECOMMENDED"), {CatalogItemType::COINS, "144000"}}) {
        CGameSettings::InvokeInsufficientCurrencyPopup(missing);
        CarryOutSteps("wait \"GET MORE\"\npause 0.3\ntap \"GET MORE\"\nwait \"" + std::string(sold) +
                      "\"\npause 0.3\ntap Back\nwait \"QUICK MATCH\"\npause 0.3");
    }
}

TEST_F(GameTest, ASaleThatEndsBeforeTheAnswerIsNotPaidAtThePriceAfterIt) {
    StartGameToMenu();
    auto& pack = *std::ranges::find(Catalog::Current()->m_CatalogItems, "CARD_PACK_3", &CatalogItem::ItemId);
    CarryOutSteps(
        "tap Right/Coins\nwait \"144000\"\ntap \"CARDS\"\nwait \"STAR PACK\"\npause 0.5\ntap \"7000\"\nwait Buttons/Yes");
    pack.SaleEndTime = DateTime{DateTime::Utc().Seconds - 1}.Format("dd-MM-yyyy HH:mm:ss");
    CarryOutSteps("tap Buttons/Yes\nwait \"NOT BOUGHT\"\npause 0.3\ntap \"OK\"\npause 0.3\ntap \"7000\"\nwait \"9000 COINS\"");
    EXPECT_EQ(CGameSettings::GetUserCurrency(), 25000);
    CarryOutSteps("pause 0.3\ntap Buttons/No\npause 0.3\ntap Home\nwait \"QUICK MATCH\"\npause 0.5");
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 4 * 86400).c_str(), true);
    CarryOutSteps("tap Right/Coins\nwait \"144000\"\ntap \"CARDS\"\nwait \"9000\"\npause 0.5\ntap \"9000\"\nwait "
                  "Buttons/Yes\ntap Buttons/Yes");
    EXPECT_TRUE(WaitUntil([] { return CGameSettings::GetUserCurrency() == 16000; }, 5))
        << "days later the server has forgotten the sale";
}

TEST_F(GameTest, AGameThatWasLeftOpenLearnsNewPrices) {
    StartGameToMenu();
    const auto shop = Catalog::Current();
    const auto itemOf = [](auto& items, const char* id) -> CatalogItem& {
        return *std::ranges::find(items, id, &CatalogItem::ItemId);
    };
    // the first try is refused, and the page then shows the new price, for which the item can be bought
    const auto buy = [this](const std::string& button, const std::string& before, const std::string& now) {
        const std::string yes = "wait Buttons/Yes\npause 0.5\ntap Buttons/Yes\n";
        CarryOutSteps(
            "wait " + button + "\npause 0.5\nexpect " + button + " \"" + before + "\"\ntap " + button + "\n" + yes +
            "wait \"YOUR PURCHASE DID NOT GO THROUGH. THE PRICE HAS CHANGED.\"\npause 0.5\ntap \"OK\"\npause 0.5\nexpect " +
            button + " \"" + now + "\"\ntap " + button + "\nexpect Buttons/Yes \"" + now + "\"\n" + yes);
    };
    itemOf(shop->m_CatalogItems, "COINS_PACK_1").CashPrice = 10; // as it was when the game was started
    CarryOutSteps("tap Right/Coins");
    buy("Pack(Clone)/Buy", "10", "20");
    CarryOutSteps("wait \"CONGRATULATIONS!\"\npause 0.5\ntap \"OK\"\npause 3");
    EXPECT_EQ(CGameSettings::GetUserPremiumCurrency(), 30);

    CarryOutSteps("wait \"60\"\npause 0.3\ntap \"60\"\nwait Buttons/Yes");
    itemOf(shop->m_CatalogItems, "COINS_PACK_2").CashPrice = 30; // new prices arrive during the question
    CarryOutSteps(
        "pause 0.5\ntap Buttons/Yes\nwait \"NOT BOUGHT\"\npause 0.5\ntap \"OK\"\npause 0.5\ntap Home\nwait \"QUICK MATCH\"");

    itemOf(shop->m_RentableItems, "STADIUM_HARBOUR").CoinPrice = 100;
    CarryOutSteps("pause 0.5\ntap \"QUICK MATCH\"\nwait \"AGAINST\"\ntap \"NEXT\"\nwait Playing\npause 0.5\ntap \"NEXT\"");
    const int coins = CGameSettings::GetUserCurrency();
    buy("HARBOUR/Rent", "100", "200");
    CarryOutSteps("gone HARBOUR/Rent");
    EXPECT_TRUE(WaitUntil([&] { return CGameSettings::GetUserCurrency() == coins - 200; }, 5));
}

TEST(StoreOffers, TellHowLongTheyLast) {
    const DateTime now = *DateTime::Parse("20-12-2026 12:00:00", "dd-MM-yyyy HH:mm:ss");
    for (const auto& [end, text] : {std::pair("", ""),
                                    {"22-12-2026 12:00:00", "2 DAYS LEFT"},
                                    {"21-12-2026 13:30:00", "25 HOURS LEFT"},
                                    {"20-12-2026 12:01:30", "1 MINUTE LEFT"}})
        EXPECT_EQ(StoreOffers::TimeLeftText(now, end), text);
}
TEST(StoreOffers, EndWhileOneLooksAtThem) {
    CStoreItem item;
    item.CoinPrice = 3000;
    item.DiscountedPrice = 2000;
    for (const auto& [seconds, price, sign] : {std::tuple(90, 2000, "33% OFF, 1 MINUTE LEFT"), {-1, 3000, ""}}) {
        item.SaleEndTime = DateTime{DateTime::Utc().Seconds + seconds}.Format("dd-MM-yyyy HH:mm:ss");
        EXPECT_EQ(item.PriceInCoins(), price);
        EXPECT_EQ(StoreOffers::SaleText(item), sign);
    }
}

TEST_F(GameTest, AGameThatWasLeftOpenLearnsWhatAnotherDeviceHasEarned) {
    StartGameToMenu();
    CarryOutSteps("expect Right/Coins \"25000\"");
    Service<Backend>().ChangeCurrency("GC", 7000); // the other device
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 3600).c_str(), true);
    CarryOutSteps("wait \"32000\"");
}

TEST_F(GameTest, EverySaleIsCheaperThanBeforeAndAfterIt) {
    StartGameToMenu();
    int sales = 0;
    for (const CatalogItem& item : Catalog::Current()->CatalogItems()) {
        if (item.DiscountedPrice < 0) continue;
        ++sales;
        EXPECT_LT(item.DiscountedPrice, item.CoinPrice) << item.Name;
        EXPECT_FALSE(item.SaleEndTime.empty()) << item.Name << " never costs more";
    }
    EXPECT_GT(sales, 0);
}

// Larger packs may contain only the extra amount that the store announces. Otherwise users who save their cash for the largest
// pack would get many times as much as others.
TEST(StoreGoods, ABiggerPackBringsOnlyTheExtraThatItTells) {
    std::vector<CatalogueRecord> records;
    ASSERT_TRUE(ReadJson(*Load<std::string>("backend/catalogues/Catalog"), records));
    std::map<CatalogItemType, float> usual; // coins or cash for one unit of the price, in the first pack of each type
    for (const auto& record : records) {
        const CStoreItem item = StoreItemFrom(record);
        const bool isCoins = item.ItemType == CatalogItemType::COINS, isCash = item.ItemType == CatalogItemType::CASH;
        const float price = isCoins ? item.CashPrice : item.RealMoneyPrice;
        if (!(isCoins || isCash) || price <= 0) continue;
        const float brings = (static_cast<float>(item.BundledAmount(isCoins ? "GC" : "PC")) - item.ExtraReward) / price;
        EXPECT_NEAR(brings / usual.try_emplace(item.ItemType, brings).first->second, 1, 0.02) << item.Name;
    }
    EXPECT_EQ(usual.size(), 2u);
}

TEST_F(GameTest, ATableOfTheStoreIsReadAsItIsWritten) {
    CStoreUIValues values;
    values.ReadFromJSONText(
        JSON(R"({"ver": "2", "StoreTabs": [{"m_TabOrderNo": "1", "m_Name": "Cards", "m_Type": "Card", "m_Contents": ""},
        {"m_TabOrderNo": "x", "m_Name": "Gold", "m_Type": "Gold", "m_Contents": [{"m_Name": "Box", "m_Price": "dear", "m_QuantityYouGet": 5,
        "m_Currency": "InApp", "m_OfferPrice": "1.5", "m_IsOfferAvailable": "True"}]}]})"));
    ASSERT_EQ(values.m_TabList.size(), 2u);
    EXPECT_TRUE(values.m_TabList[0].m_Contents.empty());
    CStoreUIValues copy;
    copy.ReadFromJSONText(JSON(values.WriteToJson()));
    ASSERT_EQ(copy.m_TabList.size(), 2u);
    ASSERT_EQ(copy.m_TabList[1].m_Contents.size(), 1u);
    const CTabContentValue& offer = copy.m_TabList[1].m_Contents[0];
    EXPECT_EQ(std::tuple(offer.m_Name, offer.m_Price, offer.m_QuantityYouGet, offer.m_OfferPrice, offer.m_IsOfferAvailable),
              std::tuple("Box", 0.0f, 5, 1.5f, true));
    copy.ReadFromJSONText(JSON(R"({"StoreTabs": [{"m_Type": "gold"}]})"));
    EXPECT_EQ(copy.m_TabList.size(), 2u) << "a broken table changes nothing";
}

TEST_F(GameTest, APromotionPicksItsPlayers) {
    const std::string rest =
        R"(, "m_buttonActionForStore": "STORE_GOLD", "m_WhichStoreElement": "NONE", "m_WhichOfferType": "GOLD",
        "m_remainingItems": "1", "m_featuredItem": "False", "m_minSpending": "0", "m_maxSpending": "10")";
    CPromotionalPopupValues values;
    values.ReadFromJSONText(
        JSON(R"({"PromotionalCampaigns": [{"m_header": "off", "m_isenabled": "False", "m_conditionRegion": "ALL")" + rest +
             R"(}, {"m_header": "others", "m_isenabled": "True", "m_conditionRegion": "AllButThese", "m_regions": "IND,UK")" +
             rest + R"(}, {"m_header": "all", "m_isenabled": "True", "m_conditionRegion": "ALL")" + rest + "}]}"));
    ASSERT_EQ(values.m_lstCampaigns.size(), 3u);
    using enum PromoCampaign_Regions;
    EXPECT_EQ(values.m_lstCampaigns[1].m_regions, (std::vector{AUS, IND, UK}));
    EXPECT_EQ(values.GetCampaign(IND, 5), &values.m_lstCampaigns[2]);
    EXPECT_EQ(values.GetCampaign(USA, 5), &values.m_lstCampaigns[1]);
    EXPECT_FALSE(values.GetCampaign(IND, 0));
    EXPECT_FALSE(values.GetCampaign(IND, 10));
}

TEST_F(GameTest, ARewardIsDrawnByItsRates) {
    CRewardValues values;
    values.m_ListOfMatch = {{1, 2, {{CRewardValues::Result::WIN, {40, 70, 80, 90, 100}, {5, 6, 7, {0, 0, 100}}}}}};
    std::map<CRewardValues::ERewardType, int> drawn;
    for (int i = 0; i < 2000; ++i) {
        const auto reward = values.GetReward(2, 1, CRewardValues::Result::WIN);
        ++drawn[reward.m_type];
        if (reward.m_type == CRewardValues::ERewardType::Gold) EXPECT_EQ(reward.m_iValue, 6);
        if (reward.m_type == CRewardValues::ERewardType::Card) EXPECT_EQ(reward.m_iValue, 2);
    }
    EXPECT_NEAR(drawn[CRewardValues::ERewardType::Sliver], 800, 120);
    EXPECT_NEAR(drawn[CRewardValues::ERewardType::Card], 200, 80);
    EXPECT_EQ(drawn[CRewardValues::ERewardType::None], 0);
    EXPECT_EQ(values.GetReward(1, 1, CRewardValues::Result::WIN).m_type, CRewardValues::ERewardType::None);
}

// The product is paid, but cannot be delivered yet: nobody may say that it is not bought.
TEST_F(GameTest, WhatIsPaidAndStillOwedIsNotCalledNotBought) {
    StartGameToMenu();
    CarryOutSteps("tap Right/Cash\nwait \"RECOMMENDED\"");
    for (const std::string cash : {"215", "380"}) {
        CarryOutSteps("tap Popular/Buy\nwait \"CONFIRMATION\"");
        SimulatedBackendFault = [](std::string_view name) {
            return name == "Deliver" ? std::optional<std::string>("NoRoom") : std::nullopt;
        };
        CarryOutSteps("tap Buttons/Yes\nwait \"PURCHASE\"\ntap \"OK\"\npause 1");
        EXPECT_FALSE(CGenericDB::Get()->Object().IsActiveInScene()) << CGenericDB::Get()->m_TxtTitle->Text;
        SimulatedBackendFault = nullptr;
        CarryOutSteps("pause 12\nexpect Right/Cash \"" + cash + "\"");
    }
}
