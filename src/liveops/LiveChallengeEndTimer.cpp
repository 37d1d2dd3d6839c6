#include "liveops/LiveChallengeEndTimer.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "platform/core/Describe.h"

void LiveChallengeEndTimer::RefreshTime(std::function<void()>, std::function<void()> onFailure) {
    if (!IsOutOfTime()) return;
    CGameFSM::S_FSM->RefreshTodayDate(
        [self = Ref<LiveChallengeEndTimer>(this)] {
            if (!self) return;
            self->m_TodayServerTime = CGameFSM::S_FSM->m_TodayDate;
            self->m_ChallengeEndTime = {CGameSettings::LiveChallenge_EndTime};
            self->SetRemainingSeconds(std::max<int64_t>(0, self->m_ChallengeEndTime.Seconds - self->m_TodayServerTime.Seconds));
        },
        std::move(onFailure));
}

DESCRIBE(LiveChallengeEndTimer)
