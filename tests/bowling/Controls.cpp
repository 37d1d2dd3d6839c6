// Tests of the three bowling controls: each turns touches into a delivery.
#include "DelayedTouch.h"
#include "GameTest.h"
#include "batting/Striker.h"
#include "bowling/BowlingAssist.h"
#include "bowling/BowlingMarker.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingInput_DPad.h"
#include "bowling/CBowlingMeter.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingPitch.h"
#include "bowling/CBowlingPrecisionMeter.h"
#include "bowling/CNewBowlingControlPage.h"
#include "bowling/CStumpsModuleHandler.h"
#include "bowling/DeliveryTexts.h"
#include "bowling/MinipitchBowlingControl.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CQBModelPlayerEnums.h"
#include "fielding/CCustomFieldingPage.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Rendering.h"

namespace S = CGameSettings;
using Phase = TouchEvent::Phase;

class BowlingControls : public GameTest {
protected:
    Ref<CNewBowlingControlPage> Page;
    Ref<CGameModuleHandler> Hub;
    Ref<CBowlingModuleHandler> Bowling;
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        OpenScene("GameplayUIScene", true);
        Hub = CGameModuleHandler::Instance();
        Bowling = Hub->BowlingModuleHandler();
        for (const Ref<CBaseModuleHandler> part :
             std::initializer_list<Ref<CBaseModuleHandler>>{Hub->BallModuleHandler(), Hub->StumpsModuleHandler()}) {
            part->Run(part->SetupAvatar());
            AdvanceFrames(3);
            part->DoStart();
        }
        Hub->InGameModuleHandler()->DoStart();
        const auto bowler = SceneObject::Create("bowler")->Add<CBowler>();
        bowler->SetQBPlayer(std::make_shared<CQBModelPlayer>());
        bowler->QBPlayer()->m_PlayerBowlerType = S::CurrentBowlerType = CQBModelPlayer::EBowlerType::Fast_RH;
        bowler->QBPlayer()->m_PlayerAttributes.m_Bowling = {100, 80, 90, 90};
        Bowling->LoadBowlingAnimationData();
        Bowling->m_bowlerInstance = &bowler->Object();
        Bowling->CurrentBowlingAnimData =
            Bowling->GetBowlingAnimationData(Bowling->ConvertToBowlingAnimationEnum(CQBModelPlayer::EBowlerType::Fast_RH));
        Bowling->DoStart();
        CreateStriker(CPlayerModel::EPlayerHandness::Right);
        Hub->BatsmanModuleHandler()->DoStart();
        S::IsPlayerBatting = false;
        S::m_userPlayedTutorial = true;
        Page = VQ_UIManager::Instance()->GetPage<CNewBowlingControlPage>(VQ_UIPage_EUIPageId::BOWLING_CONTROL_PAGE);
        GameplayManager::Instance()->LoadBowlingMarker();
        const auto camera = SceneObject::Create("Camera");
        camera->Add<Camera>();
        camera->SetPosition({0, 5, -16});
        camera->SetRotation(LookRotation({0, -5, 21}));
        const auto pitch = SceneObject::Create("Pitch");
        pitch->Layer = LayerNumber("Pitch");
        pitch->Add<CBowlingPitch>();
        pitch->Add<BoxCollider>()->Size = {3, 0.04f, 22};
    }
    void Show(BowlingControlType control) {
        S::BowlingControlType = control;
        S::m_EBallType = S::EBallType::NORMAL_BALL;
        Hub->BowlingData()->isNoBall = false;
        Bowling->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
        Hub->InGameChangeStateTo(CInGameState_StateEvents::Idle);
        Hub->InGameChangeStateTo(CInGameState_StateEvents::BowlingControlState);
        VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::Loading_PAGE); // the loading page would hide the controls
        AdvanceFrames(3);
        ASSERT_TRUE(Page->Object().IsActiveInScene());
    }
    void Draw(Vec2 from, Vec2 to, float seconds) {
        // No frame passes between the first touch and the first movement: a fast finger does both within one frame.
        QueueTouch({Phase::Pressed, 0, from});
        const int steps = std::max(static_cast<int>(seconds * 60), 1);
        for (int i = 1; i <= steps; ++i) {
            QueueTouch({Phase::Moved, 0, from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps))});
            AdvanceFrames(1);
        }
        QueueTouch({Phase::Released, 0, to});
        AdvanceFrames(2);
    }
    static Vec2 WorldToPixel(Vec3 place) { return Vec2(Camera::Main()->ToViewport(place)) * Device::ScreenSize(); }
    bool IsBowlerRunningUp() const {
        const auto now = CBowlingFSM::Instance()->m_currentState;
        return now && now->m_stateEvent == CBowlingState_EStateEvents::BowlingRunupState;
    }
    static Vec2 PixelPositionOf(const Ref<Rectangle>& widget) { return Vec2(widget->Object().Position()); }
};

TEST_F(BowlingControls, OnTheSmallPitch) {
    struct Case {
        float LinePositionAcrossPitch,
            Seconds; // position of the line as a share of the pitch's width, and seconds for drawing it
        int Speed;
        CBowlingData_EBowlingSide Side;
    };
    using enum CBowlingData_EBowlingSide;
    for (const Case& c : {Case{0.25f, 0.05f, 160, OverTheWicket}, Case{0.75f, 2, 100, RoundTheWicket}}) {
        Show(BowlingControlType::Touch_MiniPitch);
        const auto control = Page->_MinipitchBowlingControl;
        const Rect far = control->TopPitchingRegion->ScreenArea(), near = control->BottomPitchingRegion->ScreenArea();
        control->PointerStopButtonObj->Get<Button>()->Click();
        AdvanceFrames(1);
        const float height = PixelPositionOf(control->PitchMarker).y, x = far.X + far.Width * c.LinePositionAcrossPitch;
        const Vec2 below(x, PixelPositionOf(control->bowlingCrease).y - 10),
            above(x, PixelPositionOf(control->battingCrease).y + 10);
        Draw({x, height}, above, 0.1f);
        EXPECT_EQ(control->WrongDrawCount(), 1) << "it must begin behind the crease";
        Draw(below, {far.X - 50, height}, 0.1f);
        EXPECT_TRUE(control->hand->Object().IsActive()) << "a hand shows how to do it";
        Draw(below, above, c.Seconds);
        EXPECT_EQ(control->GetCurrentControlState(), MinipitchBowlingControl::ControlState::SwitchPage);
        AdvanceTime(1.1f);
        control->m_PrecisionMeterUI->MovePointerToPerfect();
        control->m_PrecisionMeterButton->Get<Button>()->Click();
        EXPECT_TRUE(IsBowlerRunningUp());
        const auto& delivery = *Hub->BowlingData();
        EXPECT_EQ(delivery.bowlingAttributes.Speed, c.Speed);
        EXPECT_EQ(delivery.bowlingSide, c.Side);
        EXPECT_FALSE(delivery.isNoBall);
        EXPECT_NEAR(Page->ApproxPitchPosition.x, c.LinePositionAcrossPitch * 2.4f - 1.2f, 0.02f);
        EXPECT_NEAR(Page->ApproxPitchPosition.z, (height - near.Y) / (far.Y + far.Height - near.Y) * 11.2f, 0.05f);
        EXPECT_LT(glm::distance(delivery.BouncePosition(), Page->ApproxPitchPosition), 0.1f) << "he is accurate";
        AdvanceTime(0.7f);
        EXPECT_FALSE(control->MainPanel->IsActive());
    }
}

// A page is drawn once before its first update, so anything left from the last ball would be visible for a frame.
TEST_F(BowlingControls, BeginEachBallAnew) {
    Show(BowlingControlType::Touch_MiniPitch);
    const auto control = Page->_MinipitchBowlingControl;
    const auto button = control->PointerStopButtonObj->Get<Group>();
    const auto bowler = Page->m_Bowler->Object().Get<Rectangle>();
    while (button->Alpha < 1) AdvanceFrames(1);
    const float mark = control->PitchPointer->Place.y, place = bowler->Place.y;
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::BOWLING_CONTROL_PAGE);
    Bowling->Bowler()->Object().SetPosition({0, 0, -30});
    VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::BOWLING_CONTROL_PAGE);
    EXPECT_EQ(button->Alpha, 0);
    EXPECT_NE(control->PitchPointer->Place.y, mark);
    EXPECT_NE(bowler->Place.y, place);
}

// In the tutorial the release always counts as perfect. The coach still comments on the real timing, so the pointer must stay
// where the user stopped it.
TEST_F(BowlingControls, TheBarOfALessonStaysWhereItWasStopped) {
    Show(BowlingControlType::Touch_MiniPitch);
    const auto control = Page->_MinipitchBowlingControl;
    const Rect far = control->TopPitchingRegion->ScreenArea();
    const float x = far.X + far.Width / 2;
    control->OnPointerStop();
    AdvanceFrames(1);
    Draw({x, PixelPositionOf(control->bowlingCrease).y - 10}, {x, PixelPositionOf(control->battingCrease).y + 10}, 0.5f);
    AdvanceTime(1.1f);
    auto& bar = *control->m_PrecisionMeterUI;
    bar.MovePointerToPerfect();
    const float late = bar.PrecisionPointer->Place.x += bar.m_PerfectZone->Extent().x;
    CGameSettings::m_userPlayedTutorial = false;
    control->OnPrecisionMeterButtonClicked();
    CGameSettings::m_userPlayedTutorial = true;
    EXPECT_EQ(control->ReleaseTimingSign, 1);
    EXPECT_EQ(bar.PrecisionPointer->Place.x, late);
    EXPECT_EQ(control->GetValue().Region, BowlingPrecisionRegion::Perfect);
}

// On a busy phone a touch is reported late. It must be judged by the pointer's position at the moment of the touch.
TEST_F(BowlingControls, LetGoWhereTheFingerSawThePointer) {
    constexpr float late = 0.05f;
    const auto letGo = [this](CBowlingMeter& bar, Vec2 pixel) {
        while (bar.PointerSideOfPerfectZone() != 0) AdvanceFrames(1);
        while (bar.PointerSideOfPerfectZone() == 0) AdvanceFrames(1);
        SendDelayedTouch(pixel, late);
        AdvanceFrames(1);
        return bar.PointerSideOfPerfectZone();
    };
    Show(BowlingControlType::Touch_MiniPitch);
    const auto control = Page->_MinipitchBowlingControl;
    control->State = MinipitchBowlingControl::ControlState::MovePrecisionPointer;
    control->GetInput();
    AdvanceFrames(1);
    const auto middle = [](const SceneObject& button) {
        const Rect area = button.Get<Rectangle>()->ScreenArea();
        return Vec2(area.X + area.Width / 2, area.Y + area.Height / 2);
    };
    EXPECT_EQ(letGo(*control->m_PrecisionMeterUI, middle(*control->m_PrecisionMeterButton)), 0);

    Show(BowlingControlType::Touch_BowlingPitch);
    Page->_PrecisionMeter->SetMeterRunning(true);
    AdvanceFrames(1);
    EXPECT_EQ(letGo(*Page->_PrecisionMeter->m_PrecisionMeterUI, {900, 500}), 0);

    Show(BowlingControlType::D_Pad);
    const auto meters = Page->_DPadBowlingControl;
    meters->StartMeter();
    AdvanceTime(1);
    for (int i = 0; i < 2; ++i) {
        meters->OnClickInputButton();
        AdvanceFrames(10);
    }
    const float seen = meters->SwingDirection;
    AdvanceFrames(2); // `late` is three frames: two pass before the touch is sent, one handles it
    SendDelayedTouch(middle(meters->TypeBButton->Object()), late);
    AdvanceFrames(1);
    EXPECT_EQ(meters->RunningMeter, 3);
    EXPECT_NEAR(meters->SwingDirection, seen, 0.02f) << "the meter stops beside where it was seen";
}

// The length that is drawn on the small pitch and the one in the feedback must match.
TEST_F(BowlingControls, TellTheLength) {
    const auto bowl = [this](float below) { // `below`: how many length zones the ball pitches below the middle of the good length
        Show(BowlingControlType::Touch_MiniPitch);
        const auto control = Page->_MinipitchBowlingControl;
        const auto band = control->Object().Find("Panel/Board/Area/Wanted")->Children().back()->Get<Rectangle>()->ScreenArea();
        const Rect far = control->TopPitchingRegion->ScreenArea();
        const float height = band.Y + band.Height * (0.5f - below), x = far.X + far.Width / 2;
        control->PitchPointer->Place.y = (height - far.Y - far.Height) / far.Height * control->TopPitchingRegion->Extent().y;
        control->OnPointerStop();
        AdvanceFrames(1);
        Draw({x, PixelPositionOf(control->bowlingCrease).y - 10}, {x, PixelPositionOf(control->battingCrease).y + 10}, 0.5f);
        AdvanceTime(1.1f);
        control->m_PrecisionMeterUI->MovePointerToPerfect();
        control->m_PrecisionMeterButton->Get<Button>()->Click();
        const std::string told = control->FeedbackText->Text;
        AdvanceTime(0.7f);
        return told;
    };
    EXPECT_EQ(bowl(0), "Good length, perfect release");
    EXPECT_EQ(bowl(1), "Short, perfect release");
    EXPECT_EQ(bowl(-1), "Full, perfect release");
    // A bowler with poor accuracy who aims at the edge between two lengths gets feedback on where the ball really lands.
    Bowling->Bowler()->QBPlayer()->m_PlayerAttributes.m_Bowling.Accuracy = 0;
    std::set<std::string> lengths;
    for (int ball = 0; ball < 12; ++ball) {
        const std::string told = bowl(0.5f);
        const auto length = Bowling->GetPitchRegionForCurrentBowler(Hub->BowlingData()->BouncePosition());
        EXPECT_EQ(told, std::string(DisplayText(length)) + ", perfect release");
        lengths.insert(told);
    }
    EXPECT_EQ(lengths.size(), 2u) << "he never missed";
}

TEST_F(BowlingControls, BesideAThumbThatRests) {
    using Phase = TouchEvent::Phase;
    const auto feed = [this](Phase what, int finger, Vec2 pixel) {
        QueueTouch({what, finger, pixel});
        AdvanceFrames(1);
    };
    Show(BowlingControlType::Touch_MiniPitch);
    const auto control = Page->_MinipitchBowlingControl;
    control->PointerStopButtonObj->Get<Button>()->Click();
    AdvanceFrames(1);
    const float x = PixelPositionOf(control->PitchMarker).x;
    const Vec2 below(x, PixelPositionOf(control->bowlingCrease).y - 10), above(x, PixelPositionOf(control->battingCrease).y + 10),
        palm(x, below.y - 20);
    feed(Phase::Pressed, 0, palm);
    feed(Phase::Pressed, 1, below);
    feed(Phase::Moved, 1, (below + above) / 2.0f);
    feed(Phase::Pressed, 2, palm); // finger 2 must not take over the line that finger 1 is drawing
    feed(Phase::Moved, 1, above);
    feed(Phase::Released, 1, above);
    EXPECT_EQ(control->GetCurrentControlState(), MinipitchBowlingControl::ControlState::SwitchPage);

    Show(BowlingControlType::Touch_BowlingPitch);
    const Vec2 landing = WorldToPixel({0.5f, 0, 5});
    feed(Phase::Pressed, 1, landing);
    feed(Phase::Moved, 1, landing + Vec2(0, 200));
    feed(Phase::Released, 1, landing + Vec2(0, 200));
    ASSERT_TRUE(Page->_PrecisionMeter->StartPrecisionPointer());
    feed(Phase::Pressed, 1, {900, 500});
    EXPECT_FALSE(Page->_PrecisionMeter->StartPrecisionPointer());
    for (const int finger : {0, 1, 2}) feed(Phase::Released, finger, palm);
}

TEST_F(BowlingControls, LetGoInTheGreenTheBallIsInReach) {
    using enum CBowlingData_EBowlingSide;
    struct Case {
        Vec3 Landing;
        CBowlingData_EBowlingSide Side;
        float Turn;
        bool IsWideOnPurpose; // the user aims wide of the stumps on purpose, so the turn is not corrected
    };
    for (const Case& c : {Case{{0, 0, 5}, OverTheWicket, 0, false}, Case{{0, 0, 3}, OverTheWicket, 2, false},
                          Case{{-0.5f, 0, 6}, RoundTheWicket, -3, false}, Case{{-0.3f, 0, 7}, OverTheWicket, 0, false},
                          Case{{1, 0, 5}, OverTheWicket, 0, true}, Case{{-1.1f, 0, 5}, RoundTheWicket, 0, true}}) {
        const float turn = BowlingAssist::TurnCorrectedTowardsWicket(c.Landing, c.Side, c.Turn),
                    x = BowlingAssist::BallXAtWicket(c.Landing, c.Side, turn);
        EXPECT_EQ(x > -0.9f && x < 0.12f, !c.IsWideOnPurpose) << c.Landing.x << " passes at " << x;
        if (c.IsWideOnPurpose) EXPECT_EQ(turn, c.Turn);
    }
}

TEST_F(BowlingControls, ByASwipeOverThePitch) {
    Show(BowlingControlType::Touch_BowlingPitch);
    const Vec2 landing = WorldToPixel({0.5f, 0, 5});
    Draw(landing, landing + Vec2(0, -200), 0.2f);
    EXPECT_FALSE(Page->_PrecisionMeter->StartPrecisionPointer()) << "down the screen";
    Draw(landing, landing + Vec2(0, 200), 0.2f);
    const auto mark = GameplayManager::Instance()->bowlingMarkerObject;
    EXPECT_TRUE(mark->IsActive());
    S::BowlingControlType = BowlingControlType::Touch_MiniPitch; // chosen in the pause
    Page->Init();
    EXPECT_FALSE(mark->IsActive()) << "that swipe does not count any more";
    S::BowlingControlType = BowlingControlType::Touch_BowlingPitch;
    Page->Init();
    Draw(landing, landing + Vec2(0, 200), 0.2f);
    ASSERT_TRUE(Page->_PrecisionMeter->StartPrecisionPointer());
    EXPECT_LT(glm::distance(Page->ApproxPitchPosition, Vec3(0.5f, 0, 5)), 0.2f);
    VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::PAUSE_PAGE);
    Draw({900, 500}, {900, 500}, 0);
    EXPECT_TRUE(Page->_PrecisionMeter->StartPrecisionPointer()) << "the pause lies over it";
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::PAUSE_PAGE);
    const auto marker = GameplayManager::Instance()->NewBowlingMarker;
    EXPECT_TRUE(marker->Object().IsActive());
    Page->Init(); // after a pause with a look at the scorecard
    EXPECT_FALSE(marker->Object().IsActive()) << "the user has to swipe again";
    Draw(landing, landing + Vec2(0, 200), 0.2f);
    Draw({900, 500}, {900, 500}, 0);
    EXPECT_FALSE(Page->_PrecisionMeter->StartPrecisionPointer());
    const bool isCancelled = Page->_PrecisionMeter->PrecisionRegion == BowlingPrecisionRegion::Cancel;
    EXPECT_TRUE(isCancelled) << "the pointer has hardly begun to move";
    EXPECT_EQ(S::m_EBallType, S::EBallType::DEAD_BALL);
    EXPECT_EQ(CBowlingFSM::Instance()->m_currentState->m_stateEvent, CBowlingState_EStateEvents::BowlingCancelState);
}

TEST_F(BowlingControls, ByMarkerAndMeters) {
    Show(BowlingControlType::D_Pad);
    const auto control = Page->_DPadBowlingControl;
    for (const auto& [bowler, text] :
         {std::pair(CQBModelPlayer_EBowlerType::LegSpin_RH, "TURN"), {CQBModelPlayer_EBowlerType::Fast_RH, "SWING"}}) {
        S::CurrentBowlerType = bowler;
        control->StartMeter();
        EXPECT_EQ(control->SwingText->Text, text);
    }
    Page->GetCustomFieldingPage()->Object().SetActive(true);
    AdvanceTime(6);
    EXPECT_EQ(control->RunningMeter, 0) << "they run while he sets his field";
    Page->GetCustomFieldingPage()->Object().SetActive(false);
    AdvanceFrames(1);
    const Vec2 landing = WorldToPixel({-0.6f, 0, 6});
    Draw(landing, landing, 0);
    AdvanceTime(1);
    Draw({5, 5}, {5, 5}, 0); // a tap beside the pitch must not move the marker
    EXPECT_EQ(control->RunningMeter, 1);
    AdvanceTime(0.6f);
    control->OnClickInputButton();
    AdvanceTime(0.3f);
    control->OnClickInputButton();
    AdvanceFrames(2);
    EXPECT_TRUE(IsBowlerRunningUp());
    EXPECT_LT(glm::distance(Page->ApproxPitchPosition, Vec3(-0.6f, 0.1f, 6)), 0.2f);
    EXPECT_GT(Hub->BowlingData()->SpinAngle(), 0) << "the slider stood at the right";
    EXPECT_FALSE(Hub->BowlingData()->isNoBall);
}

TEST_F(BowlingControls, NameTheSideAsTheBowlersArmHasIt) {
    using Hand = CPlayerModel::EPlayerHandness;
    const auto& player = Bowling->Bowler()->QBPlayer();
    player->PlayerModelDetail = std::make_shared<CPlayerModel>();
    for (const auto& [hand, side, isOver] : {std::tuple(Hand::Right, CBowlingData_EBowlingSide::OverTheWicket, true),
                                             {Hand::Right, CBowlingData_EBowlingSide::RoundTheWicket, false},
                                             {Hand::Left, CBowlingData_EBowlingSide::OverTheWicket, false},
                                             {Hand::Left, CBowlingData_EBowlingSide::RoundTheWicket, true}}) {
        player->PlayerModelDetail->BowlingHand = hand;
        Hub->BowlingData()->bowlingSide = side;
        Show(BowlingControlType::D_Pad);
        EXPECT_EQ(Page->bowlerLeftSide->IsActive(), isOver) << NameOf(hand) << " " << NameOf(side);
        EXPECT_EQ(Page->bowlerRightSide->IsActive(), !isOver);
    }
}

TEST_F(BowlingControls, TheMeterKnowsItsZones) {
    Show(BowlingControlType::Touch_MiniPitch);
    const auto meter = Page->_MinipitchBowlingControl->m_PrecisionMeterUI;
    meter->Object().SetActive(true);
    Page->_MinipitchBowlingControl->MainPanel->SetActive(true);
    for (const float precision : {30.0f, 100.0f}) {
        meter->LayOutZones(precision);
        std::string told;
        const auto at = [&](const Ref<Rectangle>& zone, float part) {
            const Rect bar = meter->m_PrecisionMeterContainer->ScreenArea(), place = zone->ScreenArea();
            meter->PrecisionPointer->Place.x =
                (place.X + place.Width * part - bar.X) / bar.Width * meter->m_PrecisionMeterContainer->Extent().x;
            float percentage = 0;
            const auto region = meter->RegionAtPointer(percentage);
            told = meter->DescribeRelease(region, percentage);
            return std::pair(region, percentage);
        };
        using enum BowlingPrecisionRegion;
        EXPECT_EQ(at(meter->m_PerfectZone, 0.5f), std::pair(Perfect, 100.0f));
        EXPECT_EQ(told, "Perfect release");
        EXPECT_EQ(at(meter->m_NoBallZone, 0.5f), std::pair(NoBall, 100.0f));
        EXPECT_EQ(told, "Released too late: no-ball");
        EXPECT_NEAR(at(meter->m_LeftNormalZone, 0.9f).second, 89, 2);
        EXPECT_EQ(told, "Released too early");
        EXPECT_NEAR(at(meter->m_RightNormalZone, 0.9f).second, 10, 2);
        EXPECT_EQ(told, "Released too late");
        const float part = meter->m_NoBallZone->ScreenArea().Width / meter->m_PrecisionMeterContainer->ScreenArea().Width;
        EXPECT_NEAR(part, precision == 30 ? 0.09f : 0.03f, 0.005f);
    }
}
