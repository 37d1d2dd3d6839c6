#pragma once
#include "foundation/VQ_UIPage.h"

class MPTimerSubPanels;
enum class MPTimerPage_TimerUIType;

// Shows the countdowns of an online match.
class MPTimerPage : public VQ_UIPage {
public:
    using TimerUIType = MPTimerPage_TimerUIType;
    std::vector<Ref<MPTimerSubPanels>> m_TimerSubPanels; // one countdown for each `TimerUIType`

    // Stops all countdowns; otherwise they would still run when the next match opens this page.
    void DeInit() override;
    Ref<MPTimerSubPanels> GetTimer(TimerUIType kind) const;
    void SetTimer(bool resetToSecondaryTime, TimerUIType kind, Vec3 position = Vec3(0), Vec3 scale = Vec3(1),
                  bool forceUpdatePosition = false);
    void DisableTimer(TimerUIType kind);
    void DisableAllTimers();
    // Reduces all running countdowns by the seconds for which the game was paused.
    void UpdateTimerAfterPause(float seconds);
};
