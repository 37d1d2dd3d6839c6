#include "data/CGameSettings_Features.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/TimeFormat.h"
#include "modes/NextDayTimer.h"
#include "platform/core/Describe.h"
#include <fmt/format.h>

namespace {
constexpr int64_t Day = 24 * 60 * 60;
}

void NextDayTimer::InitTime() {
    m_TodayServerTime = CGameFSM::S_FSM->m_TodayDate;
    Show(Day - m_TodayServerTime.Seconds % Day);
}
void NextDayTimer::Show(int64_t seconds) {
    CGameSettings::m_Time = {static_cast<float>(seconds % 60), static_cast<float>(seconds / 60 % 60),
                             static_cast<float>(seconds / 3600 % 24)};
    m_PreviousCalculatedTime = Time::Now();
}
std::string NextDayTimer::GetRemainTime() {
    const auto& [seconds, minutes, hours] = CGameSettings::m_Time;
    return fmt::format("{:02}:{:02}:{:02}", static_cast<int>(hours), static_cast<int>(minutes), static_cast<int>(seconds));
}
bool NextDayTimer::IsOutOfTime() {
    const auto& [seconds, minutes, hours] = CGameSettings::m_Time;
    return hours <= 0 && minutes <= 0 && seconds <= 0;
}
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
    auto& [seconds, minutes, hours] = CGameSettings::m_Time;
    if (isPaused || (hours < 0 && minutes < 0 && seconds < 0) || Time::Now() - m_PreviousCalculatedTime < 1) return;
    --seconds;
    if (seconds <= 0) {
        seconds = minutes > 0 ? 59 : 0;
        minutes -= minutes > 0;
    }
    if (minutes <= 0) {
        minutes = hours > 0 ? 59 : 0;
        hours -= hours > 0;
    }
    hours = std::max(hours, 0.0f);
    m_PreviousCalculatedTime = Time::Now();
}
void NextDayTimer::UpdateTime(int passed) {
    if (passed < 1) return;
    auto& [seconds, minutes, hours] = CGameSettings::m_Time;
    seconds = std::fmod(seconds - static_cast<float>(passed), 60.0f);
    minutes = std::fmod(minutes - static_cast<float>(passed / 60), 60.0f);
    hours = std::fmod(hours - static_cast<float>(passed / 3600), 24.0f);
    m_PreviousCalculatedTime = Time::Now();
}

int NextDayTimer::SinceThen() const {
    return static_cast<int>(
        std::min<int64_t>(DateTime::Local().Seconds - pauseDateTime.Seconds, std::numeric_limits<int32_t>::max()));
}
void NextDayTimer::OnAppFocus(bool hasFocus) {
    isPaused = !hasFocus;
    if (hasFocus)
        UpdateTime(diff = SinceThen());
    else
        OnDisable();
}
void NextDayTimer::OnEnable() {
    UpdateTime(diff = SinceThen());
    if (IsOutOfTime() && diff >= 0) RequestNewDayTime();
}
void NextDayTimer::OnDisable() {
    pauseDateTime = DateTime::Local();
    diff = 0;
}

DESCRIBE(NextDayTimer)
