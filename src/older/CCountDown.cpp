#include "older/CCountDown.h"

#include <fmt/format.h>

#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"

CCountDown::~CCountDown() {
    if (PointerSharedWithTickRoutine) *PointerSharedWithTickRoutine = nullptr;
}

void CCountDown::StartTimer(DateTime a_endTime, DateTime a_now) {
    if (PointerSharedWithTickRoutine) *PointerSharedWithTickRoutine = nullptr; // ends an earlier countdown that is still running
    ts = {a_endTime.Seconds - a_now.Seconds};
    Refresh();
    PointerSharedWithTickRoutine = std::make_shared<CCountDown*>(this);
    TickRoutine = Scenes::RoutineHost().Run(Tick(PointerSharedWithTickRoutine));
}

Routine CCountDown::Tick(std::shared_ptr<CCountDown*> owner) {
    do co_await RealSeconds(1);
    while (*owner && (*owner)->t_Tick());
}

bool CCountDown::t_Tick() {
    ts.TotalSeconds -= 1;
    Refresh();
    if (ts.TotalSeconds > 0) return true;
    TickRoutine = {};
    if (const auto callback = std::exchange(m_Callback, {})) callback();
    return false;
}

void CCountDown::Refresh() {
    const TimeSpan left{std::max<int64_t>(0, ts.TotalSeconds)};
    _output = fmt::format("{:02}:{:02}:{:02}:{:02}", left.Days(), left.Hours(), left.Minutes(), left.Seconds());
}

void CCountDownTimer::Start() {
    if (!m_CallbackGo) m_CallbackGo = &Object();
    if (m_AutoStart) StartTimer();
}

void CCountDownTimer::StartTimer() {
    m_IsStarted = true;
    m_CurrentTime = m_MaxTime;
}

void CCountDownTimer::StartTimer(float a_seconds) {
    m_MaxTime = a_seconds;
    StartTimer();
}

void CCountDownTimer::StopTimer() {
    m_CurrentTime = m_MaxTime;
    if (!m_AutoReset) m_IsStarted = false;
}

void CCountDownTimer::Update() {
    if (!m_IsStarted) return;
    m_CurrentTime -= Time::Delta();
    if (m_CurrentTime > 0) return;
    StopTimer();
    SendMessageGO();
}

void CCountDownTimer::SendMessageGO() {
    if (!m_CallbackGo) return;
    bool isReceived = false;
    const auto object = m_CallbackGo;
    for (const auto& component : object->AllComponents())
        isReceived = Types::CallAction(*component, m_callbackFunctionName) || isReceived;
    if (!isReceived && m_Option) DebugUtils::Error("\"" + object->Name + "\" has no receiver for " + m_callbackFunctionName);
}

DESCRIBE(CCountDownTimer, m_MaxTime, m_CallbackGo, m_callbackFunctionName, m_Option, m_AutoReset, m_AutoStart)
DESCRIBE_ACTIONS(CCountDownTimer, StopTimer)
