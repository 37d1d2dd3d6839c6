// The date, by the server's clock.
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CGameTimer.h"
#include "foundation/CUtilities_Text.h"
#include "platform/core/Describe.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"

namespace {
int64_t ServerTimeOffset = 0;  // seconds by which the server's clock is ahead of this device's
bool IsTodayDateLocal = false; // the server has not answered, so the device's own date counts
} // namespace
void CGameFSM::FetchTodayDate(std::function<void()> onSuccess, std::function<void()> onFailure) {
    if (m_IsTodayDateIntialized) return;
    Service<Backend>().Now().Then([self = Ref<CGameFSM>(this), onSuccess, onFailure](const Reply<DateTime>& reply) {
        if (!self) return;
        const auto answer = reply.Result();
        if (answer) ServerTimeOffset = answer.Value.Seconds - DateTime::Utc().Seconds;
        IsTodayDateLocal = !answer;
        self->m_TodayDate = answer ? answer.Value : *DateTime::Parse(DateTime::Local().Format("dd-MM-yyyy"), "dd-MM-yyyy");
        self->m_IsTodayDateIntialized = true;
        if (const auto& call = answer ? onSuccess : onFailure) call();
        self->m_OnFetchDateInit(self->m_TodayDate);
    });
}
void CGameFSM::RefreshTodayDate(std::function<void()> onSuccess, std::function<void()> onFailure) {
    m_IsTodayDateIntialized = false;
    FetchTodayDate(std::move(onSuccess), std::move(onFailure));
}
DateTime CGameFSM::GetTodayDateInIST() const {
    if (CDebugSettings::IsOn(&CDebugSettings::canBypassDateCheck)) return CDebugSettings::Instance->debug_TodayDate;
    const DateTime today{m_TodayDate.Seconds + 330 * 60};
    if (CDebugSettings::Instance) CDebugSettings::Instance->debug_TodayDate = today;
    return today;
}
DateTime CGameFSM::GetCurrentServerTime() const { return {DateTime::Utc().Seconds + ServerTimeOffset}; }
DateTime CGameFSM::GetCurrentDate() const {
    return std::max(m_TodayDate, IsTodayDateLocal ? DateTime::Local() : GetCurrentServerTime());
}
