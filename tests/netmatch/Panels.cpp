// Tests of the simple panels for the one-over online match, in the scene that shows them.
#include "Play.h"
#include "foundation/ListView.h"
#include "netmatch/PlainControls.h"
#include "netmatch/PlainPanels.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "netmatch/UIInningsSummary.h"

using namespace tAvmo::CricketGame;
using namespace tAvmo::CricketGame::GameUI;

class NetPanels : public Play {
protected:
    void SetUp() override {
        Play::SetUp();
        Open("scenes/NetPanels");
        Frames(2);
    }
    void GoToTheMiddle() {
        Do("tap \"Beginners\"\ntap \"JOIN\"\nwait \"CHOOSE YOUR SIDE\"\ntap Own/Ready/Switch\ntap \"START\"\ntap \"TO THE "
           "MIDDLE\"");
        Frames(1);
    }
    template <class T> static Ref<T> Only() { return FindAll<T>().front(); }
    template <class S> std::shared_ptr<std::vector<S>> Hear() {
        auto heard = std::make_shared<std::vector<S>>();
        ProjectInstaller::Get().Signals->Subscribe<S>([heard](const S& signal) { heard->push_back(signal); });
        return heard;
    }
};

TEST_F(NetPanels, LeadThroughAnOver) {
    Do("tap \"JOIN\"\nexpect \"OPEN MATCHES\"");
    GoToTheMiddle();
    Do("expect \"Score: 0\"\nexpect \"runs scored=0\"");
    const auto bat = Only<UIBattingInput>();
    const auto summary = Only<UIInningsSummary>();
    for (int ball = 0; ball < 6; ++ball) {
        if (ball == 3) Do("tap \"BY CALLS\"");
        Do("tap \"BOWL\"\npause 0.4\ntap \"GROUND\"");
        if (bat->m_RunButton->IsUsable) Do("tap \"RUN\"");
        Pass(12);
    }
    EXPECT_TRUE(summary->Object().IsActiveInScene());
    EXPECT_EQ(summary->m_Subtitle->Text.find("You scored 0"), std::string::npos) << summary->m_Subtitle->Text;
    Do("tap Innings/Close\nexpect \"OPEN MATCHES\"");
}

TEST_F(NetPanels, StartOnceBothAreReady) {
    const auto sides = Only<UIMatchSetup>();
    const auto mayStart = [&] { return sides->m_LocalStartButton->IsUsable; };
    const auto& teams = *ProjectInstaller::Get().Teams;
    const int last = teams.NumTeams() - 1;
    sides->SetLocal("me", teams.GetTeamByIndex(0).ID, true);
    EXPECT_FALSE(sides->m_LocalTeamPrev->IsUsable);
    EXPECT_TRUE(sides->m_LocalTeamNext->IsUsable);
    sides->SetLocal("me", teams.GetTeamByIndex(last).ID, true);
    EXPECT_FALSE(sides->m_LocalTeamNext->IsUsable);
    sides->OnPrevTeamClicked();
    EXPECT_EQ(sides->m_LocalTeamShortName->Text, teams.GetTeamByIndex(last - 1).ShortName);
    sides->SetOpponentTeam(40010);
    sides->UpdateOpponentTeamSelection(0);
    EXPECT_EQ(sides->m_OpponentTeamShortName->Text, "AUS");
    EXPECT_EQ(sides->m_OpponentPlayersList->Count(), 15);
    sides->SetOpponentReady(true);
    EXPECT_FALSE(mayStart());
    sides->OnReadyToggled(true);
    EXPECT_TRUE(mayStart());
    sides->OpponentLeft();
    EXPECT_FALSE(mayStart());
    sides->SetLocal("me", 40009, false);
    EXPECT_FALSE(sides->m_LocalStartButton->Object().IsActive());
    EXPECT_THROW(sides->SetOpponentTeam(7), std::runtime_error);
}

TEST_F(NetPanels, SayWhatIsPressed) {
    GoToTheMiddle();
    const auto aims = Hear<StrikerInputUpdatedSignal>();
    const auto strokes = Hear<StrikerInputSignal>();
    const auto plans = Hear<BowlerInputUpdatedSignal>();
    const auto balls = Hear<BowlerInputFinishedSignal>();
    const auto bat = Only<UIBattingInput>();
    for (const auto& [direction, turn] :
         {std::pair(Vec2(1, 0), 0.75f), {Vec2(-1, 0), 0.25f}, {Vec2(0, 1), 0.5f}, {Vec2(0, -1), 1.0f}}) {
        bat->OnJoystickDrag(direction);
        EXPECT_FLOAT_EQ(aims->back().ShotDirection, turn);
    }
    bat->OnLoftShot();
    bat->OnGroundShot();
    ASSERT_EQ(strokes->size(), 2u);
    EXPECT_TRUE(!strokes->front().IsGroundShot && strokes->back().IsGroundShot && strokes->back().ShotDirection == 1);

    const auto bowling = Only<UIBowlingInput>();
    bowling->m_PrecisionSlider->Set(57.9f);
    EXPECT_EQ(plans->back().Input.PrecisionPercent, 57);
    EXPECT_EQ(plans->back().Input.NormalizedReleasePositionOnCrease, 0.25f);

    const auto view = Only<Match::Batting::BattingInputView>();
    std::vector<int> steps;
    view->OnMoveSideways = [&](int direction) { steps.push_back(direction); };
    view->OnClick_MoveLeft();
    view->OnClick_MoveRight();
    view->OnMoveSideways = {};
    view->OnClick_MoveRight();
    EXPECT_EQ(steps, (std::vector{-1, 1}));
}
