#include "modes/DrillMap.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "modes/BasicBowlingTrainingManager.h"
#include "modes/BattingDrills.h"
#include "officials/CCameraSetting.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/maths/Maths.h"

// Draws the markers again before each ball, because the camera may have moved to the other end of the pitch.
void CDrillMap::OnEnable() {
    for (const auto& mark : std::exchange(Markers, {}))
        if (mark) Destroy(mark);
    if (!CurrentMode().IsPractice) return; // there are no drills outside the nets
    if (const auto drill = FindFirstInScenes<RegionTrainingManager>())
        for (const float turn : drill->RegionMiddleAngles) AddMarker(m_Way, RegionTrainingManager::StrikerPosition, turn);
    if (const auto drill = FindFirstInScenes<ObjectHitTrainingManager>())
        for (const auto& board : drill->m_HitObjectsList)
            if (board) { // drawn far from the striker, so that the board is not hidden by the pitch on the map
                const Vec3 way = Normalised(board->Object().Position() - RegionTrainingManager::StrikerPosition);
                AddMarker(m_Board, RegionTrainingManager::StrikerPosition + way * CGameSettings::m_BoundaryCheck * 0.7f, 0);
            }
}
void CDrillMap::AddMarker(const Ref<SceneObject>& original, Vec3 place, float turn) {
    const auto& mark = Markers.emplace_back(Instantiate(*original, &Object()));
    const auto& spot = mark->Get<Rectangle>();
    const float scale = m_Radius / CGameSettings::m_BoundaryCheck * (CCameraSetting::m_SwitchInGameCamera ? 1.0f : -1.0f);
    spot->Place = Vec2(place.x, place.z) * scale;
    // The picture is a sector that is filled clockwise from the top. It is turned back by half its angle, so that its middle
    // points in the right direction.
    const float half = mark->Get<Picture>()->Fill * 180;
    mark->SetLocalRotation(FromEuler({0, 0, half - turn - (scale < 0 ? 180 : 0)}));
    mark->SetActive(true);
}

void CLengthMap::OnEnable() {
    Drill = CurrentMode().IsPractice ? FindFirstInScenes<BasicBowlingTrainingManager>() : Ref<BasicBowlingTrainingManager>();
}
// The good length depends on the bowler's action, so it cannot be a constant.
std::vector<std::pair<float, float>> CLengthMap::FindGoodLength() {
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    const auto part = bowling->FindPitchRange([&](Vec3 landing) {
        return bowling->GetPitchRegionForCurrentBowler(landing) == CGameSettings_eBallPitchingRegion::Good;
    });
    return part ? std::vector{*part} : std::vector<std::pair<float, float>>();
}
void CLengthMap::Update() {
    const bool isAsked = Drill && !Drill->LengthRangesLeftToBowl.empty();
    const auto wanted = isAsked ? Drill->LengthRangesLeftToBowl : FindGoodLength();
    if (wanted == ShownPitchLengths) return;
    ShownPitchLengths = wanted;
    for (const auto& mark : std::exchange(PitchLengthMarkers, {}))
        if (mark) Destroy(mark);
    const float metre = Object().Get<Rectangle>()->Extent().y / 11.2f; // the small pitch shows 11.2 m of the real one
    for (const auto& [from, to] : ShownPitchLengths) {
        const auto& mark = PitchLengthMarkers.emplace_back(Instantiate(isAsked ? *m_Length : *m_Good, &Object()));
        const auto& spot = mark->Get<Rectangle>();
        spot->Place.y = from * metre;
        spot->Size.y = (to - from) * metre;
        mark->SetActive(true);
    }
}

DESCRIBE(CDrillMap, m_Way, m_Board, m_Radius)
DESCRIBE(CLengthMap, m_Length, m_Good)
