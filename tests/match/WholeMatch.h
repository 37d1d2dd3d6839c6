#pragma once
#include "Play.h"
#include "batting/CBatsman.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingInput_DPad.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/CGameSettings.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "devtools/BareMatch.h"
#include "fielding/CFielder.h"
#include "fielding/FieldEditorWidgets.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "match/WhoDecides.h"
#include "modes/CGameAssistModuleHandler.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/DRSPages.h"

namespace S = CGameSettings;

// Quick matches of one over a side, from the toss to the menu. The hand strikes at every ball and bowls as well as it can.
class WholeMatch : public Play {
protected:
    using Page = VQ_UIPage_EUIPageId;
    Ref<CGameFSM> Game;
    Ref<CMatchScoreManager> Score;
    bool HasStruck = false;
    int BallsBowled = 0; // by both sides, when the result was told

    static Ref<VQ_UIPage> Shown(Page page) { return BareMatch::Shown(page); }
    void SetUp() override {
        Play::SetUp();
        EnterMenu(true);
    }
    void EnterMenu(bool isNewPlayer) {
        Preferences::Set("IsGDPRTermsAccepted", true);
        Open("SplashScene");
        if (isNewPlayer) Do("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"");
        ASSERT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 90));
        Game = CGameFSM::S_FSM;
        Score = Game->MatchScoreManager;
        ASSERT_TRUE(Wait([this] { return Game->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE); }));
        Pass(1);
    }
    void Prepare() {
        Log::IsOn = true; // what goes wrong in a match is told
        ASSERT_TRUE(BareMatch::LoadSides(CGameFSM::EGameMode::QuickMatch, S::TeamIdMode::QuickMatch));
        BareMatch::Prepare(40009, 40011, 1);
        S::SetHasShownGameAssistIntro(false); // the coach has introduced himself
        CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
        ASSERT_TRUE(Wait(BareMatch::IsReady));
    }
    virtual void Bat() {
        const auto ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball();
        const auto flight = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
        const bool isBowled = ball && flight && flight->m_stateEvent == CBallState_StateEvents::BowlingProjectile;
        if (!isBowled) HasStruck = false;
        if (!isBowled || HasStruck || ball->Object().Position().z < 3) return;
        HasStruck = true;
        Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>()->OnStrokeButtonClicked();
    }
    virtual void CallRuns() {}
    virtual void Bowl() {
        const auto bowler = CBowlingFSM::Instance()->m_currentState;
        if (bowler && bowler->m_stateEvent == CBowlingState_EStateEvents::BowlingIdleState)
            CBowlingInput_DPad::OnInputComplete({0, 0, 6}, 0, 0.7f); // where to, swing, speed
    }
    void PlayUntil(const std::function<bool()>& holds) {
        for (int frame = 0; frame < 60 * 60 * 60; ++frame) {
            Frames(1);
            if (holds()) return;
            if (Shown(Page::BATTING_CONTROL_PAGE) && !WhoDecides::IsComputerAlone) Bat();
            if (!WhoDecides::IsComputerAlone) CallRuns();
            if (frame % 60) continue;
            if (Shown(Page::BOWLING_CONTROL_PAGE) && !WhoDecides::IsComputerAlone) Bowl();
            if (const auto question = Shown(Page::DRS_POPUP); question && !S::AICallForDRS)
                question.As<CDRSPopup>()->OnDRS_YesClick();
            BareMatch::GoOn();
            if (!Shown(Page::RESULT_PAGE)) continue;
            BallsBowled = Score->m_UserMatchData->m_BallsBowled + Score->m_OpponentMatchData->m_BallsBowled;
            BareMatch::Press(Page::RESULT_PAGE, "Next");
        }
        FAIL() << "the match hangs in " << BareMatch::Phase();
    }
    void PlayToTheEnd() {
        BallsBowled = 0;
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        EXPECT_GT(BallsBowled, S::m_ballsPerOver) << "nobody batted second";
        EXPECT_NE(Score->MatchResult, CWorldTourTeam_EMatchStatus::NotPlayed);
    }
    // The ball counts as one that the umpire has decided like this; the user asks, and the next ball can be played.
    void ReviewAfterFirstBall(Page control, CGameSettings_EWicketType decision) {
        const auto hub = CGameModuleHandler::Instance();
        PlayUntil([&] { return hub->m_matchdata && hub->m_matchdata->GetLastBallData() && Shown(control) && !HasStruck; });
        const auto ball = hub->m_matchdata->GetLastBallData();
        ball->m_BallType = S::EBallType::NORMAL_BALL;
        ball->m_BoundaryRunType = QB::BOUNDARY_RUN_TYPE::NONE;
        ball->m_Wicket = decision;
        hub->InGameModuleHandler()->BeforeResetForNextBallstate()->ShowReplay();
        ASSERT_TRUE(CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::DRSState));
        PlayUntil([&] { return static_cast<bool>(Shown(control)); });
        EXPECT_TRUE(S::TakeDRS);
        ExpectEverybodyInFullSize();
    }
    static void ExpectEverybodyInFullSize() {
        const auto hub = CGameModuleHandler::Instance();
        const auto size = [](const auto& who) { return glm::length(Vec3(who->Object().LocalToWorld()[0])); };
        EXPECT_NEAR(size(hub->BallModuleHandler()->Ball()), 1, 0.01) << "the ball";
        EXPECT_NEAR(size(hub->BowlingModuleHandler()->Bowler()), 1, 0.2) << "the bowler";
        EXPECT_NEAR(size(hub->GetStriker()), 1, 0.2) << "the striker";
    }
    static bool IsIn(CInGameState_StateEvents phase) {
        const auto phases = CInGameFSM::InGameFSM();
        return phases && phases->m_currentInGameState && phases->IsCurrentState(phase);
    }
    static int Striker() { return CGameModuleHandler::Instance()->GetStriker()->QBPlayer()->m_iID; }
    static std::shared_ptr<CMatchData> Saved() {
        std::shared_ptr<CMatchData> saved;
        SerializedSave::Load(S::GetMatchFileName(), saved);
        return saved;
    }
};
