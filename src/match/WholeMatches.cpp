#include "match/WholeMatches.h"
#include "flow/CGameFSM.h"
#include "flow/ModePlan.h"
#include "match/Overs.h"
#include "modes/LiveOpsChallengeManager.h"

bool IsWholeMatch() {
    const auto series = CGameFSM::S_FSM ? CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager : Ref<LiveOpsChallengeManager>();
    return Playing().CountsForGoals && !(series && series->IsSkillMatch());
}
bool IsLongMatch() { return IsWholeMatch() && !Playing().HasOwnTargets && Overs::OfInnings() > 5; }
