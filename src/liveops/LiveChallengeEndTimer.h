#pragma once
#include "modes/NextDayTimer.h"

class LiveChallengeEndTimer : public NextDayTimer { // counts down to the end of the live challenge once it is refreshed
public:
    DateTime m_ChallengeEndTime;
    void RefreshTime(std::function<void()> onSuccess = {}, std::function<void()> onFailure = {}) override;
};
