/*
 * The user bowls in three steps on a small map of the pitch. A tap stops a moving pointer and
 * fixes the length, a line drawn upwards gives direction, swing and pace, and a second tap stops
 * the precision meter to release the ball. State holds the current step, and Timer mostly counts
 * the seconds since a step began. Finger and marks are compared in screen pixels, and LandingPoint
 * converts the result into metres on the pitch. When the ball is released, listeners receive the
 * landing point and the points of the line.
 */
#include "bowling/MinipitchBowlingControl.h"
#include "bowling/BowlingAssist.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingMeter.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingSimulation.h"
#include "bowling/CNewBowlingControlPage.h"
#include "bowling/DeliveryTexts.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerAttributes.h"
#include "data/CQBModelPlayer.h"
#include "data/GameplayConstants.h"
#include "devtools/CDebugHUD.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Touching.h"
#include <fmt/format.h>

using MatchPages::Show;
using Attributes = CPlayerAttributes::Bowling;
using Limits = GameplayConstants::Config::Bowling;
using CUtilities::NormaliseInRange;

// The listeners get the landing point in metres, then the pitch point and the end of the line in
// screen pixels.
Listeners<Vec3, Vec3, Vec3, float> MinipitchBowlingControl::OnMinipitchBowlingInputComplete;

namespace {
constexpr float BowlingFeedbackSeconds = 2.5f;
Vec2 ScreenPosition(const Ref<Rectangle>& place) { return Vec2(place->Object().Position()); }
Vec2 ScreenPosition(const Ref<Picture>& preview) { return Vec2(preview->Object().Position()); }
} // namespace

void MinipitchBowlingControl::Start() { m_PrecisionMeterUI->ReadRemoteZoneWidths(); }
void MinipitchBowlingControl::OnEnable() {
    FailedLineDrawings = 0;
    canHelpToDrawLine = false;
    Show(hand, false);
}
// Joins the two regions into one rectangle, with y growing upwards. If the bottom region starts at
// 200 and the top one covers 500 to 600, the area runs from 200 to 600. Left edge and width come
// from the top region.
Rect MinipitchBowlingControl::Area() const {
    const Rect top = TopPitchingRegion->ScreenArea(), bottom = BottomPitchingRegion->ScreenArea();
    return {top.X, bottom.Y, top.Width, top.Y + top.Height - bottom.Y};
}

// Prepares the control for a new ball. If the meter is already running, the drawn line and the
// state are kept, and only the release starts again.
void MinipitchBowlingControl::GetInput() {
    Show(Feedback, false);
    for (const auto& panel : {MainPanel, m_MiniGround, PitchUI}) Show(panel, true);
    Show(FieldingPreset, CNewBowlingControlPage::CanChooseFieldInMode());
    Show(LineRenderer, true);
    Show(HintText, false);
    const bool isReleasing = State == ControlState::MovePrecisionPointer;
    Show(m_PrecisionMeterUI, isReleasing);
    Show(m_PrecisionMeterButton, isReleasing);
    Show(PitchMarker, false);
    Show(TouchPreviewAtBowlingCrease, false);
    Show(TouchPreviewAtPitchPoint, false);
    Show(BowlingCrease, true);
    Show(BowlingCrease_Glowing, false);
    if (!isReleasing) {
        ClearDrawnLine();
        State = ControlState::MovePointer;
        Show(PitchPointer, true);
        Show(PointerStopButtonObj, true);
    }
    Timer = 0;
    // Holds until the user stops the meter.
    PrecisionRegion = BowlingPrecisionRegion::NoBall;
    const auto& sweep = Limits::MiniPitchPointerSpeedLimit;
    // The limits are passed in reverse, maximum first, so a more precise bowler gets a slower
    // pointer, which is easier to stop at the right place.
    MiniPitchPointerSpeed = NormaliseInRange(BowlerPrecision, Attributes::Min, Attributes::Max, sweep.Max, sweep.Min);
    PrecisionPointerSpeed = CBowlingMeter::PointerSpeedForPrecision(BowlerPrecision);
    m_PrecisionMeterUI->PrecisionPointer->Place = Vec2(0);
    // Pointer and button are placed at once, because they would show their old positions for one frame otherwise.
    if (!isReleasing) AnimatePitchPointer();
}
void MinipitchBowlingControl::DisableInput() {
    for (const auto& panel : {MainPanel, FieldingPreset, m_MiniGround}) Show(panel, false);
    Show(LineRenderer, false);
}

void MinipitchBowlingControl::Update() {
    Timer += Time::Delta();
    switch (State) {
    case ControlState::SettingUp:
    // GetInput moves the state on to MovePointer, so this runs for one frame and not repeatedly.
    case ControlState::SetupComplete: GetInput(); break;
    case ControlState::MovePointer: AnimatePitchPointer(); break;
    case ControlState::LineDrawing: UpdateLineDrawing(); break;
    case ControlState::SwitchPage:
        // The finished line stays in view for one second before the meter appears.
        if (Timer < 1) break;
        State = ControlState::MovePrecisionPointer;
        Timer = 0;
        m_PrecisionMeterUI->PrecisionPointer->Place = Vec2(0);
        Show(m_PrecisionMeterUI, true);
        Show(m_PrecisionMeterButton, true);
        break;
    case ControlState::MovePrecisionPointer:
        // The position follows from the elapsed time and is not added up frame by frame. This lets
        // the release go back to the moment of the touch.
        m_PrecisionMeterUI->MovePointerToTime(Timer * PrecisionPointerSpeed);
        if (Timer > HintDelay) Show(HintText, true);
        break;
    case ControlState::Finish:
        // The panels disappear after half a second, while the feedback stays for the full 2.5
        // seconds. The test for an active panel keeps DisableInput from running in each later
        // frame.
        if (Timer >= 0.5f && MainPanel->IsActive()) DisableInput();
        if (Timer >= BowlingFeedbackSeconds) Show(Feedback, false);
    }
}
void MinipitchBowlingControl::AnimatePitchPointer() {
    FadeInStopButton();
    // The pointer moves down from the top. A curve value of 0 leaves it at its start, and 0.5
    // moves it by half the summed extents of both regions.
    PitchPointer->Place.y =
        -MotionCurve.At(Timer * MiniPitchPointerSpeed) * (TopPitchingRegion->Extent().y + BottomPitchingRegion->Extent().y);
}
// The stop button fades in late, because the SKIP button was at the same place. A user who still taps SKIP would stop the pointer
// by mistake.
void MinipitchBowlingControl::FadeInStopButton() {
    // The button appears `seen` seconds after the control, and `calm` seconds after the last touch at this place. It fades in
    // within `fades` seconds.
    constexpr float seen = 0.35f, calm = 1, fades = 0.2f;
    const auto place = PointerStopButtonObj->Get<Rectangle>()->ScreenArea();
    const Vec2 middle(place.X + place.Width / 2, place.Y + place.Height / 2);
    // The later of the two conditions decides. With Timer at 0.45 and the last touch long ago,
    // `since` is 0.1 and the opacity is 0.2 + 0.1 / 0.2 = 0.7. A touch here half a second ago
    // makes it negative, and the button stays invisible.
    const float since = std::min(Timer - seen, SecondsSincePreviousTouchNear(middle, place.Width / 2) - calm);
    PointerStopButtonObj->Get<Group>()->Alpha = since < 0 ? 0 : std::min(0.2f + since / fades, 1.0f);
}
void MinipitchBowlingControl::OnPointerStop() {
    if (State != ControlState::MovePointer) return;
    // The touch happened a little before the program learned of it. With a latency of 0.05 seconds
    // and Timer at 1.20, the pointer goes back to where it was at 1.15. This must happen before
    // the marker copies its place.
    if (Pointer::Latency != 0) {
        Timer -= Pointer::Latency;
        AnimatePitchPointer();
    }
    PitchMarker->Place = PitchPointer->Place;
    Show(PitchMarker, true);
    Show(PitchPointer, false);
    Show(BowlingCrease, false);
    Show(BowlingCrease_Glowing, true);
    Show(PointerStopButtonObj, false);
    State = ControlState::LineDrawing;
}

// --- The line that the user draws

void MinipitchBowlingControl::UpdateLineDrawing() {
    // A touch that begins on a button or another touchable element does not start a line.
    const auto step = Finger.Update([](Vec2 pixel) { return !IsTouchableElementAt(pixel); });
    if (step == DrawingFingerTracker::Phase::Begins) {
        initialMousePosition = Finger.Pixel();
        DrawLine = true;
        IsFirstPointSet = IsSecondPointSet = canHelpToDrawLine = false;
        // The start is stored twice, so that there is a segment to draw at once. ExtendDrawnLine
        // also relies on a last point being there.
        Points = {initialMousePosition, initialMousePosition};
        TimerForBowlingSpeed = 0;
        Show(hand, false);
        ShowDrawnLine();
        if (Page) Page->OnBowlingControlTouched();
    } else if (DrawLine && step != DrawingFingerTracker::Phase::Moves) {
        // The finger has been lifted, or tracking has ended. Its last position still counts,
        // because it may have crossed a mark since the previous frame.
        endMousePosition = Finger.Pixel();
        ExtendDrawnLine();
        // Extending the line can also discard it, if the finger left the area, so the flag is
        // tested again.
        if (DrawLine) FinishDrawnLine();
    } else if (DrawLine) {
        // Time counts only while the finger is down. SetPace turns it into the speed of the ball.
        TimerForBowlingSpeed += Time::Delta();
        ExtendDrawnLine();
    } else if (canHelpToDrawLine) {
        MoveHintHand();
    }
}
void MinipitchBowlingControl::ExtendDrawnLine() {
    const Vec2 now = Finger.Pixel(), before = Points.back();
    const Rect area = Area();
    // Leaving the pitch sideways discards the line and counts as a failed attempt. Leaving it at
    // the top or bottom is allowed, since a proper line may start below the bowling crease and end
    // above the batting crease.
    if (now.x < area.X || now.x > area.X + area.Width) {
        ClearDrawnLine();
        UpdateLineDrawingHelp(FailedLineDrawings + 1);
        return;
    }
    // A resting finger adds no points, though its time still counts.
    if (glm::distance(now, before) <= 0.2f) return;
    Points.push_back(now);
    ShowDrawnLine();
    // A fast finger may pass both the bowling crease and the landing point within one frame.
    const auto cross = [&](float height, bool& isSet, const Ref<Picture>& preview) {
        // Only an upward crossing counts. If the finger goes back and crosses again, the mark
        // moves to the latest crossing.
        if (now.y < height || before.y > height) return;
        isSet = true;
        // Finds the crossing between two frames. From y 100 to y 140, a mark at 110 is a quarter
        // of the way, so x is taken at a quarter as well. Equal heights would divide by zero, so
        // the current point is used then.
        const float part = now.y > before.y ? (height - before.y) / (now.y - before.y) : 1;
        MovePreview(preview, {Lerp(before.x, now.x, part), height});
        // Index 0 belongs to the crease and 1 to the pitch point. An older fade must be stopped,
        // or it would hide the mark that has just been shown again.
        auto& flash = TouchPreviewFadeRoutines[preview == TouchPreviewAtPitchPoint];
        Stop(flash);
        flash = Run(FadeOutPreview(preview));
    };
    cross(ScreenPosition(bowlingCrease).y, IsFirstPointSet, TouchPreviewAtBowlingCrease);
    cross(ScreenPosition(PitchMarker).y, IsSecondPointSet, TouchPreviewAtPitchPoint);
    ShowBallPositionAtStumps(now);
}
// Shows where the ball would pass the striker's wicket. The ball is released beside the bowler's wicket, so a ball that lands in
// the middle does not hit the stumps.
void MinipitchBowlingControl::ShowBallPositionAtStumps(Vec2 finger) {
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    const auto bowler = bowling->Bowler();
    // Both marks must have been crossed by this line, because their positions give the landing
    // point and the side of the bowler.
    if (!Passing || !IsFirstPointSet || !IsSecondPointSet || !bowler || !bowler->QBPlayer()) return;
    constexpr float wicket = 10, halfWicket = 0.15f, wide = 0.9f;
    const Vec3 landing = LandingPoint();
    const auto side = IsBowledFromLeft() ? CBowlingData_EBowlingSide::OverTheWicket : CBowlingData_EBowlingSide::RoundTheWicket;
    // The swing depends on how far the line leans after the landing point. A finger 30 pixels to
    // the right and 40 above gives 0.6, and one straight above gives 0.
    const float turn = bowling->GetSwingToAngle(bowler->QBPlayer()->m_PlayerAttributes.m_Bowling.Swing,
                                                Normalised(Vec3(finger - ScreenPosition(TouchPreviewAtPitchPoint), 0)).x);
    const float x = BowlingAssist::BallXAtWicket(landing, side,
                                                 // the preview assumes a perfect release
                                                 BowlingAssist::TurnCorrectedTowardsWicket(landing, side, turn));
    const Rect area = Area();
    // The map is 2.4 metres wide and 11.2 long. An x of 0.6 lies at three quarters of the width,
    // and the wicket at 10 metres lies at about 89 percent of the height. A ball that passes wider
    // is shown at the edge.
    MovePreview(Passing,
                {area.X + (std::clamp(x, -1.2f, 1.2f) + 1.2f) / 2.4f * area.Width, area.Y + wicket / 11.2f * area.Height});
    // The colour uses the true distance, not the limited one: up to 0.15 metres the ball would hit
    // the stumps, and from 0.9 metres it is far too wide.
    Passing->Tint = ThemeColour(std::abs(x) <= halfWicket ? "good" : std::abs(x) < wide ? "accent" : "bad");
}
bool MinipitchBowlingControl::IsBowledFromLeft() const {
    // A line exactly through the middle counts as bowled from the left.
    return ScreenPosition(TouchPreviewAtBowlingCrease).x <= Area().X + Area().Width / 2;
}
void MinipitchBowlingControl::FinishDrawnLine() {
    const bool isProper =
        initialMousePosition.y <= ScreenPosition(bowlingCrease).y && endMousePosition.y >= ScreenPosition(battingCrease).y;
    // The freehand line goes in either case. The flags for the two crossings survive this call,
    // and the next line needs them.
    ClearDrawnLine();
    if (!isProper || !IsFirstPointSet || !IsSecondPointSet) return UpdateLineDrawingHelp(FailedLineDrawings + 1);
    // A proper line is redrawn with three points: the crossing of the crease, the landing point
    // and the end. This shows the path without the small movements of the finger.
    Points = {ScreenPosition(TouchPreviewAtBowlingCrease), ScreenPosition(TouchPreviewAtPitchPoint), endMousePosition};
    ShowDrawnLine();
    ShowBallPositionAtStumps(endMousePosition);
    Show(BowlingCrease, true);
    Show(BowlingCrease_Glowing, false);
    SetPace();
    SwipeEndAt = endMousePosition;
    // The one-second pause in SwitchPage is measured from here.
    Timer = 0;
    State = ControlState::SwitchPage;
}
// Leaves IsFirstPointSet and IsSecondPointSet alone, because FinishDrawnLine reads them after this
// call. They are reset when the next line begins.
void MinipitchBowlingControl::ClearDrawnLine() {
    DrawLine = false;
    Finger.Cancel();
    Show(Passing, false);
    Points.clear();
    ShowDrawnLine();
}
void MinipitchBowlingControl::ShowDrawnLine() {
    LineRenderer->Points.clear();
    const auto place = LineRenderer->Object().Get<Rectangle>();
    // The points are kept in screen pixels, but the renderer needs them relative to its own
    // rectangle.
    for (const Vec2 point : Points) LineRenderer->Points.push_back(place->ScreenToLocal(point));
}
void MinipitchBowlingControl::MovePreview(const Ref<Picture>& preview, Vec2 pixel) {
    const auto place = preview->Object().Get<Rectangle>();
    place->Place = preview->Object().Parent()->Get<Rectangle>()->ScreenToLocal(pixel);
    preview->Object().SetActive(true);
    // Callers read the preview's screen position again within the same frame, so the new place
    // must take effect at once.
    place->Relayout();
}
// The reference is passed by value, because the routine goes on after its caller has returned. It
// is tested after each wait, since the picture may be gone by then.
Routine MinipitchBowlingControl::FadeOutPreview(Ref<Picture> preview) {
    preview->Tint.A = 1;
    co_await Seconds(2);
    for (float left = 1; left > 0 && preview; left -= Time::Delta()) {
        preview->Tint.A = left;
        co_await NextFrame();
    }
    if (preview) preview->Object().SetActive(false);
}

// After several failed lines, an animated hand shows how to draw one.
void MinipitchBowlingControl::UpdateLineDrawingHelp(int count) {
    FailedLineDrawings = count;
    // A limit of zero or less counts as 1, so the hand then appears after each failed line.
    if (FailedLineDrawings < std::max(wrongdrawLimit, 1) || !hand) return;
    // Counting starts again, so the hand needs the same number of failures to be triggered once
    // more.
    FailedLineDrawings = 0;
    canHelpToDrawLine = true;
    hand->Place.y = bowlingCrease->Place.y - handDrawLineOffset;
    Show(hand, true);
}
void MinipitchBowlingControl::MoveHintHand() {
    hand->Place.y += Time::Delta() * 100 * gestureSpeed;
    // Above the batting crease the hand jumps back below the bowling crease and repeats the
    // gesture.
    if (hand->Place.y > battingCrease->Place.y + handDrawLineOffset) hand->Place.y = bowlingCrease->Place.y - handDrawLineOffset;
}

void MinipitchBowlingControl::SetPace() {
    const auto hub = CGameModuleHandler::Instance();
    const auto limits = CBowlingModuleHandler::GetSpeedRange(CGameSettings::CurrentBowlerType);
    const float fastest = hub->BowlingModuleHandler()->MaxDeliverySpeed();
    const auto& time = Limits::DragTimeInMinimap;
    // A quick line gives a fast ball, because the fastest speed is paired with the shortest time.
    // If the times were 0.2 to 1 second and the speeds 80 to 140, a line of 0.6 seconds would give
    // 110.
    float speed = std::floor(NormaliseInRange(TimerForBowlingSpeed, time.Min, time.Max, fastest, limits.Min));
    const auto delivery = hub->BowlingData();
    if (CDebugSettings::IsOn(&CDebugSettings::m_SpeedCheatOn)) {
        DebugUtils::Log("Ball Speed = " + std::to_string(delivery->bowlingAttributes.Speed));
        // The cheat replaces the speed alone. The pace class, the meter's zones and the feedback
        // are left as they were.
        speed = Page && Page->m_slider ? std::floor(NormaliseInRange(Page->GetSliderValueForBowlingDebugging(), 0, 1, 60, 180))
                                       // the speed that a console command has set
                                       : static_cast<float>(delivery->bowlingAttributes.Speed);
    } else {
        // The pace class is relative to the bowler's own range. In a range from 80 to 140, a speed
        // of 120 is at 67 percent and counts as Lightning_Fast.
        const float part = NormaliseInRange(speed, limits.Min, fastest, 0, 100);
        using enum EBowlingSpeed;
        CGameSettings::m_BowlingSpeed = part >= 80   ? Thunder_Bolt
                                        : part >= 60 ? Lightning_Fast
                                        : part >= 40 ? Fast
                                        : part >= 20 ? Medium_Fast
                                                     : Slow;
        // The zones depend on the pace class, so it has to be set first.
        m_PrecisionMeterUI->LayOutZones(BowlerPrecision, CGameSettings::m_BowlingSpeed);
        if (FeedbackText)
            FeedbackText->Text =
                fmt::format("{}  {:.0f} KPH", DescribeBall(LandingPoint(), DisplayText(CGameSettings::m_BowlingSpeed)), speed);
        Feedback->Get<Picture>()->Tint = ThemeColour("night");
        Show(Feedback, IsBowlingFeedbackEnabled);
    }
    delivery->bowlingAttributes.Speed = static_cast<int16_t>(speed);
    // The factor in the last value turns kilometres an hour into metres a second: 144 becomes 40.
    if (const auto panel = UIManager::Instance() ? UIManager::Instance()->GetDebugPage() : Ref<CDebugHUD>())
        panel->SetRightSideLogMessage(
            fmt::format("Speed : {}\nRange : {} - {}\nm/s : {}", speed, limits.Min, limits.Max, speed * 0.277778f));
}

// Puts the length first and the judgement after it in small letters, as in "Good length, full
// pace".
std::string MinipitchBowlingControl::DescribeBall(Vec3 landing, const std::string& judgement) {
    const auto length = CGameModuleHandler::Instance()->BowlingModuleHandler()->GetPitchRegionForCurrentBowler(landing);
    return fmt::format("{}, {}", DisplayText(length), CUtilities::ToLower(judgement));
}

// --- The release: stopping the precision meter

void MinipitchBowlingControl::OnPrecisionMeterButtonClicked() {
    // A second tap, or one before the meter runs, is ignored.
    if (State != ControlState::MovePrecisionPointer) return;
    Show(m_PrecisionMeterButton, false);
    Show(HintText, false);
    // As in OnPointerStop, the pointer goes back to the moment of the touch. The region and its
    // colour are read after that, so they match what the user saw.
    if (Pointer::Latency != 0) m_PrecisionMeterUI->MovePointerToTime((Timer - Pointer::Latency) * PrecisionPointerSpeed);
    // read from the pointer's position, because in the tutorial `PrecisionRegion` is always perfect
    ReleaseTimingSign = m_PrecisionMeterUI->PointerSideOfPerfectZone();
    PrecisionRegion = m_PrecisionMeterUI->RegionAtPointer(PrecisionPercentage);
    Feedback->Get<Picture>()->Tint = m_PrecisionMeterUI->ZoneColour(PrecisionRegion, PrecisionPercentage);
    // The state changes before the listeners are called, so a tap that arrives during their work
    // does not release the ball twice.
    State = ControlState::Finish;
    IsBowlingFromLeftSide = IsBowledFromLeft();
    OnMinipitchBowlingInputComplete(LandingPoint(), Vec3(ScreenPosition(TouchPreviewAtPitchPoint), 0), Vec3(SwipeEndAt, 0), 0);
    // Describes where the ball really lands, with the bowler's random error, because drills count that point.
    const Vec3 landing = PrecisionRegion == BowlingPrecisionRegion::Cancel
                             ? LandingPoint()
                             : CGameModuleHandler::Instance()->BowlingData()->BouncePosition();
    if (FeedbackText)
        FeedbackText->Text = DescribeBall(landing, m_PrecisionMeterUI->DescribeRelease(PrecisionRegion, PrecisionPercentage));
    // Starts the two delays of the Finish state, after which the panels and the feedback
    // disappear.
    Timer = 0;
}
// Converts the pitch mark from pixels into metres: x from -1.2 to 1.2 across the pitch and z from
// 0 to 11.2 along it. A mark in the centre of the area gives x 0 and z 5.6. The result has a
// meaning only after a line has crossed the mark, because the crossing sets x.
Vec3 MinipitchBowlingControl::LandingPoint() const {
    const Rect area = Area();
    const Vec2 at = ScreenPosition(TouchPreviewAtPitchPoint);
    return {(at.x - area.X) / area.Width * 2.4f - 1.2f, 0, (at.y - area.Y) / area.Height * 11.2f};
}

DESCRIBE(MinipitchBowlingControl, MainPanel, FieldingPreset, m_MiniGround, PitchUI, Feedback, FeedbackText,
         IsBowlingFeedbackEnabled, PointerStopButtonObj, PitchPointer, PitchMarker, TopPitchingRegion, BottomPitchingRegion,
         MotionCurve, BowlingCrease, BowlingCrease_Glowing, TouchPreviewAtBowlingCrease, TouchPreviewAtPitchPoint, Passing,
         bowlingCrease, battingCrease, hand, gestureSpeed, handDrawLineOffset, wrongdrawLimit, LineRenderer, m_PrecisionMeterUI,
         m_PrecisionMeterButton, HintText, HintDelay, Page)
DESCRIBE_ACTIONS(MinipitchBowlingControl, OnPointerStop, OnPrecisionMeterButtonClicked)
