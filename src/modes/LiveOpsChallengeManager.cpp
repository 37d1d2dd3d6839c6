#include "modes/LiveOpsChallengeManager.h"
#include "platform/core/Log.h"

void LiveOpsChallengeManager::Initialize(const std::string&) { NOT_BUILT(); }
std::shared_ptr<const SkillMatchData> LiveOpsChallengeManager::FetchMatchData() {
    NOT_BUILT();
    return {};
}
int LiveOpsChallengeManager::GetSoftCurrencyReward(const std::string&) {
    NOT_BUILT();
    return 0;
}
