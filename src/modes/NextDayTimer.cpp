#include "modes/NextDayTimer.h"
#include "data/CGameSettings_Features.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/TimeFormat.h"
#include "platform/core/Describe.h"
#include <fmt/format.h>

namespace {
constexpr int64_t SecondsPerDay = 24 * 60 * 60;
int64_t CountdownSecondsLeft() {
    const auto& [seconds, minutes, hours] = CGameSettings::m_Time;
    return (static_cast<int64_t>(hours) * 60 + static_cast<int64_t>(minutes)) * 60 + static_cast<int64_t>(seconds);
}
} // namespace

void NextDayTimer::InitTime() {
    m_TodayServerTime = CGameFSM::S_FSM->m_TodayDate;
    SetRemainingSeconds(SecondsPerDay - m_TodayServerTime.Seconds % SecondsPerDay);
}
void NextDayTimer::SetRemainingSeconds(int64_t seconds) {
    CGameSettings::m_Time = {static_cast<float>(seconds % 60), static_cast<float>(seconds / 60 % 60),
                             static_cast<float>(seconds / 3600 % 24)};
    m_PreviousCalculatedTime = Time::Now();
}
std::string NextDayTimer::GetRemainTime() {
    const auto& [seconds, minutes, hours] = CGameSettings::m_Time;
    return fmt::format("{:02}:{:02}:{:02}", static_cast<int>(hours), static_cast<int>(minutes), static_cast<int>(seconds));
}
bool NextDayTimer::IsOutOfTime() { return CountdownSecondsLeft() <= 0; }
void NextDayTimer::RequestNewDayTime() {
    RefreshTime(
        [self = Ref<NextDayTimer>(this)] {
            if (self) self->InitTime();
        },
        [] { DebugUtils::Error("ERROR: Fail to update m_Todaydate"); });
}
void NextDayTimer::RefreshTime(std::function<void()> onSuccess, std::function<void()> onFailure) {
    CGameFSM::S_FSM->RefreshTodayDate(std::move(onSuccess), std::move(onFailure));
}

void NextDayTimer::Tick() {
    const int64_t left = CountdownSecondsLeft();
    const double next = m_PreviousCalculatedTime + 1;
    if (isPaused || left <= 0 || Time::Now() < next) return;
    SetRemainingSeconds(left - 1);
    m_PreviousCalculatedTime = next; // `next` instead of the current time, so that delays of single frames do not add up
}
void NextDayTimer::UpdateTime(int passed) {
    if (passed >= 1) SetRemainingSeconds(std::max<int64_t>(0, CountdownSecondsLeft() - passed));
}

int NextDayTimer::SecondsSincePause() const {
    return static_cast<int>(
        std::min<int64_t>(DateTime::Local().Seconds - pauseDateTime.Seconds, std::numeric_limits<int32_t>::max()));
}
void NextDayTimer::OnAppFocus(bool hasFocus) {
    isPaused = !hasFocus;
    if (hasFocus)
        UpdateTime(diff = SecondsSincePause());
    else
        OnDisable();
}
void NextDayTimer::OnEnable() {
    UpdateTime(diff = SecondsSincePause());
    if (IsOutOfTime() && diff >= 0) RequestNewDayTime();
}
void NextDayTimer::OnDisable() {
    pauseDateTime = DateTime::Local();
    diff = 0;
}

DESCRIBE(NextDayTimer)
