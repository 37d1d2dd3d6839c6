#pragma once
#include "foundation/VQ_UIPage.h"

class MPTimerSubPanels;
enum class MPTimerPage_TimerUIType;

class MPTimerPage : public VQ_UIPage { // the countdowns of an online match
public:
    using TimerUIType = MPTimerPage_TimerUIType;
    std::vector<Ref<MPTimerSubPanels>> m_TimerSubPanels; // one of each kind

    void DeInit() override; // the countdowns go with it, or the next match would open with them
    Ref<MPTimerSubPanels> GetTimer(TimerUIType kind) const;
    void SetTimer(bool resetToSecondaryTime, TimerUIType kind, Vec3 position = Vec3(0), Vec3 scale = Vec3(1),
                  bool forceUpdatePosition = false);
    void DisableTimer(TimerUIType kind);
    void DisableAllTimers();
    void UpdateTimerAfterPause(float seconds); // which the running ones lose
};
