#pragma once
#include "modes/NextDayTimer.h"

class LiveChallengeEndTimer : public NextDayTimer { // counts down to the end of the live challenge; RefreshTime loads that time
public:
    DateTime m_ChallengeEndTime;
    void RefreshTime(std::function<void()> onSuccess = {}, std::function<void()> onFailure = {}) override;
};
