// Tests of the simple panels for the one-over online match, in the scene that shows them.
#include "GameTest.h"
#include "foundation/ListView.h"
#include "netmatch/PlainControls.h"
#include "netmatch/PlainPanels.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "netmatch/UIInningsSummary.h"

using namespace tAvmo::CricketGame;
using namespace tAvmo::CricketGame::GameUI;

class NetworkMatchPanelsTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("scenes/NetPanels");
        AdvanceFrames(2);
    }
    void StartMatch() {
        CarryOutSteps(
            "tap \"Beginners\"\ntap \"JOIN\"\nwait \"CHOOSE YOUR SIDE\"\ntap Own/Ready/Switch\ntap \"START\"\ntap \"TO THE "
            "MIDDLE\"");
        AdvanceFrames(1);
    }
    template <class T> static Ref<T> FindOnly() { return FindAllInScenes<T>().front(); }
    template <class S> std::shared_ptr<std::vector<S>> RecordSignals() {
        auto heard = std::make_shared<std::vector<S>>();
        ProjectInstaller::Get().Signals->Subscribe<S>([heard](const S& signal) { heard->push_back(signal); });
        return heard;
    }
};

TEST_F(NetworkMatchPanelsTest, LeadThroughAnOver) {
    CarryOutSteps("tap \"JOIN\"\nexpect \"OPEN MATCHES\"");
    StartMatch();
    CarryOutSteps("expect \"Score: 0\"\nexpect \"runs scored=0\"");
    const auto bat = FindOnly<UIBattingInput>();
    const auto summary = FindOnly<UIInningsSummary>();
    for (int ball = 0; ball < 6; ++ball) {
        if (ball == 3) CarryOutSteps("tap \"BY CALLS\"");
        CarryOutSteps("tap \"BOWL\"\npause 0.4\ntap \"GROUND\"");
        if (bat->m_RunButton->IsUsable) CarryOutSteps("tap \"RUN\"");
        AdvanceTime(12);
    }
    EXPECT_TRUE(summary->Object().IsActiveInScene());
    EXPECT_EQ(summary->m_Subtitle->Text.find("You scored 0"), std::string::npos) << summary->m_Subtitle->Text;
    CarryOutSteps("tap Innings/Close\nexpect \"OPEN MATCHES\"");
}

TEST_F(NetworkMatchPanelsTest, StartOnceBothAreReady) {
    const auto sides = FindOnly<UIMatchSetup>();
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

TEST_F(NetworkMatchPanelsTest, SayWhatIsPressed) {
    StartMatch();
    const auto aims = RecordSignals<StrikerInputUpdatedSignal>();
    const auto strokes = RecordSignals<StrikerInputSignal>();
    const auto plans = RecordSignals<BowlerInputUpdatedSignal>();
    const auto balls = RecordSignals<BowlerInputFinishedSignal>();
    const auto bat = FindOnly<UIBattingInput>();
    for (const auto& [direction, turn] :
         {std::pair(Vec2(1, 0), 0.75f), {Vec2(-1, 0), 0.25f}, {Vec2(0, 1), 0.5f}, {Vec2(0, -1), 1.0f}}) {
        bat->OnJoystickDrag(direction);
        EXPECT_FLOAT_EQ(aims->back().ShotDirection, turn);
    }
    bat->OnLoftShot();
    bat->OnGroundShot();
    ASSERT_EQ(strokes->size(), 2u);
    EXPECT_TRUE(!strokes->front().IsGroundShot && strokes->back().IsGroundShot && strokes->back().ShotDirection == 1);

    const auto bowling = FindOnly<UIBowlingInput>();
    bowling->m_PrecisionSlider->Set(57.9f);
    EXPECT_EQ(plans->back().Input.PrecisionPercent, 57);
    EXPECT_EQ(plans->back().Input.NormalizedReleasePositionOnCrease, 0.25f);

    const auto view = FindOnly<Match::Batting::BattingInputView>();
    std::vector<int> steps;
    view->OnMoveSideways = [&](int direction) { steps.push_back(direction); };
    view->OnClick_MoveLeft();
    view->OnClick_MoveRight();
    view->OnMoveSideways = {};
    view->OnClick_MoveRight();
    EXPECT_EQ(steps, (std::vector{-1, 1}));
}
