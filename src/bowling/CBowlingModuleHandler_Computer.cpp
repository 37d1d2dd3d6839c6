// What the computer bowls.
#include "bowling/CBowlingModuleHandler.h"

void CBowlingModuleHandler::SetupAIBowlingData() { NOT_BUILT(); }
bool CBowlingModuleHandler::GetPitchingGrid(CQBModelPlayer_EPlayerTier, EBowlerType, EPlayerHandness, int,
                                            std::optional<CBowlerGridData>&) const {
    NOT_BUILT();
    return false;
}
CBowlingModuleHandler::EBowlerType CBowlingModuleHandler::GetBowlerTypeBasedOnBattingHand(EBowlerType type, EPlayerHandness) {
    NOT_BUILT();
    return type;
}
void CBowlingModuleHandler::SetLineofBall(const std::vector<CBowlerGridData>&, std::optional<CBowlerGridData>&, EPlayerHandness) {
    NOT_BUILT();
}
Rect CBowlingModuleHandler::GetRegionRect(int, int) const {
    NOT_BUILT();
    return {};
}
