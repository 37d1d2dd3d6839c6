#pragma once
#include "platform/maths/Maths.h"

class Label;
class Picture;

enum class MPTimerPage_TimerUIType { TimerUIType_Banner, TimerUIType_Clock, TimerUIType_FieldingPresetClock };

// A countdown on the timer page of an online match. The derived classes differ in what they show.
class MPTimerSubPanels : public Behaviour {
public:
    Listeners<MPTimerSubPanels&> TimerEnded; // fired once, when the time has run out
    MPTimerPage_TimerUIType m_TimerType = MPTimerPage_TimerUIType::TimerUIType_Banner;
    Vec3 m_TimerPosition{0}, m_TimerScale{1};
    bool m_IsEnabled = false, m_IsPaused = false;
    float m_Timer = 30;
    bool m_TimerEnded = false, m_TimerStarted = false;
    float m_TotalTimeForClockTimerToTick = 30, m_PrimaryTimeToTick = 0, m_SecondaryTimeToTick = 0;

    virtual void PauseTimer() { m_IsPaused = true; }
    virtual void ResumeTimer() { m_IsPaused = false; }
    virtual void UpdateUISpecificComponent(float primaryTime, float secondaryTime, const std::string& description);
    virtual void SetTimer(bool resetToSecondaryTime, Vec3 position, Vec3 scale, bool forceUpdatePosition);
    void ShowTimer();
    void HideTimer();
    void OnUpdate();
    void DeInit();
    void UpdateTimerAfterPause(float seconds);
    float Timer() const { return m_Timer; }
    bool IsEnabled() const { return m_IsEnabled; }
    MPTimerPage_TimerUIType TimerType() const { return m_TimerType; }

protected:
    void OnEnable() override { m_IsEnabled = true; }
    void OnDisable() override { DeInit(); }

private:
    void SetAlpha(float alpha);
};

class BannerTypeTimer : public MPTimerSubPanels {
public:
    Ref<Label> m_TimerText, m_DescriptionText;
    void UpdateUISpecificComponent(float primaryTime, float secondaryTime, const std::string& description) override;

protected:
    void Update() override;
};

class ClockTypeTimer : public MPTimerSubPanels {
public:
    Ref<Picture> m_ClockImage; // a ring that empties as the time runs out
    Ref<Label> m_ClockTimerText;
    Ref<SceneObject> m_PointerHolder;

protected:
    void Update() override;
};

// Shown while the user of the bowling side places the fielders.
class MPFieldingPresetTimer : public ClockTypeTimer {
protected:
    void OnDisable() override;
};
