#include "modes/DrillMap.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "flow/CGameFSM.h"
#include "flow/ModePlan.h"
#include "match/CGameModuleHandler.h"
#include "modes/BasicBowlingTrainingManager.h"
#include "modes/BattingDrills.h"
#include "officials/CCameraSetting.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/maths/Maths.h"

// Called before each ball, because the camera may be at the other end of the pitch by then.
void CDrillMap::OnEnable() {
    for (const auto& mark : std::exchange(Marks, {}))
        if (mark) Destroy(mark);
    if (!Playing().IsPractice) return; // there are no drills outside the nets
    if (const auto drill = FindFirst<RegionTrainingManager>())
        for (const float turn : drill->Turns) Put(m_Way, RegionTrainingManager::Striker, turn);
    if (const auto drill = FindFirst<ObjectHitTrainingManager>())
        for (const auto& board : drill->m_HitObjectsList)
            if (board) { // drawn far from the striker, so that the board is not hidden by the pitch on the map
                const Vec3 way = Normalised(board->Object().Position() - RegionTrainingManager::Striker);
                Put(m_Board, RegionTrainingManager::Striker + way * CGameSettings::m_BoundaryCheck * 0.7f, 0);
            }
}
void CDrillMap::Put(const Ref<SceneObject>& original, Vec3 place, float turn) {
    const auto& mark = Marks.emplace_back(Instantiate(*original, &Object()));
    const auto& spot = mark->Get<Rectangle>();
    const float scale = m_Radius / CGameSettings::m_BoundaryCheck * (CCameraSetting::m_SwitchInGameCamera ? 1.0f : -1.0f);
    spot->Place = Vec2(place.x, place.z) * scale;
    // The picture is a sector that starts at the top and is filled clockwise: half its angle centres it on the direction.
    const float half = mark->Get<Picture>()->Fill * 180;
    mark->SetLocalRotation(FromEuler({0, 0, half - turn - (scale < 0 ? 180 : 0)}));
    mark->SetActive(true);
}

void CLengthMap::OnEnable() {
    Drill = Playing().IsPractice ? FindFirst<BasicBowlingTrainingManager>() : Ref<BasicBowlingTrainingManager>();
}
// The good length depends on the bowler's action, so it cannot be a constant.
std::vector<std::pair<float, float>> CLengthMap::GoodLength() {
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    const auto part = bowling->PartOfPitch(
        [&](Vec3 landing) { return bowling->GetPitchRegionNow(landing) == CGameSettings_eBallPitchingRegion::Good; });
    return part ? std::vector{*part} : std::vector<std::pair<float, float>>();
}
void CLengthMap::Update() {
    const bool isAsked = Drill && !Drill->Lengths.empty();
    const auto wanted = isAsked ? Drill->Lengths : GoodLength();
    if (wanted == Shown) return;
    Shown = wanted;
    for (const auto& mark : std::exchange(Marks, {}))
        if (mark) Destroy(mark);
    const float metre = Object().Get<Rectangle>()->Extent().y / 11.2f; // the small pitch shows 11.2 m of the real one
    for (const auto& [from, to] : Shown) {
        const auto& mark = Marks.emplace_back(Instantiate(isAsked ? *m_Length : *m_Good, &Object()));
        const auto& spot = mark->Get<Rectangle>();
        spot->Place.y = from * metre;
        spot->Size.y = (to - from) * metre;
        mark->SetActive(true);
    }
}

DESCRIBE(CDrillMap, m_Way, m_Board, m_Radius)
DESCRIBE(CLengthMap, m_Length, m_Good)
