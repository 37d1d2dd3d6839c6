#pragma once
#include "foundation/CGameTimer.h"

// Counts the time between two dates down, once a second.
class CCountDown {
public:
    using TimerFinished = std::function<void()>;
    TimerFinished m_Callback; // called once, at the end
    ~CCountDown();
    void StartTimer(DateTime a_endTime, DateTime a_now);
    const std::string& Output() const { return _output; } // "01:02:03:04"
    bool IsEnabled() const { return static_cast<bool>(Ticking); }

private:
    static Routine Tick(std::shared_ptr<CCountDown*> owner);
    bool t_Tick(); // whether it goes on
    void Refresh();
    TimeSpan ts;
    std::string _output;
    RoutineHandle Ticking;
    std::shared_ptr<CCountDown*> Self;
};

// Sends a named message when its time has run out.
class CCountDownTimer : public Behaviour {
public:
    float m_MaxTime = 0, m_CurrentTime = 0;
    Ref<SceneObject> m_CallbackGo; // its own object unless set
    std::string m_callbackFunctionName;
    bool m_Option = false; // whether a missing receiver is reported
    bool m_AutoReset = false, m_AutoStart = false, m_IsStarted = false;
    void StartTimer();
    void StartTimer(float a_seconds);
    void StopTimer();
    void SendMessageGO();

protected:
    void Start() override;
    void Update() override;
};
