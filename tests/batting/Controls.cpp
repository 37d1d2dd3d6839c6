#include "GameTest.h"
#include "batting/CBattingControlState.h"
#include "batting/CBattingPrecisionMeter.h"
#include "batting/CHitRegionInUse.h"
#include "batting/CNewBattingControlPage.h"
#include "batting/Striker.h"
#include "batting/StrokeNote.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayerEnums.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"

namespace S = CGameSettings;
using PageId = VQ_UIPage_EUIPageId;

class BattingControls : public GameTest {
protected:
    Ref<CNewBattingControlPage> Page;
    Ref<CBattingPrecisionMeter> Meter;
    Ref<CGameModuleHandler> Hub;
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        OpenScene("GameplayUIScene", true);
        Hub = CGameModuleHandler::Instance();
        for (const Ref<CBaseModuleHandler> part :
             std::initializer_list<Ref<CBaseModuleHandler>>{Hub->BallModuleHandler(), Hub->StumpsModuleHandler()}) {
            part->Run(part->SetupAvatar());
            AdvanceFrames(3);
            part->DoStart();
        }
        Hub->InGameModuleHandler()->DoStart();
        CreateStriker(CPlayerModel::EPlayerHandness::Right);
        const auto bowler = SceneObject::Create("bowler")->Add<CBowler>();
        bowler->SetQBPlayer(std::make_shared<CQBModelPlayer>());
        const auto bowling = Hub->BowlingModuleHandler();
        bowling->m_bOverriddingBallData = true; // the bowler uses the delivery that the test sets, and chooses no other one
        bowling->LoadBowlingAnimationData();
        bowling->m_bowlerInstance = &bowler->Object();
        bowling->CurrentBowlingAnimData =
            bowling->GetBowlingAnimationData(bowling->ConvertToBowlingAnimationEnum(CQBModelPlayer::EBowlerType::Fast_RH));
        Hub->BatsmanModuleHandler()->DoStart();
        S::IsPlayerBatting = S::m_userPlayedTutorial = true;
        const auto pages = VQ_UIManager::Instance();
        Page = pages->GetPage<CNewBattingControlPage>(PageId::BATTING_CONTROL_PAGE);
        Meter = pages->GetPage<CBattingPrecisionMeter>(PageId::BATTING_PRECISION_TIMER_PAGE);
        CHitRegionInUse::Instance().SetShotTimeRegionsBy(65);
    }
    void BowlToUser(BattingControlType controls) {
        S::BattingControlType = controls;
        ResettableVariables::ResetForNextBall();
        S::m_vecShotDirection = Vec3(0);
        Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
        Hub->InGameChangeStateTo(CInGameState_StateEvents::Idle);
        Hub->InGameChangeStateTo(CInGameState_StateEvents::BattingControlState);
        Page->MarkUserReady(); // the bowler has already finished the run-up here
        Page->SetControlsVisibility(true);
        const auto path = std::make_shared<CGameModuleHandler::BallPathByZ>();
        for (int i = 0; i <= 75; ++i) {
            const float z = -9 + static_cast<float>(i) * 0.27f;
            (*path)[z] = {{0.2f, 0.3f, z}, static_cast<float>(i) * 0.02f};
        }
        Hub->SetBowlingTrajectoryPositions(path);
        Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::BowlingProjectile);
        AdvanceFrames(2);
    }
    void Swipe(Vec2 from, Vec2 to) {
        using Phase = TouchEvent::Phase;
        QueueTouch({Phase::Pressed, 0, from});
        AdvanceFrames(2);
        QueueTouch({Phase::Moved, 0, to});
        AdvanceFrames(1);
        QueueTouch({Phase::Released, 0, to});
        AdvanceFrames(1);
    }
};

TEST_F(BattingControls, TurnASwipeIntoTheStroke) {
    BowlToUser(BattingControlType::Touch);
    ASSERT_TRUE(Page->Object().IsActiveInScene());
    Swipe({700, 300}, {600, 400}); // up and to the left on the screen is between mid-on and mid-wicket on the field
    EXPECT_NEAR(S::m_vecShotDirection.x, std::sqrt(0.5f), 0.01f);
    EXPECT_NEAR(S::m_vecShotDirection.z, -std::sqrt(0.5f), 0.01f);
    EXPECT_EQ(S::ShotType, S::EShotType::Grounded);
    EXPECT_TRUE(S::m_StopBallOnRegion);

    BowlToUser(BattingControlType::Touch);
    EXPECT_FALSE(S::loftOn) << "a new ball begins on the ground";
    Page->m_LoftButton->Click();
    EXPECT_EQ(S::m_vecShotDirection, Vec3(0)) << "the button alone is no stroke";
    Swipe({700, 300}, {700, 400});
    EXPECT_EQ(S::ShotType, S::EShotType::Lofted);
    EXPECT_NEAR(S::m_vecShotDirection.z, -1, 0.01f);
}

TEST_F(BattingControls, TakeAFingerThatWaitedForTheBall) {
    using Phase = TouchEvent::Phase;
    const auto fly = [this] {
        Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::BowlingProjectile);
        AdvanceFrames(2);
    };
    BowlToUser(BattingControlType::Touch);
    Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::InHand);
    QueueTouch({Phase::Pressed, 0, {700, 300}});
    AdvanceFrames(1);
    QueueTouch({Phase::Moved, 0, {500, 300}}); // a swipe before the bowler releases the ball is no stroke
    AdvanceFrames(1);
    fly();
    EXPECT_EQ(S::m_vecShotDirection, Vec3(0));
    QueueTouch({Phase::Moved, 0, {500, 400}});
    AdvanceFrames(1);
    EXPECT_NEAR(S::m_vecShotDirection.z, -1, 0.01f) << "nobody waits for the finger to be lifted";
    QueueTouch({Phase::Released, 0, {500, 400}});
    AdvanceFrames(1);

    BowlToUser(BattingControlType::Touch);
    Swipe({700, 300}, {703, 300});
    EXPECT_EQ(S::m_vecShotDirection, Vec3(0)) << "a tap is no stroke";
    Swipe({700, 300}, {700, 400});
    EXPECT_NEAR(S::m_vecShotDirection.z, -1, 0.01f) << "and spoils none";
}

TEST_F(BattingControls, TakeASwipeFromWhicheverThumbMakesIt) {
    using Phase = TouchEvent::Phase;
    const auto feed = [this](std::initializer_list<TouchEvent> events) {
        for (const TouchEvent& event : events) {
            QueueTouch(event);
            AdvanceFrames(1);
        }
    };
    const auto middle = [](const SceneObject& object) {
        const Rect area = object.Get<Rectangle>()->ScreenArea();
        return Vec2(area.X + area.Width / 2, area.Y + area.Height / 2);
    };
    // the loading page covers the buttons
    FindByName("Loading")->SetActive(false);
    BowlToUser(BattingControlType::Touch);
    const Vec2 loft = middle(*Page->LoftBtn), move = middle(*Page->MoveBatsmanSwipeControls);
    for (const Vec2 rests : {Vec2(1270, 5), loft, move}) {
        BowlToUser(BattingControlType::Touch);
        feed({{Phase::Pressed, 0, rests},
              {Phase::Pressed, 1, {700, 300}},
              {Phase::Moved, 1, {700, 330}},
              {Phase::Moved, 1, {700, 400}}});
        EXPECT_NEAR(S::m_vecShotDirection.z, -1, 0.01f) << "beside a thumb at " << rests.x;
        feed({{Phase::Released, 1, {700, 400}}, {Phase::Released, 0, rests}});
    }
    // the loft button is tapped while the other finger is swiping
    BowlToUser(BattingControlType::Touch);
    feed({{Phase::Pressed, 0, {700, 300}}, {Phase::Moved, 0, {700, 310}}, {Phase::Pressed, 1, loft}, {Phase::Released, 1, loft}});
    EXPECT_EQ(S::m_vecShotDirection, Vec3(0));
    feed({{Phase::Moved, 0, {700, 400}}});
    EXPECT_EQ(S::ShotType, S::EShotType::Lofted);
    EXPECT_NEAR(S::m_vecShotDirection.z, -1, 0.01f);
    feed({{Phase::Cancelled, 0, {700, 400}}});
}

TEST_F(BattingControls, AimOnTheMapAndStrikeWithAButton) {
    BowlToUser(BattingControlType::D_Pad);
    Page->OnJoystickDrag({0, 1});
    Swipe({700, 300}, {600, 400});
    EXPECT_EQ(S::m_vecShotDirection, Vec3(0)) << "swipes are for the other controls";
    Page->m_StrokeButton->Click();
    EXPECT_NEAR(S::m_vecShotDirection.z, -1, 0.01f);
    EXPECT_EQ(S::ShotType, S::EShotType::Grounded);
    EXPECT_FALSE(Page->m_StrokeButton->IsUsable) << "one stroke for each ball";
}

TEST_F(BattingControls, AreReadyByThemselves) {
    GameplayManager::Instance()->autoTapToContinueOn = true;
    Hub->InGameChangeStateTo(CInGameState_StateEvents::BattingControlState);
    const auto state = CInGameFSM::InGameFSM()->GetCurrentState<CBattingControlState>();
    for (int i = 0; i < 19; ++i) Page->GameUpdate(0.1f);
    EXPECT_FALSE(state->m_startTimer);
    for (int i = 0; i < 2; ++i) Page->GameUpdate(0.1f);
    EXPECT_TRUE(state->m_startTimer);
    EXPECT_FALSE(GameplayManager::Instance()->autoTapToContinueOn);
}

TEST_F(BattingControls, ShowTheZonesOfThePitchAndWhereTheBallWasHit) {
    BowlToUser(BattingControlType::D_Pad);
    VQ_UIManager::Instance()->ShowPage(PageId::BATTING_PRECISION_TIMER_PAGE);
    Meter->ResetBallSliderAndHidePointer();
    EXPECT_FLOAT_EQ(Meter->m_RegionPerfectSlider->Value(), 2.75f);
    Meter->UpdateBallSlider(1);
    EXPECT_FALSE(Meter->m_PointerUI->IsActive());
    S::m_StopBallOnRegion = true;
    S::TimingFeedback = S::ETimingFeedback::Perfectly_Timed;
    Meter->UpdateBallSlider(2);
    EXPECT_FLOAT_EQ(Meter->m_BallSlider->Value(), 2);
    AdvanceFrames(1);
    EXPECT_FALSE(Meter->m_PointerUI->IsActive()) << "the ball has not met the bat yet";
    Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
    AdvanceFrames(1);
    EXPECT_TRUE(Meter->m_PointerUI->IsActive());
    EXPECT_EQ(Meter->m_TimingFeedBack->Text, "PERFECTLY TIMED");
    EXPECT_EQ(Meter->m_TimingFeedBack->Tint, ThemeColour("good"));
    EXPECT_FALSE(Meter->m_Bar->IsActive()) << "it stands in the bar's place";
    Meter->ResetBallSliderAndHidePointer();
    EXPECT_TRUE(Meter->m_Bar->IsActive());
}

TEST_F(BattingControls, TellWhyAStrokeCameToNothing) {
    using Contact = S::EConnectedBallType;
    using Wicket = CGameSettings_EWicketType;
    struct Case {
        Contact BallContact;
        S::ETimingFeedback Timing;
        int Runs;
        Wicket Out;
        const char* Reason;
        S::EShotType Type = S::EShotType::Grounded;
        // degrees between the user's aim and the actual shot; negative if the stroke was early
        float ShotDegreesOffAim = 0;
        float PercentPowerLostByDirection = 20; // per cent of the power that the stroke lost by its direction
    };
    constexpr auto Lofted = S::EShotType::Lofted;
    const auto note = StrokeNote::Instance;
    Hub->GetStriker()->m_Grid = "A2"; // this cell is outside the off stump
    Hub->GetStriker()->m_Power.NormalizedPower = 33;
    Hub->GetStriker()->m_Elevation.NormalizedElevation = 42;
    const auto fielder = SceneObject::Create("fielder")->Add<CFielder>();
    Hub->FieldingModuleHandler()->ListOfFielder().assign(1, fielder);
    fielder->Object().SetPosition(Hub->GetStriker()->Object().Position() + Vec3(0, 0, -20));
    for (const Case& stroke :
         {Case{Contact::Edge, S::ETimingFeedback::Perfectly_Timed, 0, Wicket::NOT_OUT, "WRONG DIRECTION: AIM TO THE OFF SIDE"},
          Case{Contact::Edge, S::ETimingFeedback::Perfectly_Timed, 1, Wicket::NOT_OUT, nullptr},
          Case{Contact::Edge, S::ETimingFeedback::Early, 1, Wicket::CATCH, "WRONG DIRECTION: AIM TO THE OFF SIDE"},
          Case{Contact::Miss, S::ETimingFeedback::Missed, 0, Wicket::NOT_OUT, "THE BALL WAS OUT OF REACH"},
          Case{Contact::Miss, S::ETimingFeedback::Missed, 0, Wicket::RUNOUT, "NO TIME TO RUN: THE BALL WAS BACK FIRST"},
          Case{Contact::Miss, S::ETimingFeedback::Missed, 1, Wicket::RUNOUT, "ONE RUN TOO MANY: THE BALL WAS BACK FIRST"},
          Case{Contact::InLine, S::ETimingFeedback::Late, 0, Wicket::NOT_OUT, nullptr},
          Case{Contact::Edge, S::ETimingFeedback::Late, 0, Wicket::BOWLED, "TOO LATE: THE BALL HAD PASSED"},
          Case{Contact::InLine, S::ETimingFeedback::Well_Timed, 0, Wicket::CATCH, "STRAIGHT TO A FIELDER: AIM INTO A GAP"},
          Case{Contact::InLine, S::ETimingFeedback::Well_Timed, 0, Wicket::LBW, nullptr},
          Case{Contact::InLine, S::ETimingFeedback::Perfectly_Timed, 0, Wicket::CATCH, "STRAIGHT TO A FIELDER: AIM INTO A GAP",
               Lofted},
          Case{Contact::InLine, S::ETimingFeedback::Well_Timed, 0, Wicket::CATCH, "STRAIGHT TO A FIELDER: AIM INTO A GAP", Lofted,
               5},
          Case{Contact::InLine, S::ETimingFeedback::Well_Timed, 0, Wicket::CATCH, "WELL TIMED, BUT A LITTLE EARLY FOR A LOFT",
               Lofted, -40},
          Case{Contact::Edge, S::ETimingFeedback::Late, 0, Wicket::CATCH, "TOO LATE FOR A LOFT", Lofted, 90},
          Case{Contact::InLine, S::ETimingFeedback::Well_Timed, 0, Wicket::NOT_OUT, "WELL TIMED, BUT A LITTLE LATE FOR A LOFT",
               Lofted, 70}, // the ball went 70 degrees beside the aim, so it missed the fielder there
          Case{Contact::InLine, S::ETimingFeedback::Well_Timed, 2, Wicket::NOT_OUT, nullptr, Lofted, 40},
          Case{Contact::Edge, S::ETimingFeedback::Perfectly_Timed, 1, Wicket::NOT_OUT, nullptr, Lofted},
          Case{Contact::Edge, S::ETimingFeedback::Perfectly_Timed, 1, Wicket::NOT_OUT, "WRONG DIRECTION: AIM TO THE OFF SIDE",
               Lofted, 0, 60},
          Case{Contact::InLine, S::ETimingFeedback::Perfectly_Timed, 1, Wicket::NOT_OUT, "WRONG DIRECTION: AIM TO THE OFF SIDE",
               Lofted, 0, 60},
          Case{Contact::Edge, S::ETimingFeedback::Perfectly_Timed, 0, Wicket::RUNOUT, "WRONG DIRECTION: AIM TO THE OFF SIDE",
               Lofted, 0, 60}}) {
        note->m_Panel->SetActive(false);
        S::TimingFeedback = stroke.Timing;
        S::ShotType = stroke.Type;
        S::IsLateEdge = stroke.ShotDegreesOffAim > 0;
        S::m_vecShotDirection = {0, 0, -1};
        StrokeNote::FindFailureReason(*Hub, stroke.BallContact, stroke.PercentPowerLostByDirection);
        S::m_vecShotDirection = FromEuler({0, stroke.ShotDegreesOffAim, 0}) * S::m_vecShotDirection;
        S::ScoreScored = static_cast<int16_t>(stroke.Runs);
        S::WicketType = stroke.Out;
        S::m_bBallHit = stroke.Out != Wicket::BOWLED;
        StrokeNote::ShowReasonIfFailed();
        EXPECT_EQ(note->m_Panel->IsActive(), stroke.Reason != nullptr);
        if (stroke.Reason) EXPECT_EQ(note->m_Text->Text, stroke.Reason);
    }
    S::ScoreScored = 0;
    S::WicketType = Wicket::NOT_OUT;
    S::TimingFeedback = S::ETimingFeedback::Well_Timed;
    S::m_bBallHit = true;
    const auto decision = Hub->FieldingModuleHandler()->m_FieldingAIData = std::make_shared<QB::CFieldingAIData>();
    decision->CanBallBeFielded = true;
    Hub->GetStriker()->m_FootSteps = &Hub->GetStriker()->Object();
    Hub->GetStriker()->NormalizedRunningSpeed = 6;
    for (const auto& [seconds, advice] : {std::pair{1.0f, "STRAIGHT TO A FIELDER: AIM INTO A GAP"},
                                          // if the fielder needs 5 seconds to the ball, the advice to run is more important
                                          {5.0f, "THERE WAS TIME TO RUN: TAP RUN"}}) {
        decision->CollisionTime = seconds;
        S::m_vecShotDirection = {0, 0, -1};
        StrokeNote::FindFailureReason(*Hub, Contact::InLine, 0);
        StrokeNote::ShowReasonIfFailed();
        EXPECT_EQ(note->m_Text->Text, advice);
    }
    const auto order = [](const SceneObject& page) { return page.Get<Canvas>()->Order; };
    // these pages may open after the last ball, and must cover the note about the stroke
    for (const auto page : {PageId::RESULT_PAGE, PageId::SCORE_CARD_PAGE, PageId::TEST_MATCH_DAY_END_PAGE})
        EXPECT_GT(order(VQ_UIManager::Instance()->GetPage<VQ_UIPage>(page)->Object()), order(note->Object())) << NameOf(page);
    AdvanceTime(3);
    EXPECT_FALSE(note->m_Panel->IsActive());
}
