#include "older/CHashIds.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"

void CHashIds::Awake() {
    for (const auto& field : TypeOf<CHashIds>().Fields)
        *static_cast<int*>(field.GetFieldAddress(this)) = AnimationName(field.Name).Hash;
}

DESCRIBE(CHashIds, BT_bH3_CoverDriveBlending, BT_bH3_StraightShotBlending, BT_bH3_OnDriveBlending, BT_bH3_FrontfootFlickBlending,
         BT_bH3_OnKneeSquareCutBlending, BT_bH3_ThirdManBlending, BT_bH3_LegGlanceBlending, BT_bH3_SweepShotBlending,
         BT_bH2_CoverDriveBlending, BT_bH2_StraightShotBlending, BT_bH2_FrontfootSquareCutBlending, BT_bH2_LateCutBlending,
         BT_bH2_BackfootLegGlanceBlending, BT_bH2_FrontfootPullBlending, BT_bH2_FrontfootOnDriveBlending,
         BT_bH1_FrontfootStraightDriveBlending, BT_bH1_BackfootStraightCoverDriveBlending,
         BT_bH1_FrontfootStraightSquareCutBlending, BT_bH1_LateCutBlending, BT_bH1_FrontfootPullBlending,
         BT_bH1_BackfootPullBlending)
