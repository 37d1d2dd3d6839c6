#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/CGameModuleHandler.h"
#include "match/WholeMatch.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using EWicketType = CGameSettings::EWicketType;

class RunOuts : public GameTest {
protected:
    Ref<CGameModuleHandler> Hub;
    Ref<CBatsman> Striker, NonStriker;
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        Hub = CGameModuleHandler::Instance();
        const auto batting = Hub->BatsmanModuleHandler();
        batting->m_Striker = Striker = SceneObject::Create("striker")->Add<CBatsman>();
        batting->m_NonStriker = NonStriker = SceneObject::Create("non-striker")->Add<CBatsman>();
    }
    void Place(const Ref<CBatsman>& batsman, float bat, CBatsman::m_eRunningStatus status) {
        batsman->Object().SetPosition({0, 0, bat});
        batsman->ERunningStatus = status;
        batsman->m_IsBatsmanOut = false;
    }
};

TEST_F(RunOuts, DependOnHowFarTheBatIsFromTheCrease) {
    struct Case {
        float Bat;
        bool IsOut, IsReferred, IsAppeal;
    };
    using enum CBatsman_ERunningStatus;
    for (const bool strikerEnd : {true, false})
        for (const auto& [bat, isOut, isReferred, isAppeal] :
             {Case{9.3f, false, false, false}, Case{9.8f, false, false, false}, Case{8.5f, false, true, false},
              Case{7, true, false, true}, Case{5, true, false, false}}) {
            CGameSettings::WicketType = EWicketType::NOT_OUT;
            CGameSettings::AfterBall = {};
            CGameSettings::IsRunoutCloseCall = CGameSettings::m_CloseCallRange = false;
            Place(Striker, strikerEnd ? bat : -bat, strikerEnd ? RunningForStrikerEnd : RunningForNonStrikerEnd);
            Place(NonStriker, 0, strikerEnd ? RunningForNonStrikerEnd : RunningForStrikerEnd);
            Hub->CheckIfBatsmanRunOutOrNot(strikerEnd);
            EXPECT_EQ(CGameSettings::WicketType == EWicketType::RUNOUT, isOut) << bat;
            EXPECT_EQ(Striker->m_IsBatsmanOut, isOut) << bat;
            EXPECT_EQ(CGameSettings::ThirdUmpireFor() == EWicketType::RUNOUT, isReferred) << bat;
            EXPECT_EQ(CGameSettings::m_CloseCallRange, isAppeal) << bat;
            EXPECT_FALSE(NonStriker->m_IsBatsmanOut);
        }
    Place(Striker, 5, Idle);
    Place(NonStriker, -9, Idle);
    Hub->CheckIfBatsmanRunOutOrNot(true);
    EXPECT_EQ(CGameSettings::WicketType, EWicketType::NOT_OUT) << "nobody runs";
}

// One run would win the match. The striker is half a metre short of the crease when the throw hits the stumps.
class CloseRunOutTest : public WholeMatch {};
TEST_F(CloseRunOutTest, WinsNoMatch) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBowlingCallback();
    PlayUntil([] { return S::ECurrentInning == S::EMatchInnings::SecondInning && Shown(Page::BATTING_CONTROL_PAGE); });
    PlayUntil([] { return S::m_canBatsmenRun && S::m_bBallHit && Shown(Page::RUNNING_CONTROL_PAGE); });
    const auto in = Score->BattingSide();
    in->m_TotalScore = Score->BowlingSide()->m_TotalScore = 20;
    const auto hub = CGameModuleHandler::Instance();
    const int other = hub->GetNonStriker()->QBPlayer()->m_iID;
    hub->BatsmenRunningModuleHandler()->RegisterInput(BatsmenInputEnum::Run);
    ASSERT_TRUE(WaitUntil([hub] { return hub->GetStriker()->m_BatBoneTip->Position().z < -8.4f; }, 10));
    hub->InvokeSetStumpsNonStrikerEndDirectHitState(); // the game calls this for every throw that hits the stumps
    PlayUntil([&] { return in->m_TotalWickets == 1; });
    EXPECT_EQ(in->m_TotalScore, 20);
    PlayUntil([] { return S::bMatchEnded || Shown(Page::BATTING_CONTROL_PAGE); });
    EXPECT_FALSE(S::bMatchEnded) << "it is not won yet";
    EXPECT_EQ(Striker(), other) << "they had crossed";
}

TEST_F(RunOuts, NobodyIsRunOutBehindTheEndOfTheBall) {
    CGameSettings::AfterBall.Now = CGameSettings::AfterBallStep::Shown;
    CGameSettings::WicketType = EWicketType::BOWLED;
    for (const float bat : {5.0f, 9.8f}) {
        Place(Striker, bat, CBatsman_ERunningStatus::RunningForStrikerEnd);
        Place(NonStriker, 0, CBatsman_ERunningStatus::RunningForNonStrikerEnd);
        Hub->CheckIfBatsmanRunOutOrNot(true);
        EXPECT_EQ(CGameSettings::WicketType, EWicketType::BOWLED) << bat;
    }
}
