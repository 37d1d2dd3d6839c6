#pragma once
#include "foundation/CObjectBehaviour.h"
#include "presentation/CHashId.h"

// An obsolete table of animation names, which `CHashId` has replaced. It contains the strokes that batsmen had at that time.
class CHashIds : public CObjectBehaviour {
public:
    CHashId Shared;
    int BT_bH3_CoverDriveBlending = 0, BT_bH3_StraightShotBlending = 0, BT_bH3_OnDriveBlending = 0,
        BT_bH3_FrontfootFlickBlending = 0, BT_bH3_OnKneeSquareCutBlending = 0, BT_bH3_ThirdManBlending = 0,
        BT_bH3_LegGlanceBlending = 0, BT_bH3_SweepShotBlending = 0, BT_bH2_CoverDriveBlending = 0,
        BT_bH2_StraightShotBlending = 0, BT_bH2_FrontfootSquareCutBlending = 0, BT_bH2_LateCutBlending = 0,
        BT_bH2_BackfootLegGlanceBlending = 0, BT_bH2_FrontfootPullBlending = 0, BT_bH2_FrontfootOnDriveBlending = 0,
        BT_bH1_FrontfootStraightDriveBlending = 0, BT_bH1_BackfootStraightCoverDriveBlending = 0,
        BT_bH1_FrontfootStraightSquareCutBlending = 0, BT_bH1_LateCutBlending = 0, BT_bH1_FrontfootPullBlending = 0,
        BT_bH1_BackfootPullBlending = 0;

protected:
    void Awake() override;
};
