// The date, by the server's clock.
#include "flow/GameProgram.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CurrentGameStatus.h"
#include "platform/core/Time.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "services/PlatformServices.h"

namespace {
// The seconds by which the server's clock is ahead of this device's; unknown until the server has answered.
std::optional<int64_t> ServerTimeOffset;
int64_t HalfHourOfDate = 0;      // in which the game has last got a date, from the server or from the device's own clock
int64_t DaysOfContent = 0;       // see `CountDays`; the game has loaded its content then
double TimeOfNextTry = INFINITY; // finite if the server has not answered

// Half an hour begins two seconds late, so that it has begun on the server, too, whose answer may be a second behind.
int64_t HalfHourOf(DateTime time) { return (time.Seconds - 2) / 1800; }
// The number of days that have begun since 1970, in Greenwich and in India.
int64_t CountDays(DateTime time) { return time.Seconds / 86400 + (time.Seconds + 330 * 60) / 86400; }
// Sales, matches and goals are only published for some days, and the server's operators may have changed prices and settings.
// When all this has arrived, `m_OnFetchDateInit` is called again.
void LoadContentOfNewDay(Ref<CGameFSM> game) {
    using namespace Tavmo::Framework::PlatformServices;
    const auto services = PlatformServices::Instance();
    if (!services) return;
    services->ReloadPrices();
    if (const auto titleData = std::dynamic_pointer_cast<IGameService>(PlatformServices::TitleData()))
        titleData->Initialize([game, services](bool) {
            if (services) services->AllServicesRegisteredCallback.Call(); // reads the settings again
            if (game) game->m_OnFetchDateInit(game->m_TodayDate);
        });
}
} // namespace
void CGameFSM::FetchTodayDate(std::function<void()> onSuccess, std::function<void()> onFailure) {
    if (m_IsTodayDateIntialized) return;
    Service<Backend>().Now().Then(
        [self = Ref<CGameFSM>(this), onSuccess, onFailure, asked = DateTime::Utc()](const Reply<DateTime>& reply) {
            if (!self) return;
            const auto answer = reply.Result();
            // The device has slept meanwhile, so the answer is old.
            if (answer && DateTime::Utc().Seconds - asked.Seconds > 60) return self->RefreshTodayDate(onSuccess, onFailure);
            if (answer) ServerTimeOffset = answer.Value.Seconds - DateTime::Utc().Seconds;
            self->m_TodayDate = ServerTimeOffset ? self->GetCurrentServerTime()
                                                 : *DateTime::Parse(DateTime::Local().Format("dd-MM-yyyy"), "dd-MM-yyyy");
            self->m_IsTodayDateIntialized = true;
            TimeOfNextTry = answer ? INFINITY : Time::RealNow() + 60;
            const DateTime now = self->GetCurrentServerTime();
            const int64_t days = CountDays(now), halfHour = HalfHourOf(now);
            if (!DaysOfContent) DaysOfContent = days; // the game has just started
            if (answer && std::exchange(DaysOfContent, days) != days) LoadContentOfNewDay(self);
            if (const auto& call = answer ? onSuccess : onFailure) call();
            // A try that has failed again tells nothing new, and open pages would be filled in again each minute.
            if (std::exchange(HalfHourOfDate, halfHour) != halfHour || answer) self->m_OnFetchDateInit(self->m_TodayDate);
        });
}
void CGameFSM::RefreshTodayDate(std::function<void()> onSuccess, std::function<void()> onFailure) {
    m_IsTodayDateIntialized = false;
    FetchTodayDate(std::move(onSuccess), std::move(onFailure));
}
// The game may stay open for days, as on a phone. So it asks for the date every half hour: a day begins then, in Greenwich or in
// India. A match belongs to the day on which it began, so the date stays the same until the user has left it.
void GameProgram::KeepDateCurrent() {
    const bool isDue = HalfHourOf(GetCurrentServerTime()) != HalfHourOfDate || Time::RealNow() >= TimeOfNextTry;
    if (m_IsTodayDateIntialized && isDue && !CurrentGameStatus::Get().IsInMatch)
        RefreshTodayDate([] { // loads the balances again: the user may have played on another device
            Tavmo::Framework::PlatformServices::Currency::CurrencyUpdatedSignal::OnCurrencyUpdated.Dispatch();
        });
}
DateTime CGameFSM::GetTodayDateInIST() const {
    if (CDebugSettings::IsOn(&CDebugSettings::canBypassDateCheck)) return CDebugSettings::Instance->debug_TodayDate;
    const DateTime today{m_TodayDate.Seconds + 330 * 60};
    if (CDebugSettings::Instance) CDebugSettings::Instance->debug_TodayDate = today;
    return today;
}
DateTime CGameFSM::GetCurrentServerTime() const { return {DateTime::Utc().Seconds + ServerTimeOffset.value_or(0)}; }
DateTime CGameFSM::GetCurrentDate() const {
    return std::max(m_TodayDate, ServerTimeOffset ? GetCurrentServerTime() : DateTime::Local());
}
