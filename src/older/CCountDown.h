#pragma once
#include "foundation/CGameTimer.h"

// Counts down the time between two dates, once a second.
class CCountDown {
public:
    using TimerFinished = std::function<void()>;
    TimerFinished m_Callback; // called once, when the time is over
    ~CCountDown();
    void StartTimer(DateTime a_endTime, DateTime a_now);
    const std::string& Output() const { return _output; } // days, hours, minutes and seconds: "01:02:03:04"
    bool IsEnabled() const { return static_cast<bool>(TickRoutine); }

private:
    static Routine Tick(std::shared_ptr<CCountDown*> owner);
    bool t_Tick(); // returns false once the time is over
    void Refresh();
    TimeSpan ts;
    std::string _output;
    RoutineHandle TickRoutine;
    std::shared_ptr<CCountDown*> PointerSharedWithTickRoutine; // points to this countdown; null makes its running routine end
};

// Calls a function by its name on an object when the time is over.
class CCountDownTimer : public Behaviour {
public:
    float m_MaxTime = 0, m_CurrentTime = 0;
    Ref<SceneObject> m_CallbackGo; // if empty, the timer's own object receives the call
    std::string m_callbackFunctionName;
    bool m_Option = false; // whether a missing receiver is logged as an error
    bool m_AutoReset = false, m_AutoStart = false, m_IsStarted = false;
    void StartTimer();
    void StartTimer(float a_seconds);
    void StopTimer();
    void SendMessageGO();

protected:
    void Start() override;
    void Update() override;
};
