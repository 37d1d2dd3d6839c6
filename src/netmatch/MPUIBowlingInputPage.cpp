#include "netmatch/MPUIBowlingInputPage.h"

#include <fmt/format.h>

#include "bowling/CBowlingMeter.h"
#include "bowling/PaceWords.h"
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
         PitchPointer, PitchMarker, battingCrease, bowlingCrease, Finger, LineRenderer, Meter, FeedbackText, MotionCurve,
         m_ZPositionRange, m_XPositionRange, m_BowlingSpeedRange)
DESCRIBE_ACTIONS(MPUIBowlingInputPage, OnPointerStopped, OnPrecisionMeterButtonClicked)

namespace {
Vec2 Pixel(const Ref<Rectangle>& place) { return Vec2(place->Object().Position()); }
Ref<Entities::PlayerEntity> Bowler() {
    for (const auto& player : FindAll<Entities::PlayerEntity>(Search::Active))
        if (player->PlayerData.PlayerType == Data::PlayerType::Bowler) return player;
    return {};
}
Ref<MPFullHUDPanel> Score() {
    return VQ_UIManager::Instance()->GetPage<MPFullHUDPanel>(VQ_UIPage_EUIPageId::MP_INGAME_SCORE_HUD_PAGE);
}
} // namespace

void MPUIBowlingInputPage::Awake() {
    const Ref<Behaviour> self(this);
    Finger->Pressed.Add(self, [this](const Touch& touch) { BeginLine(touch.Pixel); });
    Finger->Dragged.Add(self, [this](const Touch& touch) { ContinueLine(touch.Pixel); });
    Finger->Released.Add(self, [this](const Touch& touch) { EndLine(touch.Pixel); });
    InputStarted.Add(self, [] {
        if (const auto score = Score()) score->SlideUp();
    });
    InputDone.Add(self, [] {
        if (const auto score = Score()) score->SlideDown();
    });
}

void MPUIBowlingInputPage::Init() {
    Now = ControlState::MovePointer;
    ClearLine();
    for (const auto& shown : {MainPanel, PitchUI, PointerStopButton}) shown->SetActive(true);
    for (const auto& hidden :
         {pricisionMeterButton, Feedback, BowlingCrease_Glowing, Ref(&Meter->Object()), Ref(&PitchMarker->Object())})
        hidden->SetActive(false);
    PitchPointer->Object().SetActive(true);
    InputStarted();
}

void MPUIBowlingInputPage::Update() {
    Timer += Time::Delta();
    switch (Now) {
    case ControlState::MovePointer: PitchPointer->Place.y = MotionCurve.At(Timer) * Area->Extent().y; break;
    case ControlState::LineDrawing: SwipeSeconds += Time::Delta(); break;
    case ControlState::SwitchPage:
        if (Timer < 1) break;
        PitchUI->SetActive(false);
        ClearLine();
        Meter->Object().SetActive(true);
        pricisionMeterButton->SetActive(true);
        Timer = 0;
        Now = ControlState::MovePrecisionPointer;
        [[fallthrough]];
    case ControlState::MovePrecisionPointer: Meter->SetPointer(Timer); break;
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
    if (Now != ControlState::MovePointer) return;
    Now = ControlState::LineDrawing;
    PitchMarker->Place = PitchPointer->Place;
    PitchMarker->Object().SetActive(true);
    PitchPointer->Object().SetActive(false);
    PointerStopButton->SetActive(false);
    BowlingCrease_Glowing->SetActive(true);
    Input.NormalizedBounceOnPitch_xz.y = Lerp(m_ZPositionRange.x, m_ZPositionRange.y, PitchMarker->Place.y / Area->Extent().y);
}

// --- The line

void MPUIBowlingInputPage::BeginLine(Vec2 pixel) {
    if (Now != ControlState::LineDrawing) return;
    Points = {pixel, pixel};
    AtCrease.reset();
    AtMarker.reset();
    SwipeSeconds = 0;
    ShowLine();
}
void MPUIBowlingInputPage::ContinueLine(Vec2 pixel) {
    if (Now != ControlState::LineDrawing || Points.empty()) return;
    const Rect area = Area->OnScreen();
    if (pixel.x < area.X || pixel.x > area.X + area.Width) return ClearLine();
    const Vec2 before = Points.back();
    const auto cross = [&](float height, std::optional<Vec2>& at) { // a quick finger may cross both heights within one frame
        if (before.y > height || pixel.y < height) return;
        const float part = pixel.y > before.y ? (height - before.y) / (pixel.y - before.y) : 1;
        at = Vec2(Lerp(before.x, pixel.x, part), height);
    };
    cross(Pixel(bowlingCrease).y, AtCrease);
    cross(Pixel(PitchMarker).y, AtMarker);
    Points.push_back(pixel);
    ShowLine();
}
void MPUIBowlingInputPage::EndLine(Vec2 pixel) {
    ContinueLine(pixel);
    if (Now != ControlState::LineDrawing || Points.empty()) return;
    const bool isProper = Points.front().y <= Pixel(bowlingCrease).y && pixel.y >= Pixel(battingCrease).y && AtCrease && AtMarker;
    if (!isProper) return ClearLine();
    Points = {*AtCrease, *AtMarker, pixel};
    ShowLine();
    const Rect area = Area->OnScreen();
    Input.NormalizedBounceOnPitch_xz.x = Lerp(m_XPositionRange.x, m_XPositionRange.y, (AtMarker->x - area.X) / area.Width);
    Input.DragOffset = (pixel - *AtMarker).x / std::max(1.0f, glm::distance(pixel, *AtMarker));
    SetPace();
    BowlingCrease_Glowing->SetActive(false);
    Timer = 0;
    Now = ControlState::SwitchPage;
}
void MPUIBowlingInputPage::ClearLine() {
    Points.clear();
    ShowLine();
}
void MPUIBowlingInputPage::ShowLine() {
    LineRenderer->Points.clear();
    const auto place = LineRenderer->Object().Get<Rectangle>();
    for (const Vec2 point : Points) LineRenderer->Points.push_back(place->FromScreen(point));
}

// --- Pace and release

void MPUIBowlingInputPage::SetPace() {
    const auto bowler = Bowler();
    const Data::PlayerAttributes skills = bowler ? bowler->PlayerAttributes : Data::PlayerAttributes();
    const float part = CUtilities::NormaliseInRange(SwipeSeconds, FastestSwipe, SlowestSwipe, 1, 0);
    Input.DragSpeed = Lerp(m_BowlingSpeedRange.x, m_BowlingSpeedRange.y, part);
    using enum EBowlingSpeed;
    const auto pace = part >= 0.8f   ? Thunder_Bolt
                      : part >= 0.6f ? Lightning_Fast
                      : part >= 0.4f ? Fast
                      : part >= 0.2f ? Medium_Fast
                                     : Slow;
    FeedbackText->Text =
        fmt::format("{}  {:.0f} KPH", InWords(pace), ProjectInstaller::Get().Bowling->CalcLaunchSpeed(skills, Input) * 3.6f);
    Feedback->SetActive(true);
    Meter->Lay(skills.BowlingPrecision, pace);
}

void MPUIBowlingInputPage::OnPrecisionMeterButtonClicked() {
    if (Now != ControlState::MovePrecisionPointer) return;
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
    Now = ControlState::Finish;
}
} // namespace tAvmo::CricketGame
