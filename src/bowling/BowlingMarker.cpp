#include "bowling/BowlingMarker.h"
#include "bowling/CBowlingPitch.h"
#include "foundation/CDebugSettings.h"
#include "modes/CCareerModeManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/physics/Physics.h"
#include "platform/storage/Storage.h"
#include <fmt/format.h>

void BowlingMarker::Awake() {
    const auto colliders = Object().InChildren<BoxCollider>();
    if (!colliders.empty()) Collider = colliders.front();
}
void BowlingMarker::OnEnable() { BowlingRegionUpdate(Preferences::Get("PitchRegion", std::string())); }
void BowlingMarker::BowlingRegionUpdate(const std::string& region) { Preferences::Set("PitchRegion", region); }
void BowlingMarker::Start() {
    if (!Marker) Marker = &Object();
    BaseScale = Marker->LocalScale();
    if (const auto career = CCareerModeManager::Instance) career->a_BowlingRegionUpdate = &BowlingRegionUpdate;
    if (m_PitchLength) m_PitchLength->Text.clear();
}
void BowlingMarker::OnDestroy() {
    if (const auto career = CCareerModeManager::Instance) career->a_BowlingRegionUpdate = {};
}
void BowlingMarker::Update() {
    if (!IsEnabled) return;
    Timer += Time::Delta();
    Marker->SetLocalScale(BaseScale * ((std::cos(4 * Timer) + 1) * 0.125f + 0.75f));
    if (!m_PositionDebug || !CDebugSettings::IsOn(&CDebugSettings::m_EnableMarkerMovement)) return;
    const Vec3 place = Marker->Position();
    m_PositionDebug->Text =
        fmt::format("(<color=red>{:.2f}</color>,<color=green>{}</color>,<color=blue>{:.2f}</color>)", place.x, place.y, place.z);
}

void CBowlingMarkerHandler::Start() {
    if (Marker && CDebugSettings::IsOn(&CDebugSettings::m_EnableMarkerMovement)) Marker->SetPosition(MarkerDefaultPosition);
}
void CBowlingMarkerHandler::Update() {
    if (!Marker || !CDebugSettings::IsOn(&CDebugSettings::m_EnableMarkerMovement)) return;
    const auto hit = Pointer::IsHeld() ? CBowlingPitch::RaycastPixel(Pointer::Pixel(), {"Pitch", "Ground"}) : std::nullopt;
    if (hit && hit->Hit->Object().Tag == "Pitch") TargetMarkerPosition = CBowlingPitch::ClampToStrikersHalf(hit->Point);
    TargetMarkerPosition.y = Marker->Position().y;
    Marker->SetPosition(MoveTowards(Marker->Position(), TargetMarkerPosition, MarkerMoveSpeed * Time::Delta()));
}

DESCRIBE(BowlingMarker, Marker, m_PitchLength, m_PositionDebug)
DESCRIBE(CBowlingMarkerHandler, Marker, MarkerMoveSpeed)
