#include "batting/CBattingAI.h"

CGameSettings_BattingShotTimingRegion CBattingAI::GetBattingShotTimingRegion() {
    NOT_BUILT();
    return {};
}
void CBattingAI::SetDefensiveShotElevation() { NOT_BUILT(); }
void CBattingAI::SetEdgeCaseShotAffection(Vec3) { NOT_BUILT(); }
