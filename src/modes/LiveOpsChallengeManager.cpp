#include "modes/LiveOpsChallengeManager.h"
#include "platform/core/Describe.h"

void LiveOpsChallengeManager::Initialize(const std::string&) { NOT_BUILT(); }
std::shared_ptr<const SkillMatchData> LiveOpsChallengeManager::FetchMatchData() {
    NOT_BUILT();
    return {};
}
int LiveOpsChallengeManager::GetSoftCurrencyReward(const std::string&) {
    NOT_BUILT();
    return 0;
}
std::string LiveOpsChallengeManager::GetCustomGoalText() {
    NOT_BUILT();
    return {};
}
bool LiveOpsChallengeManager::HasMoreThenOneTarget() const {
    NOT_BUILT();
    return false;
}
void LiveOpsChallengeManager::OnMatchCompletedCutSceneExecuted() { NOT_BUILT(); }
void LiveOpsChallengeManager::RemoveCurrentFieldingPresetType() { NOT_BUILT(); }

int LiveOpsChallengeManager::GetAIFieldingId() {
    NOT_BUILT();
    return 0;
}
bool LiveOpsChallengeManager::HasPresetTypes() const {
    NOT_BUILT();
    return false;
}
bool LiveOpsChallengeManager::IsPowerPlayOn() const {
    NOT_BUILT();
    return false;
}

DESCRIBE_ENUM(LiveOpsChallengeManager::MatchType, SkillMatch, CompleteMatch)
void LiveOpsChallengeManager::Cleanup() { NOT_BUILT(); }
