// Tests the pages between the main menu and the toss.
#include "GameTest.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/VQ_UIManager.h"
#include "match/CCheckPointData.h"
#include "menus/CPlayerSelectionPage.h"
#include "menus/CPlayerSelectionTile.h"
#include "menus/CStadiumSelectionPage.h"
#include "modes/QuickMatch.h"
#include "platform/audio/Audio.h"
#include "platform/interface/Interface.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/CommentaryManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using Page = VQ_UIPage_EUIPageId;
using Role = CQBModelPlayer_EPlayerType;
using Lock = StadiumLockedType;
namespace S = CGameSettings;

class MatchSetUpTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        StartGameToMenu();
        CarryOutSteps("tap \"QUICK MATCH\"\nwait \"AGAINST\"");
    }
    template <class T> static T& Get(Page id) { return *VQ_UIManager::Instance()->GetPage<T>(id); }
    static bool IsInGameState(CGameState_StateEvents state) { return CGameFSM::S_FSM->IsCurrentState(state); }
};

TEST_F(MatchSetUpTest, TheSidesDifferAndThePriceFollowsLengthAndDifficulty) {
    auto& page = Get<QuickMatch>(Page::OppentSelection_PAGE);
    std::set<int> seen;
    for (int i = 0; i < 30; ++i) {
        page.UserTeamChanged(i < 15 ? 1 : 0);
        if (i % 4 == 0) page.teamChanged(1);
        EXPECT_NE(page.playerTeamId, page.opponentTeamId);
        seen.insert(page.playerTeamId);
    }
    EXPECT_EQ(seen.size(), page.TeamIds.size());

    page.OnDiffucultyButtonClicked(2); // the choice of the difficulty is still disabled
    EXPECT_EQ(page.m_selectedDifficulty, 1);
    page.oversClicked(1);
    EXPECT_EQ(page.m_MatchEntryFee, 200);
    S::m_EnableDifficultySettings = true;
    page.OnDiffucultyButtonClicked(2);
    EXPECT_EQ(page.m_MatchEntryFee, 300);
    EXPECT_FALSE(S::shouldAssistGame());
    page.OnDiffucultyButtonClicked(0);
    EXPECT_EQ(page.m_MatchEntryFee, 160);
    EXPECT_TRUE(S::shouldAssistGame());
    EXPECT_EQ(page.overs, 5);

    S::DeductUserCurrency(S::GetUserCurrency() - 60);
    EXPECT_TRUE(WaitUntil([] { return S::GetUserCurrency() == 60; }, 3));
    page.oversClicked(1);
    EXPECT_EQ(page.m_MatchEntryFee, 160);
    page.oversClicked(0);
    EXPECT_EQ(page.m_MatchEntryFee, 0) << "who has lost it all can still win some back";

    page.m_MatchEntryFee = S::GetUserCurrency() + 1;
    page.InitiateGamePlay();
    EXPECT_TRUE(IsInGameState(CGameState_StateEvents::TEAMSELECTION_STATE)) << "who cannot pay stays";
    page.PlayAfterAdvert();
    EXPECT_TRUE(IsInGameState(CGameState_StateEvents::SWAP_PLAYER_STATE));
    EXPECT_EQ(S::m_Match_Entry_Fee_GC, 0);
}

TEST_F(MatchSetUpTest, TheElevenKeepsACaptainAndAKeeper) {
    CarryOutSteps("tap \"NEXT\"\nwait Playing\npause 0.5");
    auto& page = Get<CPlayerSelectionPage>(Page::SWAP_PAGE);
    ASSERT_EQ(page.m_Playing11TilesDic.size(), 11u);
    const auto swap = [&](auto leaves, Role comes) {
        for (const auto& [tile, card] : page.m_Playing11TilesDic)
            if (leaves(card)) {
                page.OnPlaying11Selected(tile);
                break;
            }
        for (const auto& [tile, card] : page.m_NonPlaying11TilesDic)
            if (card.m_playerType == comes) {
                page.OnNonPlaying11Selected(tile);
                return card.m_PlayerId; // the substitute's tile now shows the player who has left the eleven
            }
        return 0;
    };
    const auto captains = [&] {
        return std::ranges::count_if(page.m_Playing11TilesDic, [](const auto& entry) { return entry.second.m_IsCaptain; });
    };
    const auto isCaptain = [](const PlayerCard& card) { return card.m_IsCaptain; };
    const auto keeps = [](const PlayerCard& card) { return card.m_playerType == Role::WicketKeeper; };

    const int before = *page.CaptainId;
    EXPECT_EQ(swap(isCaptain, Role::Batsman), before);
    EXPECT_EQ(captains(), 1);
    EXPECT_NE(*page.CaptainId, before);

    swap(keeps, Role::Batsman); // a batsman who replaces the wicketkeeper takes over the wicketkeeper's role
    EXPECT_EQ(page.GetWicketKeeperCountInPlaying11(), 1);
    swap(keeps, Role::Bowler); // a bowler does not take over the wicketkeeper's role
    EXPECT_EQ(page.GetWicketKeeperCountInPlaying11(), 0);
    page.OnClickNext();
    EXPECT_TRUE(page.m_PlayerSelectionDb->IsActive());
    EXPECT_TRUE(IsInGameState(CGameState_StateEvents::SWAP_PLAYER_STATE));
    page.OnOk();
    for (const auto& [tile, card] : page.m_Playing11TilesDic)
        if (card.m_playerType == Role::Batsman) {
            page.OnPlaying11Selected(tile);
            page.OnClickMakeWK();
            break;
        }
    page.OnClickNext();
    AdvanceFrames(2);
    EXPECT_TRUE(IsInGameState(CGameState_StateEvents::STADIUM_SELECTION_STATE));

    const auto cards = S::GetPlayerCardsFromServer(S::UserTeamID()).Result();
    EXPECT_EQ(cards->size(), 15u);
    std::vector<PlayerCard> eleven;
    for (const auto& card : *cards)
        if (card.m_IsInPlaying11) eleven.push_back(card);
    std::ranges::sort(eleven, {}, &PlayerCard::m_PlayerOrder);
    ASSERT_EQ(eleven.size(), 11u);
    for (size_t i = 0; i < 11; ++i) EXPECT_EQ(eleven[i].m_PlayerOrder, static_cast<int>(i) + 1);
    EXPECT_NE(eleven.front().m_playerType, Role::Bowler);
    EXPECT_EQ(eleven.back().m_playerType, Role::Bowler);
}

TEST_F(MatchSetUpTest, NoCurtainStaysBehindWhoeverLeavesTheTossBeforeItOpens) {
    CarryOutSteps("tap \"NEXT\"\nwait Bench\npause 0.5\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"");
    ASSERT_TRUE(WaitUntil([] { return IsInGameState(CGameState_StateEvents::TOSS_STATE); }));
    CGameFSM::S_FSM->ChangeStateToMainMenu();
    CarryOutSteps("pause 1\ntap \"QUICK MATCH\"");
}

TEST_F(MatchSetUpTest, OfTwoKeepersTheMarkedOneKeeps) {
    auto& page = Get<CPlayerSelectionPage>(Page::SWAP_PAGE);
    const auto marked = [&] {
        std::vector<int> ids;
        for (const auto& [tile, card] : page.m_Playing11TilesDic)
            if (tile->m_TxtPlayerName->Text.ends_with("(WK)")) ids.push_back(card.m_PlayerId);
        return ids;
    };
    const auto tileOf = [](const auto& cards, const auto& isWanted) {
        return std::ranges::find_if(cards, [&](const auto& entry) { return isWanted(entry.second); })->first;
    };
    const auto keeperInMatch = [&] {
        page.OnClickNext();
        const auto& side = CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData;
        EXPECT_TRUE(WaitUntil(
            [&] { return IsInGameState(CGameState_StateEvents::STADIUM_SELECTION_STATE) && side->m_TeamData.size() == 11; }, 3));
        return side->GetWicketKeeperId();
    };
    CarryOutSteps("tap \"NEXT\"\nwait Playing\npause 0.5");
    const auto before = marked();
    ASSERT_EQ(before.size(), 1u);
    page.OnPlaying11Selected(
        tileOf(page.m_Playing11TilesDic, [](const auto& card) { return card.m_playerType == Role::Bowler; }));
    int second = 0;
    page.OnNonPlaying11Selected(tileOf(page.m_NonPlaying11TilesDic, [&](const auto& card) {
        second = card.m_PlayerId;
        return card.m_playerType == Role::WicketKeeper;
    }));
    EXPECT_EQ(marked(), before);
    int batsman = 0; // this batsman replaces the second wicketkeeper, who does not have the role and cannot pass it on
    const auto isSecond = [&](const auto& card) { return card.m_PlayerId == second; };
    const auto isBatsman = [&](const auto& card) { return card.m_PlayerId == batsman; };
    page.OnPlaying11Selected(tileOf(page.m_Playing11TilesDic, isSecond));
    page.OnNonPlaying11Selected(tileOf(page.m_NonPlaying11TilesDic, [&](const auto& card) {
        batsman = card.m_PlayerId;
        return card.m_playerType == Role::Batsman;
    }));
    EXPECT_EQ(page.GetWicketKeeperCountInPlaying11(), 1);
    EXPECT_EQ(marked(), before);
    page.OnPlaying11Selected(tileOf(page.m_Playing11TilesDic, isBatsman));
    page.OnNonPlaying11Selected(tileOf(page.m_NonPlaying11TilesDic, isSecond));
    EXPECT_EQ(page.GetWicketKeeperCountInPlaying11(), 2);
    EXPECT_EQ(keeperInMatch(), before[0]);

    CarryOutSteps("tap Back\nwait Playing\npause 0.5");
    EXPECT_EQ(marked(), before);
    page.OnPlaying11Selected(tileOf(page.m_Playing11TilesDic, [&](const auto& card) { return card.m_PlayerId == second; }));
    EXPECT_TRUE(page.m_BtnMakeWK->IsUsable);
    page.OnClickMakeWK();
    EXPECT_EQ(marked(), std::vector{second});
    EXPECT_EQ(keeperInMatch(), second);
    const auto formerKeeper = CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData->GetPlayerByID(before[0]);
    EXPECT_EQ(formerKeeper->m_ModelPlayer->PlayerType, Role::Batsman);
}

TEST_F(MatchSetUpTest, ARentedGroundLastsOneMatch) {
    CarryOutSteps("tap \"NEXT\"\nwait Playing\npause 0.5\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\npause 0.5");
    auto& page = Get<CStadiumSelectionPage>(Page::STADIUM_SELECTION_PAGE);
    auto& harbour = page.m_StadiumButtonsData[1];
    page.OnStadiumTapped(harbour.m_PreviewStadiumIcon);
    EXPECT_FALSE(page.m_PlayButton->IsUsable);
    EXPECT_EQ(page.m_selectedLocation, "VALLEY");
    const int coins = S::GetUserCurrency();
    S::m_Match_Entry_Fee_GC = coins - harbour.RentAmd + 1;
    // the rent would leave one coin too few for the match's entry fee
    CarryOutSteps("tap HARBOUR/Rent\nwait \"NOT ENOUGH COINS\"\npause 0.5\ntap GENERIC_DB/Ok\npause 0.5");
    --S::m_Match_Entry_Fee_GC; // now it leaves just enough
    S::AddPremiumCurrency(30); // now the user has just enough cash to buy the ground
    CarryOutSteps("pause 1\ntap HARBOUR/Own\nwait \"CONFIRMATION\"\npause 0.5\ntap GENERIC_DB/No\npause 0.5");
    S::DeductPremiumCurrency(S::GetUserPremiumCurrency());
    // the user has no cash left, but can buy the ground for coins in the store
    CarryOutSteps("pause 1\ntap HARBOUR/Own\nwait \"TO THE STORE\"\npause 0.5\ntap GENERIC_DB/No\npause 0.5");
    CarryOutSteps("tap HARBOUR/Rent\nexpect \"RENT THIS GROUND FOR ONE MATCH?\"\ntap Buttons/Yes");
    EXPECT_TRUE(WaitUntil([&] { return harbour.IsOpen(); }, 3));
    EXPECT_TRUE(page.m_PlayButton->IsUsable);
    EXPECT_EQ(page.m_selectedLocation, "HARBOUR");

    S::m_Match_Entry_Fee_GC = 1000000;
    page.OnClickPlay();
    EXPECT_TRUE(IsInGameState(CGameState_StateEvents::STADIUM_SELECTION_STATE)) << "who cannot pay stays";
    CarryOutSteps("expect \"NOT ENOUGH COINS\"\ntap \"CANCEL\"\npause 0.5");
    S::m_Match_Entry_Fee_GC = 100;
    SimulatedBackendFault = [](std::string_view name) -> std::optional<std::string> {
        if (name == "ChangeCurrency") return "NoRoom";
        return std::nullopt;
    };
    page.OnClickPlay();
    AdvanceTime(5);
    EXPECT_TRUE(IsInGameState(CGameState_StateEvents::STADIUM_SELECTION_STATE)) << "no match without its fee";
    SimulatedBackendFault = nullptr;
    CarryOutSteps("expect \"ENTRY FEE\"\ntap GENERIC_DB/Ok\npause 0.5");
    TapWithTwoFingers(*page.m_PlayButton); // the second finger must not pay again
    EXPECT_TRUE(WaitUntil([] { return IsInGameState(CGameState_StateEvents::TOSS_STATE); }, 3));
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins - harbour.RentAmd - 100; }, 3));
    EXPECT_EQ(harbour.GetCurrentLockStatus(), Lock::RENTONCE);
    // The match uses up the rented item with its first ball.
    EXPECT_EQ(S::GetCheckPointData(S::ETournamentMode::None)->m_SelectedStadiumItemID, "STADIUM_HARBOUR");
    EXPECT_EQ(S::m_SelectedStadiumScene, S::EGameScenes::GameScene_07_V1);

    VQ_UIManager::Instance()->ShowPage(Page::STADIUM_SELECTION_PAGE);
    EXPECT_TRUE(harbour.IsOpen()) << "whoever leaves at the toss has rented it for his next match";
    VQ_UIManager::Instance()->HidePage(Page::STADIUM_SELECTION_PAGE);
    page.LockRentedStadiumForCurrentTeamIdMode(); // as at the next toss
    S::ConsumeInventoryItem("STADIUM_HARBOUR");
    AdvanceTime(1);
    // the page opens for another match, while the first one is unfinished
    VQ_UIManager::Instance()->ShowPage(Page::STADIUM_SELECTION_PAGE);
    EXPECT_EQ(page.m_selectedLocation, "VALLEY");
    EXPECT_TRUE(page.m_PlayButton->IsUsable);
}

// The account has taken the fee, but the response is lost. The user has no second fee, and may change his mind before he tries
// again.
TEST_F(MatchSetUpTest, AFeeThatWasTakenUnheardIsNotTakenAgain) {
    S::DeductUserCurrency(S::GetUserCurrency() - 400);
    const std::string goToGround = "wait \"AGAINST\"\npause 0.5\ntap \"5\"\ntap \"NEXT\"\nwait Bench\npause 0.5\ntap \"NEXT\"\n"
                                   "wait \"CHOOSE THE GROUND\"\npause 0.5\n";
    const auto payUnheard = [&] {
        SimulatedBackendFault = [](std::string_view name) -> std::optional<std::string> {
            if (name == "UserData") return "Unavailable";
            if (name == "ChangeCurrency") return "ResponseLost";
            return std::nullopt;
        };
        CarryOutSteps("tap \"PLAY\"\nwait \"ENTRY FEE\"");
        SimulatedBackendFault = nullptr;
        CarryOutSteps("pause 8\ntap GENERIC_DB/Ok\npause 0.5");
    };
    CarryOutSteps(goToGround);
    payUnheard();
    CarryOutSteps(
        "tap Back\nwait Bench\npause 0.5\ntap Back\nwait \"AGAINST\"\npause 0.5\ntap \"2\"\ntap \"NEXT\"\nwait \"GO ON\"\n"
        "pause 0.5\ntap \"GO ON\"\nwait \"CALL THE TOSS\"\npause 1");
    EXPECT_EQ(S::GetUserCurrency(), 200);
    CarryOutSteps("tap Home\nwait \"YOUR MATCH WAITS\"\npause 0.7\ntap \"QUICK MATCH\"\nwait \"NEW MATCH\"\npause 0.5\n"
                  "tap \"NEW MATCH\"\n" +
                  goToGround);
    payUnheard();
    EXPECT_EQ(S::GetUserCurrency(), 0) << "a new match has a fee of its own";
    CarryOutSteps("tap \"NIGHT\"\ntap \"PLAY\"\nwait \"CALL THE TOSS\"");
}

TEST_F(MatchSetUpTest, NoHintLiesOverAMatchThatWaits) {
    Preferences::Set("TotalMatchesCompleted", 1);
    Preferences::Set("HasCustomFieldingIntroPopupShown", false);
    const auto& hint = Get<VQ_UIPage>(Page::CUSTOM_FIELDING_INTRO_POPUP);
    CarryOutSteps(
        "tap \"NEXT\"\nwait Bench\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\ntap \"PLAY\"\nwait \"CALL THE TOSS\"\npause 1\ntap "
        "Home\n"
        "wait \"YOUR MATCH WAITS\"\npause 1");
    EXPECT_FALSE(hint.Active);
    S::ResetCheckPointData(CGameFSM::EGameMode::QuickMatch);
    CarryOutSteps("tap Right/Store\nwait \"CASH\"\npause 0.5\ntap Home\nwait \"QUICK MATCH\"\npause 1");
    EXPECT_TRUE(hint.Active) << "it only waits";
    CarryOutSteps("key escape\npause 0.5");
    EXPECT_FALSE(hint.Active || Get<VQ_UIPage>(Page::QUIT_GAME_POPUP).Active) << "back closes the hint, not the game";
}

TEST_F(MatchSetUpTest, CrowdAndCommentatorStayAtTheGround) {
    const auto hum = CGameSoundManager::Instance->GetCrowdSound(CSFX_Type::sfx_Crowd_Hum)->GetAudioSource();
    const auto voice = Commentary::Manager()->GetAudioSource();
    CarryOutSteps(
        "tap \"NEXT\"\nwait Bench\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\ntap \"PLAY\"\nwait \"CALL THE TOSS\"\npause 1");
    EXPECT_TRUE(hum->IsPlaying());
    CarryOutSteps("tap \"HEADS\"");
    EXPECT_TRUE(WaitUntil([voice] { return voice->IsPlaying(); }, 15));
    CarryOutSteps("tap Home\nwait \"YOUR MATCH WAITS\"");
    EXPECT_FALSE(voice->IsPlaying()) << "he ends his sentence in the menu";
    AdvanceTime(3); // the hum fades out in two seconds
    EXPECT_FALSE(hum->IsPlaying()) << "it is heard in the menu";
}
