#pragma once
#include "platform/core/Time.h"

// Counts down to the next day on the server, for everything that changes daily. All timers share CGameSettings::m_Time.
class NextDayTimer : public Behaviour {
public:
    DateTime m_TodayServerTime, pauseDateTime{std::numeric_limits<int32_t>::min()};
    double m_PreviousCalculatedTime = 0;
    bool isPaused = false;
    int diff = 0; // seconds for which the app was in the background, or this timer was disabled

    void InitTime();
    static std::string GetRemainTime(); // remaining time as a text such as "07:05:09"
    static bool IsOutOfTime();
    void RequestNewDayTime();
    virtual void RefreshTime(std::function<void()> onSuccess, std::function<void()> onFailure);
    void Tick();
    void UpdateTime(int seconds); // subtracts time that passed while this timer was not updated

protected:
    void Start() override { InitTime(); }
    void Update() override { Tick(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnAppPause(bool paused) override { isPaused = paused; }
    void OnAppFocus(bool hasFocus) override;
    void SetRemainingSeconds(int64_t seconds); // sets the countdown, which has no days: 25 hours become 1

private:
    int SecondsSincePause() const;
};
