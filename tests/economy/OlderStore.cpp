// Tests the former store and other pages that the game no longer opens, in a scene made for them.
#include "GameTest.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/VQ_UIManager.h"
#include "loading/CSuperStarOfTheDayValue.h"
#include "loading/PromotionData.h"
#include "older/CStorePanel.h"
#include "older/CSuperStackPackStore.h"
#include "older/PartnerMessages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "store/CInitialPlayerCard.h"
#include "store/CoinCashContent.h"
#include "store/SalePopup.h"
#include "store/StorePopups.h"
#include "store/StoreTabs.h"

namespace S = CGameSettings;

class OlderStore : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        StartGameToMenu();
        const int coins = S::GetUserCurrency();
        OpenScene("scenes/OlderStore", true);
        ASSERT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins + 500000; }, 5));
        AdvanceFrames(2);
    }
    template <class T> static Ref<T> FindOnly() { return FindAllInScenes<T>().front(); }
};

TEST_F(OlderStore, APlayerIsPaidForOnce) {
    const int first = CGameFSM::S_FSM->PlayerIds.at(0), second = CGameFSM::S_FSM->PlayerIds.at(1);
    for (const int id : {first, second}) S::SetPlayerOwn(id, false);
    CarryOutSteps("tap \"OLD STORE\"\npause 0.5");
    const auto page = FindOnly<CStorePanel>();
    ASSERT_TRUE(page->Active);
    ASSERT_GE(page->_cStorePlayerTileRef.size(), 2u);
    const auto tile = page->_cStorePlayerTileRef[0], dear = page->_cStorePlayerTileRef[1];
    EXPECT_EQ(tile->m_ID, first);
    tile->playerCost = 200000;
    dear->playerCost = 400000;
    AdvanceFrames(1);
    EXPECT_EQ(tile->buttonText->Text, "    2 L");
    const int coins = S::GetUserCurrency();
    tile->onClickBuy();
    CarryOutSteps("expect \"Shall he join\"\ntap \"CANCEL\"\npause 0.2");
    page->onClickBuy(); // has no effect, because the user has cancelled the purchase
    tile->onClickBuy();
    page->onClickBuy();
    tile->onClickBuy(); // has no effect, because the payment for this player is under way
    page->onClickBuy();
    ASSERT_TRUE(WaitUntil([&] { return S::GetPlayerOwn(first); }, 5));
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), coins - 200000);
    EXPECT_FALSE(tile) << "he is no longer on offer";
    dear->onClickBuy();
    EXPECT_FALSE(page->storePopUp->IsActive()) << "more than he has";
    EXPECT_FALSE(S::GetPlayerOwn(second));
    CarryOutSteps("tap Tabs/Coins\npause 0.3\nexpect \"1200\"");
    Preferences::Set("DisplayAd", 0);
    CarryOutSteps("pause 0.1\nexpect \"PURCHASED\"\ntap Store/Head/Back\npause 0.3");
    EXPECT_TRUE(CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE));
}

TEST_F(OlderStore, TilesTellMoreAndOneBundleIsChosen) {
    CarryOutSteps("tap \"TILES\"\npause 0.3");
    const auto pack = FindOnly<PackTile>();
    pack->OnInfoClicked();
    AdvanceTime(1);
    EXPECT_FLOAT_EQ(pack->infoPopup->LocalScale().x, 1);
    EXPECT_FALSE(pack->infoButton->IsUsable);
    pack->OnInfoClicked(); // a second tap does not keep the popup open for longer
    AdvanceTime(2.5f);
    EXPECT_FLOAT_EQ(pack->infoPopup->LocalScale().x, 0);
    EXPECT_TRUE(pack->infoButton->IsUsable);

    const auto both = FindOnly<CoinsCashContentTile>();
    both->SetUpperContent("A", 100, 0, 1, "PC", "GC", false);
    both->SetLowerContent("B", 1000, 150, 1, "PC", "GC", false);
    EXPECT_EQ(both->m_UpperContentGO->Get<CoinCashContent>()->m_RewardText->Text, "100");
    EXPECT_EQ(both->m_LowerContentGO->Get<CoinCashContent>()->m_RewardText->Text, "1150");

    const auto bundles = FindOnly<BundlesPanel>();
    for (const auto& chosen : bundles->Contents) {
        chosen->OnBundleSelected();
        for (const auto& tile : bundles->Contents) {
            EXPECT_EQ(tile->m_BuyButton->IsUsable, tile == chosen);
            EXPECT_FLOAT_EQ(tile->Object().LocalScale().x, tile == chosen ? 1 : 0.9f);
        }
    }
}

TEST_F(OlderStore, StarPacksAreShownAndNotSold) {
    CarryOutSteps("tap \"STAR PACKS\"\npause 0.3\nexpect \"500 Coins\"\nexpect \"40 Gems\"");
    const int coins = S::GetUserCurrency(), cash = S::GetUserPremiumCurrency();
    CarryOutSteps("tap \"500 Coins\"\npause 0.5");
    EXPECT_EQ(S::GetUserCurrency(), coins);
    EXPECT_EQ(S::GetUserPremiumCurrency(), cash);

    const auto store = FindOnly<CSuperStackPackStore>();
    const auto squad = CGameFSM::S_FSM->PlayerIds;
    store->CurrentTeamExistingPlayerIdList = {{S::UserTeamID(), squad[0], 1}};
    for (int i = 0; i < 2; ++i) store->FillCurrentTeamNewPlayerIdsForRank(2); // the second call must not add players again
    EXPECT_EQ(store->CurrentTeamNewPlayerIdList.size(), squad.size() - 1);
    for (int i = 0; i < 2; ++i) store->FillOtherTeamNewPlayerIdRank(1, 15);
    ASSERT_EQ(store->OtherTeamNewPlayerIdList.size(), 30u);
    for (const auto& other : store->OtherTeamNewPlayerIdList) EXPECT_NE(other.teamId, S::UserTeamID());

    PlayerCard card;
    card.m_PlayerId = squad[0];
    const auto tile = store->CreatePlayerTile(card);
    EXPECT_EQ(tile->m_TxtPlayerOverallScore->Text, std::to_string(card.GetOverAllScore()));
    CarryOutSteps("tap \"STAR PACKS\"\npause 0.1\ntap \"STAR PACKS\"\npause 0.1");
    EXPECT_EQ(store->m_TileContent->InChildren<CSuperStarPackTile>().size(), 3u) << "made anew, not added";
}

TEST_F(OlderStore, TiredPlayersRestForAFilmOrGems) {
    CarryOutSteps("tap \"THREE TIRED\"\npause 0.3\nexpect \"more 3 out of energy\"\nexpect \"Cost:30 Gems\"");
    const auto popup = FindOnly<CEnergyOutPopup>();
    int done = 0;
    popup->Show(std::vector<PlayerCard>(2), [&] { ++done; });
    popup->OnPuchaseEnergyClick();
    popup->OnPuchaseEnergyClick();
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(popup->Active);
    CarryOutSteps("tap \"ONE TIRED\"\npause 0.3\nexpect \"WATCH\"\ntap \"CANCEL\"\npause 0.3");
    EXPECT_FALSE(popup->Active);
}

TEST_F(OlderStore, TheFirstCardsLeadToTheSquad) {
    CarryOutSteps("tap \"FIRST CARDS\"\npause 0.5");
    const auto cards = FindAllInScenes<CInitialPlayerCard>();
    EXPECT_EQ(std::ranges::count_if(cards, [](const auto& card) { return card->Object().IsActiveInScene(); }), 5);
    CarryOutSteps("tap \"NEXT\"\npause 0.5");
    EXPECT_TRUE(CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::TEAM_MANAGEMENT_STATE));
}

TEST_F(GameTest, TablesOfOffersAreReadWholeOrNotAtAll) {
    SalePopup::Instance().LoadDataCallBack(
        R"({"headerText": "SALE", "showPopupAtMainMenu": "False", "showOnlyFirstItemAsImage": "true",
        "popupFrequencyInMS": "5", "startTime": "01-01-2020 00:00:00", "endTime": "01-01-2020 00:00:01",
        "offers": [{"itemId_india": "HAT", "discountPrice": "x"}], "modes": [{"productName": "P", "isSaleOn": "True"}]})");
    const SalePopup& sale = SalePopup::Instance();
    EXPECT_EQ(std::tuple(sale.m_headerText, sale.m_showPopupAtMainMenu, sale.m_number_of_items_supported_on_sales_ui,
                         sale.m_offers.at(0).ItemId),
              std::tuple("SALE", false, 3, "HAT"));
    EXPECT_FALSE(SalePopup::IsSalesOn());
    SalePopup::Instance().LoadDataCallBack(R"({"headerText": "BROKEN", "showPopupAtMainMenu": "perhaps"})");
    EXPECT_EQ(SalePopup::Instance().m_headerText, "SALE");

    const auto defaults = SceneObject::Create("Defaults")->Add<DefaultSalePopup>();
    defaults->setDefaultData(SalePopup::Instance());
    SalePopup copy;
    defaults->setStoreTabData(copy);
    EXPECT_EQ(copy.m_modes.at(0).ProductName, "P");

    SalePopup::SetInstance(std::make_shared<SalePopup>());
    SalePopup::Instance().LoadData(); // loads the copy that was saved of the last valid document
    EXPECT_EQ(SalePopup::Instance().m_headerText, "SALE");
    EXPECT_EQ(&SalePopup::LastInstance(), &SalePopup::Instance());

    CSuperStarOfTheDayValue::Instance().LoadDataCallBack(
        R"({"headerText": "STARS", "players": [{"playerId": "7", "discountPrice": "1", "originalPrice": "2"}]})");
    CSuperStarOfTheDayValue::Instance().LoadDataCallBack(R"({"headerText": "BROKEN", "players": [{"playerId": "seven"}]})");
    EXPECT_EQ(CSuperStarOfTheDayValue::Instance().m_headerText, "STARS");
    EXPECT_EQ(CSuperStarOfTheDayValue::Instance().m_cardsDetails.at(0)->playerId, 7);
    for (const auto& [hours, isDue] : {std::pair(11, false), {12, true}}) {
        Preferences::Set("SOTDTimeSpane", DateTime{DateTime::Utc().Seconds - hours * 3600}.Format("dd-MM-yyyy HH:mm:ss"));
        EXPECT_EQ(CSuperStarOfTheDayValue::GetPopPopUpTimimg(), isDue) << hours;
    }
}

TEST(PartnerMessages, AreWrittenAsThePartnerReadsThem) {
    EXPECT_EQ(WriteJson(PromoGameData{"A1", "SUMMER \"26\""}), R"({"gamerId":"A1","eventName":"SUMMER \"26\""})");
    CErrorPromoCode refusal;
    ASSERT_TRUE(ReadJson(R"({"code": 502, "msg": "Used already", "value": 5, "more": []})", refusal));
    EXPECT_EQ(std::tuple(refusal.code, refusal.msg, refusal.value), std::tuple(502, "Used already", 5));
}
