#include "netmatch/MPUIBowlingInputPage.h"

#include <fmt/format.h>

#include "bowling/CBowlingMeter.h"
#include "bowling/DeliveryTexts.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "netmatch/MPFullHUDPanel.h"
#include "netmatch/PlayerEntity.h"
#include "netmatch/ProjectInstaller.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

namespace tAvmo::CricketGame {
DESCRIBE(MPUIBowlingInputPage, MainPanel, PitchUI, PointerStopButton, pricisionMeterButton, Feedback, BowlingCrease_Glowing, Area,
         PitchPointer, PitchMarker, battingCrease, bowlingCrease, TouchPreviewAtBowlingCrease, TouchPreviewAtPitchPoint, Finger,
         LineRenderer, Meter, FeedbackText, MotionCurve, m_ZPositionRange, m_XPositionRange, m_BowlingSpeedRange)
DESCRIBE_ACTIONS(MPUIBowlingInputPage, OnPointerStopped, OnPrecisionMeterButtonClicked)

namespace {
Vec2 ScreenPosition(const Ref<Rectangle>& place) { return Vec2(place->Object().Position()); }
Ref<Entities::PlayerEntity> Bowler() {
    for (const auto& player : FindAllInScenes<Entities::PlayerEntity>(Search::Active))
        if (player->PlayerData.PlayerType == Data::PlayerType::Bowler) return player;
    return {};
}
Ref<MPFullHUDPanel> ScoreDisplay() {
    return VQ_UIManager::Instance()->GetPage<MPFullHUDPanel>(VQ_UIPage_EUIPageId::MP_INGAME_SCORE_HUD_PAGE);
}
} // namespace

void MPUIBowlingInputPage::Awake() {
    // The meter needs this setting. The main game loads it at its start, but this match can be opened without it.
    CGameSettings::m_userPlayedTutorial = CGameSettings::GetUserPlayerTutorial();
    const Ref<Behaviour> self(this);
    Finger->Pressed.Add(self, [this](const Touch& touch) { BeginSwipe(touch.Pixel); });
    Finger->Dragged.Add(self, [this](const Touch& touch) { ContinueSwipe(touch.Pixel); });
    Finger->Released.Add(self, [this](const Touch& touch) { EndSwipe(touch.Pixel); });
    InputStarted.Add(self, [] {
        if (const auto score = ScoreDisplay()) score->SlideInOnBothDevices();
    });
    InputDone.Add(self, [] {
        if (const auto score = ScoreDisplay()) score->SlideOutOnBothDevices();
    });
}

void MPUIBowlingInputPage::Init() {
    CurrentState = ControlState::MovePointer;
    ClearSwipeLine();
    for (const auto& shown : {MainPanel, PitchUI, PointerStopButton}) shown->SetActive(true);
    for (const auto& hidden :
         {pricisionMeterButton, Feedback, BowlingCrease_Glowing, Ref(&Meter->Object()), Ref(&PitchMarker->Object())})
        hidden->SetActive(false);
    PitchPointer->Object().SetActive(true);
    InputStarted();
}

void MPUIBowlingInputPage::Update() {
    Timer += Time::Delta();
    switch (CurrentState) {
    case ControlState::MovePointer: PitchPointer->Place.y = MotionCurve.At(Timer) * Area->Extent().y; break;
    case ControlState::LineDrawing: SwipeSeconds += Time::Delta(); break;
    case ControlState::SwitchPage:
        if (Timer < 1) break;
        PitchUI->SetActive(false);
        ClearSwipeLine();
        Meter->Object().SetActive(true);
        pricisionMeterButton->SetActive(true);
        Timer = 0;
        CurrentState = ControlState::MovePrecisionPointer;
        [[fallthrough]];
    case ControlState::MovePrecisionPointer: Meter->MovePointerToTime(Timer); break;
    case ControlState::Finish:
        if (Timer < 0.5f || !MainPanel->IsActive()) break;
        MainPanel->SetActive(false);
        InputDone();
        if (OnDoBowling) OnDoBowling(Input);
        break;
    default: break;
    }
}

void MPUIBowlingInputPage::OnPointerStopped() {
    if (CurrentState != ControlState::MovePointer) return;
    CurrentState = ControlState::LineDrawing;
    PitchMarker->Place = PitchPointer->Place;
    PitchMarker->Object().SetActive(true);
    PitchPointer->Object().SetActive(false);
    PointerStopButton->SetActive(false);
    BowlingCrease_Glowing->SetActive(true);
    Input.NormalizedBounceOnPitch_xz.y = Lerp(m_ZPositionRange.x, m_ZPositionRange.y, PitchMarker->Place.y / Area->Extent().y);
}

// --- The line

void MPUIBowlingInputPage::BeginSwipe(Vec2 pixel) {
    if (CurrentState != ControlState::LineDrawing) return;
    Points = {pixel, pixel};
    DrawnLineAtCrease.reset();
    DrawnLineAtMarker.reset();
    SwipeSeconds = 0;
    ShowSwipeLine();
}
void MPUIBowlingInputPage::ContinueSwipe(Vec2 pixel) {
    if (CurrentState != ControlState::LineDrawing || Points.empty()) return;
    const Rect area = Area->ScreenArea();
    if (pixel.x < area.X || pixel.x > area.X + area.Width) return ClearSwipeLine();
    const Vec2 before = Points.back();
    // Finds where the finger crosses the crease or the marker. A quick finger may cross both within one frame.
    const auto cross = [&](float height, std::optional<Vec2>& at) {
        if (before.y > height || pixel.y < height) return;
        const float part = pixel.y > before.y ? (height - before.y) / (pixel.y - before.y) : 1;
        at = Vec2(Lerp(before.x, pixel.x, part), height);
    };
    cross(ScreenPosition(bowlingCrease).y, DrawnLineAtCrease);
    cross(ScreenPosition(PitchMarker).y, DrawnLineAtMarker);
    Points.push_back(pixel);
    ShowSwipeLine();
}
void MPUIBowlingInputPage::EndSwipe(Vec2 pixel) {
    ContinueSwipe(pixel);
    if (CurrentState != ControlState::LineDrawing || Points.empty()) return;
    const bool isProper = Points.front().y <= ScreenPosition(bowlingCrease).y && pixel.y >= ScreenPosition(battingCrease).y &&
                          DrawnLineAtCrease && DrawnLineAtMarker;
    if (!isProper) return ClearSwipeLine();
    Points = {*DrawnLineAtCrease, *DrawnLineAtMarker, pixel};
    ShowSwipeLine();
    const Rect area = Area->ScreenArea();
    Input.NormalizedBounceOnPitch_xz.x =
        Lerp(m_XPositionRange.x, m_XPositionRange.y, (DrawnLineAtMarker->x - area.X) / area.Width);
    Input.DragOffset = (pixel - *DrawnLineAtMarker).x / std::max(1.0f, glm::distance(pixel, *DrawnLineAtMarker));
    SetPaceFromSwipe();
    BowlingCrease_Glowing->SetActive(false);
    Timer = 0;
    CurrentState = ControlState::SwitchPage;
}
void MPUIBowlingInputPage::ClearSwipeLine() {
    Points.clear();
    DrawnLineAtCrease.reset();
    DrawnLineAtMarker.reset();
    ShowSwipeLine();
}
void MPUIBowlingInputPage::ShowSwipeLine() {
    LineRenderer->Points.clear();
    const auto place = LineRenderer->Object().Get<Rectangle>();
    for (const Vec2 point : Points) LineRenderer->Points.push_back(place->ScreenToLocal(point));
    const auto showDot = [this](const Ref<Rectangle>& dot, std::optional<Vec2> at) {
        dot->Object().SetActive(at.has_value());
        if (at) dot->Place = Area->ScreenToLocal(*at);
    };
    showDot(TouchPreviewAtBowlingCrease, DrawnLineAtCrease);
    showDot(TouchPreviewAtPitchPoint, DrawnLineAtMarker);
}

// --- Pace and release

void MPUIBowlingInputPage::SetPaceFromSwipe() {
    const auto bowler = Bowler();
    const Data::PlayerAttributes skills = bowler ? bowler->PlayerAttributes : Data::PlayerAttributes();
    const float part = CUtilities::NormaliseInRange(SwipeSeconds, FastestSwipeSeconds, SlowestSwipeSeconds, 1, 0);
    Input.DragSpeed = Lerp(m_BowlingSpeedRange.x, m_BowlingSpeedRange.y, part);
    using enum EBowlingSpeed;
    const auto pace = part >= 0.8f   ? Thunder_Bolt
                      : part >= 0.6f ? Lightning_Fast
                      : part >= 0.4f ? Fast
                      : part >= 0.2f ? Medium_Fast
                                     : Slow;
    FeedbackText->Text =
        fmt::format("{}  {:.0f} KPH", DisplayText(pace), ProjectInstaller::Get().Bowling->CalcLaunchSpeed(skills, Input) * 3.6f);
    Feedback->SetActive(true);
    Meter->LayOutZones(skills.BowlingPrecision, pace);
}

void MPUIBowlingInputPage::OnPrecisionMeterButtonClicked() {
    if (CurrentState != ControlState::MovePrecisionPointer) return;
    float percentage = 100;
    const auto region = Meter->RegionAtPointer(percentage);
    if (region == ::BowlingPrecisionRegion::Cancel) return Init();
    Input.PrecisionPercent = static_cast<uint16_t>(percentage);
    const bool hasOverstepped = region == ::BowlingPrecisionRegion::NoBall;
    Input.PrecisionRegion =
        hasOverstepped ? GameLogic::BowlingPrecisionRegion::NoBall : GameLogic::BowlingPrecisionRegion::Perfect;
    Input.NormalizedReleasePositionOnCrease = 0.25f;
    pricisionMeterButton->SetActive(false);
    Timer = 0;
    CurrentState = ControlState::Finish;
}
} // namespace tAvmo::CricketGame
