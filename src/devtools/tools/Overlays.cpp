#include "devtools/tools/Overlays.h"
#include "batting/CBatsman.h"
#include "batting/CHitRegionInUse.h"
#include "bowling/Bowler_Constants.h"
#include "bowling/CBall.h"
#include "bowling/CBallBowlingProjectile.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingData.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/rendering/MeshBuilder.h"
#include "platform/storage/Storage.h"
#include "platform/tools/ToolWindows.h"
#include <fmt/format.h>

Ref<DebugConsole> DebugConsole::Instance;

void Gizmo::Assigne(float zPosition, float depth) {
    Object().SetPosition({0, 0.01f, zPosition});
    if (!Outline) Outline = Object().Add<Line>();
    const float side = 1.5f, near = zPosition - depth / 2, far = zPosition + depth / 2;
    Outline->Points = {{-side, 0.02f, near}, {side, 0.02f, near}, {side, 0.02f, far}, {-side, 0.02f, far}, {-side, 0.02f, near}};
    Outline->Width = 0.05f;
    Outline->From = Outline->To = m_ShowGizmo ? color : Colour{0, 0, 0, 0};
}
void GizmosHolder::SetPitchRegionMeshes(bool isShown) const {
    for (const auto& gizmo : gizmos)
        if (gizmo) gizmo->Object().SetActive(isShown);
}

namespace {
std::array<CDropSlopeRegionInUse*, CPerfectHitHUD::Zones> TimingZonesOf(CHitRegionInUse& zones) {
    return {&zones.m_RegionEarlyEdge, &zones.m_RegionEarly, &zones.m_RegionPerfect, &zones.m_RegionLate, &zones.m_RegionLateEdge};
}
constexpr std::array TimingZoneEndKeys{"m_TooEarlyValue", "m_EarlyValue", "m_PerfectValue", "m_LateValue", "m_TooLateValue"};
} // namespace

void CPerfectHitHUD::Start() {
    CBallBowlingProjectile::UpdateBallSlider.Add(this, [this](float depth) { UpdateBallSlider(depth); });
}
void CPerfectHitHUD::UpdateSlopRegions(CHitRegionInUse& zones) {
    cHitRegionInUse = &zones;
    ResetBallSliderHUD();
    DisplayGizmos();
}
float CPerfectHitHUD::TimingZoneEndDepth(int zone) const {
    return cHitRegionInUse ? TimingZonesOf(*cHitRegionInUse)[static_cast<size_t>(zone)]->m_ZMax : 0;
}
void CPerfectHitHUD::SetTimingZoneEndDepth(int zone, float depth) {
    const auto zones = TimingZonesOf(*cHitRegionInUse);
    const auto i = static_cast<size_t>(zone);
    zones[i]->m_ZMax = depth;
    if (i + 1 < zones.size()) zones[i + 1]->m_ZMin = depth;
    DisplayGizmos();
    CHitRegionInUse::Set(TimingZoneEndKeys[i], depth);
}
void CPerfectHitHUD::DisplayGizmos() const {
    if (!gizmosHolder || !cHitRegionInUse) return;
    const auto zones = TimingZonesOf(*cHitRegionInUse);
    for (size_t i = 0; i < std::min(zones.size(), gizmosHolder->gizmos.size()); ++i)
        gizmosHolder->gizmos[i]->Assigne(zones[i]->Middle(), zones[i]->m_ZMax - zones[i]->m_ZMin);
}
void CPerfectHitHUD::UpdateBallSlider(float depth) {
    if (!CGameSettings::m_StopBallOnRegion) m_BallSlider = depth;
}

void DebugConsole::Awake() {
    if (Instance) return Destroy(Ref<SceneObject>(&Object()));
    Instance = this;
    ResetDebugInfo();
}
void DebugConsole::Update() {
    ++frames;
    const double now = Time::RealNow();
    if (now - LastFpsUpdateTime < FPSUpdateInterval) return;
    fps = static_cast<float>(frames / (now - LastFpsUpdateTime));
    LastFpsUpdateTime = now;
    frames = 0;
}
void DebugConsole::SetAnimInfo() { LastAnimationPlayedText = "ANIM: " + NameOf(CGameSettings::CurrentBatsmanAnimation); }
void DebugConsole::ResetDebugInfo() {
    ExpectedGridText = "EG: ";
    ShotRegionText = "SR: ";
    ShotProbabilityText = "SP: ";
    LastAnimationPlayedText = "ANIM: ";
}

namespace {
// Shows each overlay as long as its switch in `CDebugSettings` is on.
class DeveloperOverlays : public Behaviour {
public:
    Ref<CPerfectHitHUD> TimingZones;
    Ref<DebugConsole> DebugTexts;
    Ref<TickMover> FixedStepCounter; // exists only during an online match
    Vec3 BallSpeed{0};
    float ForcedShotSpeed = 0;

protected:
    void Awake() override {
        Object().KeepAcrossScenes();
        DebugTexts = Object().Add<DebugConsole>();
        TimingZones = Object().Add<CPerfectHitHUD>();
        const auto holder = SceneObject::Create("Timing zones");
        holder->SetParent(&Object());
        TimingZones->gizmosHolder = holder->Add<GizmosHolder>();
        for (const Colour& colour : {Colour{1, 0, 0, 1}, {1, 0.8f, 0, 1}, {0, 1, 0.2f, 1}, {1, 0.8f, 0, 1}, {1, 0, 0, 1}}) {
            const auto gizmo = SceneObject::Create("Zone")->Add<Gizmo>();
            gizmo->color = colour;
            gizmo->Object().SetParent(holder);
            TimingZones->gizmosHolder->gizmos.push_back(gizmo);
        }
    }
    void Update() override {
        const auto hub = CGameModuleHandler::Instance();
        const bool isPlayed =
            hub && (hub->m_matchdata || CurrentMode().IsPractice) && hub->BallModuleHandler() && hub->BallModuleHandler()->Ball();
        const auto wants = [&](bool CDebugSettings::* setting) { return isPlayed && CDebugSettings::IsOn(setting); };
        auto& zones = TimingZones->gizmosHolder->Object();
        zones.SetActive(wants(&CDebugSettings::m_EnableShotTimingBar));
        if (zones.IsActive()) {
            TimingZones->cHitRegionInUse = &CHitRegionInUse::Instance();
            TimingZones->DisplayGizmos();
        }
        ShowDeliveryPathMarkers(wants(&CDebugSettings::isBowlingPointsDebuggingOn));
        ShowShotDirections(wants(&CDebugSettings::m_DisplayShotRegions));
        if (wants(&CDebugSettings::isFieldingAITrailOn) && !BallTrail) {
            BallTrail = hub->BallModuleHandler()->Ball()->Object().Add<Trail>();
            BallTrail->Seconds = 3;
            BallTrail->Width = 0.2f;
            BallTrail->Tint = {1, 0.4f, 0, 1};
        } else if (BallTrail && !wants(&CDebugSettings::isFieldingAITrailOn)) {
            Destroy(Ref<Behaviour>(BallTrail));
            BallTrail = {};
        }
        DebugTexts->SetAnimInfo();
        if (isPlayed) MeasureBallSpeed(hub->BallModuleHandler()->Ball()->Object().Position());
        if (const auto striker = isPlayed ? hub->GetStriker() : Ref<CBatsman>(); striker && ForcedShotSpeed > 0)
            striker->m_Power.NormalizedPower = ForcedShotSpeed;
        const bool isOnline = CGameFSM::S_FSM && CGameFSM::S_FSM->IsMultiplayerGame();
        if (isOnline && !FixedStepCounter)
            FixedStepCounter = Object().Add<TickMover>();
        else if (!isOnline && FixedStepCounter)
            Destroy(Ref<Behaviour>(std::exchange(FixedStepCounter, {})));
    }

private:
    void MeasureBallSpeed(Vec3 place) {
        if (Time::Delta() > 0) BallSpeed = (place - BallPositionInLastFrame) / Time::Delta();
        BallPositionInLastFrame = place;
    }
    Vec3 BallPositionInLastFrame{0};
    void ShowDeliveryPathMarkers(bool isShown) {
        if (!isShown && DeliveryPathMarkers.empty()) return;
        for (const char* name : {"_StartPoint", "_BouncePoint", "_EndPoint"}) {
            if (DeliveryPathMarkers.size() >= 3) break;
            MeshBuilder ball;
            ball.Sphere({0, 0, 0}, 0.1f, {1, 0.2f, 0.9f, 1});
            const auto renderer = SceneObject::Create(name)->Add<Renderer>();
            renderer->Shape = ball.Finish();
            renderer->Materials = {std::make_shared<Material>()};
            renderer->Object().SetParent(&Object());
            DeliveryPathMarkers.push_back(renderer);
        }
        for (const auto& point : DeliveryPathMarkers) point->Object().SetActive(isShown);
        if (!isShown) return;
        const auto delivery = CGameModuleHandler::Instance()->BowlingData();
        DeliveryPathMarkers[0]->Object().SetPosition(delivery->startPosition);
        DeliveryPathMarkers[1]->Object().SetPosition(delivery->bouncePosition);
        DeliveryPathMarkers[2]->Object().SetPosition(delivery->endPosition);
    }
    // Draws twelve directions from the striker, in one colour for the off side and another for the leg side.
    void ShowShotDirections(bool isShown) {
        const auto striker = isShown ? CGameModuleHandler::Instance()->GetStriker() : Ref<CBatsman>();
        while (striker && ShotDirectionLines.size() < 12) {
            const auto line = SceneObject::Create("Direction")->Add<Line>();
            line->Object().SetParent(&Object());
            line->Width = 0.12f;
            ShotDirectionLines.push_back(line);
        }
        for (size_t i = 0; i < ShotDirectionLines.size(); ++i) {
            ShotDirectionLines[i]->Object().SetActive(static_cast<bool>(striker));
            if (!striker) continue;
            const float angle = glm::radians(static_cast<float>(i) * 30);
            const Vec3 from = striker->Object().Position() * Vec3(1, 0, 1) + Vec3(0, 0.05f, 0);
            ShotDirectionLines[i]->Points = {from, from + Vec3(std::sin(angle), 0, std::cos(angle)) * 25.0f};
            const bool isOff = (std::sin(angle) > 0) ==
                               (striker->QBPlayer()->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Right);
            ShotDirectionLines[i]->From = ShotDirectionLines[i]->To =
                isOff ? Colour{0.3f, 0.7f, 1, 0.8f} : Colour{1, 0.6f, 0.2f, 0.8f};
        }
    }
    std::vector<Ref<Renderer>> DeliveryPathMarkers;
    std::vector<Ref<Line>> ShotDirectionLines;
    Ref<Trail> BallTrail;
};
Ref<DeveloperOverlays> Overlays;

[[maybe_unused]] const bool IsOverlayCreationRegistered = OnFramePhase(FramePhase::Input, 2, [](float) {
    if (!Overlays && Tools::AreWindowsVisible() && CGameModuleHandler::Instance())
        Overlays = SceneObject::Create("Developers' overlays")->Add<DeveloperOverlays>();
});
[[maybe_unused]] const bool IsWindowAdded = Tools::Add("Overlay", [] {
    if (!Overlays || !CDebugSettings::Instance) return Tools::Text("There is no match yet");
    auto& switches = *CDebugSettings::Instance;
    const auto& numbers = *Overlays->DebugTexts;
    Tools::Text(fmt::format("FPS: {:.1f}", numbers.fps));
    Tools::Text(numbers.LastAnimationPlayedText);
    Tools::Checkbox("zones of timing", switches.m_EnableShotTimingBar);
    Tools::Checkbox("points of the delivery", switches.isBowlingPointsDebuggingOn);
    Tools::Checkbox("directions of strokes", switches.m_DisplayShotRegions);
    Tools::Checkbox("way of the ball", switches.isFieldingAITrailOn);
    if (const auto hub = CGameModuleHandler::Instance(); hub && hub->BallModuleHandler() && hub->BallModuleHandler()->Ball()) {
        const Vec3 place = hub->BallModuleHandler()->Ball()->Object().Position(), speed = Overlays->BallSpeed;
        Tools::Text(fmt::format("The ball at {:.1f} {:.1f} {:.1f}, moves by {:.1f} {:.1f} {:.1f}: {:.1f} m/s, {:.0f} km/h",
                                place.x, place.y, place.z, speed.x, speed.y, speed.z, glm::length(speed),
                                glm::length(speed) * 3.6f));
    }
    Tools::Number("strokes leave the bat at, m/s (0: as he can)", Overlays->ForcedShotSpeed, 0, 50);
    if (const auto& net = Overlays->FixedStepCounter) {
        const float turn = glm::radians(net->RotationDegrees);
        Tools::Text(fmt::format("Messages are taken in: {}", net->Ticks));
        Tools::PlotLine({{0, 0}, {std::sin(turn), std::cos(turn)}}, {-1, -1}, {1, 1}, {1, 1, 1, 1}, 40);
    }
    Tools::Heading(fmt::format("Timing, the ball at {:.1f}", Overlays->TimingZones->m_BallSlider));
    auto& timing = *Overlays->TimingZones;
    if (!timing.cHitRegionInUse) timing.UpdateSlopRegions(CHitRegionInUse::Instance());
    constexpr std::array names{"too early until", "early until", "perfect until", "late until", "too late until"};
    for (int i = 0; i < CPerfectHitHUD::Zones; ++i)
        if (float depth = timing.TimingZoneEndDepth(i); Tools::Number(names[static_cast<size_t>(i)], depth, -10, 10))
            timing.SetTimingZoneEndDepth(i, depth);
    if (const auto career = FindFirstInScenes<CCareerModeManager>()) {
        int speed = career->CustomBowlingSpeed;
        if (Tools::Number("speed in the nets", speed, 60, 180)) career->UpdateBowlingSpeed(speed);
        Tools::Checkbox("he pitches it there", switches.m_CanSetPitchMarker);
        Vec3 point = Preferences::Get("MarkerPosition", Vec3(0));
        const bool isAcross = Tools::Number("across", point.x, Bowler_Constants::Config::MarkerPosition::MinX,
                                            Bowler_Constants::Config::MarkerPosition::MaxX);
        if (Tools::Number("along", point.z, Bowler_Constants::Config::MarkerPosition::MinZ,
                          Bowler_Constants::Config::MarkerPosition::MaxZ) ||
            isAcross)
            Preferences::Set("MarkerPosition", point);
    }
    if (const auto hub = CGameModuleHandler::Instance();
        hub && Tools::Button("Reset") && (hub->m_matchdata || CurrentMode().IsPractice))
        hub->ResetGamePlayBall();
});
} // namespace

DESCRIBE(Gizmo, m_ShowGizmo, color)
DESCRIBE(GizmosHolder, gizmos)
DESCRIBE(CPerfectHitHUD)
DESCRIBE(TickMover)
DESCRIBE(DebugConsole, FPSUpdateInterval)
