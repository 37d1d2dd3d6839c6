#include "bowling/CBowlingAI.h"

void CBowlingAI::Init() { NOT_BUILT(); }
void CBowlingAI::SetAIFieldingSetting(const CMatchDataVO&, const CMatchDataVO&, float, int) { NOT_BUILT(); }
Task<int> CBowlingAI::GetAIBowlerSelection(std::shared_ptr<CMatchDataVO>) {
    NOT_BUILT();
    co_return 0;
}
