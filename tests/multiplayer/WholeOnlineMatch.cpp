#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CDebugSettings.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/WholeMatch.h"
#include "match_screens/CNewTossPage.h"
#include "match_screens/CNewWinLosePage.h"
#include "multiplayer/MPUIWaitingForOpponentPanel.h"
#include "multiplayer/MatchMakingController.h"
#include "platform/interface/Interface.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"
#include "services/StubServerBackend.h"
#include "tournaments/TournamentEnums.h"

// An online match for which no opponent was found: the AI plays the other team.
class OnlineMatchAgainstAITest : public WholeMatch {
protected:
    void SetUpOnlineMatchAgainstAI() {
        SetUpQuickMatch();
        Game->CurrentGameMode = CGameFSM::EGameMode::Multiplayer;
        S::m_CurrentTeamIdMode = S::TeamIdMode::Multiplayer;
        S::isUserPlayerOfMultiplayer = S::isMultiplayerMatchWithBot = true;
        S::m_UserNameForMultiplayer = "ADA";
        S::m_OpponentNameForMultiplayer = "GUEST_AB";
        Game->SetUserTeamID(40009);
        Game->SetOppositionTeamID(40011);
        Score->InitialiseTeams();
        ASSERT_TRUE(WaitUntil([this] { return Score->m_OpponentMatchData->m_TeamData.size() == 11; }, 20));
    }
    // The user bowls no ball, and loses between `notBefore` and `until` seconds.
    void ExpectLossForNotBowling(bool touches, float notBefore, float until) {
        SetUpOnlineMatchAgainstAI();
        Game->TossPlayerSelectedBowlingCallback();
        PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
        const auto isOver = [touches, frames = 0]() mutable {
            const auto controls = Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>();
            if (touches && controls && ++frames % 60 == 0) controls->OnBowlingControlTouched();
            return static_cast<bool>(Shown(Page::RESULT_PAGE));
        };
        EXPECT_FALSE(WaitUntil(isOver, notBefore));
        EXPECT_TRUE(WaitUntil(isOver, until - notBefore));
        EXPECT_EQ(Score->MatchResult, CWorldTourTeam_EMatchStatus::LOSE);
    }
};
TEST_F(OnlineMatchAgainstAITest, IsPlayedToItsEndWithEitherSideFirst) {
    SetUpOnlineMatchAgainstAI();
    Game->TossPlayerSelectedBattingCallback();
    PlayToTheEnd();
    EXPECT_FALSE(S::isMultiplayerMatchWithBot);
    SetUpOnlineMatchAgainstAI();
    Game->TossPlayerSelectedBowlingCallback();
    PlayToTheEnd();
}
TEST_F(OnlineMatchAgainstAITest, CannotBeGivenUpAfterItsEnd) {
    SetUpOnlineMatchAgainstAI();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil(IsBallDue);
    CarryOutSteps("tap Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait \"STAY\"");
    CGameModuleHandler::Instance()->InGameChangeStateTo(CInGameState_StateEvents::ResultState);
    EXPECT_FALSE(Shown(Page::PAUSE_PAGE) || Shown(Page::QUIT_GAME_POPUP));
}
TEST_F(OnlineMatchAgainstAITest, IsTossedForOnce) {
    SetUpOnlineMatchAgainstAI();
    CDebugSettings::Instance->m_TossWin = true;
    Game->TransitionTo(CGameState_StateEvents::TOSS_STATE);
    CarryOutSteps("wait \"HEADS\"\npause 0.5\ntap \"HEADS\"");
    const auto page = Shown(Page::TossResult_PAGE).As<CNewTossPage>();
    ASSERT_TRUE(WaitUntil([&] { return page->userWonPanel->IsActive(); }));
    page->OnClickBatting();
    page->OnClickBowling(); // the second button is pressed before the panel has disappeared
    EXPECT_TRUE(S::IsPlayerBatting);
}
TEST_F(OnlineMatchAgainstAITest, CanBeGivenUpBetweenTheInnings) {
    SetUpOnlineMatchAgainstAI();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([this] { return Game->IsCurrentState(CGameState_StateEvents::SECOND_INNING_ENTRY_STATE); });
    VQ_UIManager::Instance()->ShowPage(Page::PAUSE_PAGE); // as if it was still open
    CarryOutSteps("tap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"");
    EXPECT_EQ(Score->MatchResult, CWorldTourTeam_EMatchStatus::LOSE) << "the whole game was closed";
}
TEST_F(OnlineMatchAgainstAITest, HasWidesWhenNobodyPlaysAtThem) {
    SetUpOnlineMatchAgainstAI();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    const auto balls = CGameModuleHandler::Instance()->BallModuleHandler();
    balls->m_wideX = 9;
    // with these limits every ball is a wide
    balls->m_decentDistance = 0;
    auto& timeouts = MatchMakingController::Instance->Timeouts;
    const float whole = timeouts.SecondsLeftToBowl();
    timeouts.Update(50); // as if the bowler had aimed for so long
    EXPECT_LT(timeouts.SecondsLeftToBowl(), whole - 40);
    EXPECT_TRUE(WaitUntil([this] { return Score->m_UserMatchData->m_TotalExtras > 0; }, 60));
    AdvanceFrames(2);
    EXPECT_GT(timeouts.SecondsLeftToBowl(), whole - 10) << "a wide counts as bowled, too";
}
TEST_F(OnlineMatchAgainstAITest, CostsNothingAfterAKindThatCosts) {
    S::m_Match_Entry_Fee_GC = 500;
    CarryOutSteps("tap \"CAREER AND MORE\"\npause 1\ntap \"MULTIPLAYER\"\nwait \"ONE AGAINST ONE\"\npause 0.5\ntap \"ONE AGAINST "
                  "ONE\"\ntap "
                  "\"NEXT\"\n"
                  "wait \"FIND OPPONENT\"");
    EXPECT_EQ(S::m_Match_Entry_Fee_GC, 0);
}
TEST_F(OnlineMatchAgainstAITest, BringsCashIfTheLeagueIsPlayedForCash) {
    struct CashLeague : StubServerBackend {
        Reply<Texts> TitleData() override {
            const char* switches = R"({"services": [{"name": "VPLMPSecondaryEconomyEnabled", "enabled": true}]})";
            return Answering(Texts{{"kill_switch_data", switches}});
        }
    };
    SetUpOnlineMatchAgainstAI();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil(IsBallDue);
    Game->CurrentGameMode = CGameFSM::EGameMode::VPLMultiplayer;
    const auto usual = std::exchange(ServiceSlot<Backend>(), std::make_shared<CashLeague>());
    std::dynamic_pointer_cast<Tavmo::Framework::PlatformServices::IGameService>(PlatformServices::TitleData())
        ->Initialize([](bool) {});
    ASSERT_TRUE(WaitUntil([] { return PlatformServices::TitleData()->VPLMPSecondaryEconomyEnabled(); }, 5));
    ServiceSlot<Backend>() = usual;

    VQ_UIManager::Instance()->ShowPage(Page::RESULT_PAGE);
    const auto page = Shown(Page::RESULT_PAGE).As<CNewWinLosePage>();
    using enum CWorldTourTeam_EMatchStatus;
    for (const auto& [result, cash, title] : {std::tuple(WIN, 5, "YOU HAVE WON"), {DRAW, 2, "FOR YOUR EFFORT"}, {LOSE, 0, ""}}) {
        const int before = S::GetUserPremiumCurrency();
        Score->MatchResult = result;
        Score->m_UserMatchData->m_Once = title;
        page->SetData();
        EXPECT_EQ(page->TournamentReward->IsActiveInScene(), cash > 0) << title;
        if (cash > 0)
            CarryOutSteps("expect Reward/Cup \"" + std::string(title) + "\"\nexpect Reward/Cup \"" + std::to_string(cash) + "\"");
        AdvanceTime(1);
        EXPECT_EQ(S::GetUserPremiumCurrency(), before + cash) << title;
    }
}
TEST_F(OnlineMatchAgainstAITest, TellsOfFieldersUntilTheBowlerRunsUp) {
    SetUpOnlineMatchAgainstAI();
    Game->TossPlayerSelectedBattingCallback();
    const auto bowls = [](CBowlingState_EStateEvents state) {
        const auto bowler = CBowlingFSM::Instance();
        return Shown(Page::BATTING_CONTROL_PAGE) && bowler && bowler->IsInState(state);
    };
    const auto words = VQ_UIManager::Instance()->GetPage<MPUIWaitingForOpponentPanel>(Page::MP_WAITING_FOR_BOWLER_TEXT);
    PlayUntil([&] { return bowls(CBowlingState_EStateEvents::BowlingIdleState); });
    CGameModuleHandler::Instance()->RPC_SetWaitingForBowlerText(S::OpponentSetsFieldText);
    EXPECT_EQ(words->m_WaitingText->Text, S::OpponentSetsFieldText);
    // The run-up must end this text, because the bowler's device can no longer report that the fielders are placed.
    PlayUntil([&] { return bowls(CBowlingState_EStateEvents::BowlingRunupState); });
    EXPECT_NE(words->m_WaitingText->Text, S::OpponentSetsFieldText);
}
TEST_F(OnlineMatchAgainstAITest, IsLostByWhoeverDoesNotBowl) { ExpectLossForNotBowling(false, 35, 115); }
TEST_F(OnlineMatchAgainstAITest, IsLostByWhoeverOnlyTouchesTheControls) { ExpectLossForNotBowling(true, 115, 135); }
