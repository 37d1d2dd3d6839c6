#include "match/WholeMatches.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "match/Overs.h"
#include "modes/LiveOpsChallengeManager.h"

bool IsWholeMatch() {
    const auto series = CGameFSM::S_FSM ? CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager : Ref<LiveOpsChallengeManager>();
    return CurrentMode().CountsForWeeklyGoals && !(series && series->IsSkillMatch());
}
bool IsLongMatch() { return IsWholeMatch() && !CurrentMode().IsOnlyChase && Overs::PerInnings() > 5; }
