#include "foundation/CGameTimer.h"

#include <fmt/format.h>

void CGameTimer::ServerTimeFetchFallBack() { UseDeviceTime("[FALLBACK!!!]"); }

int64_t CGameTimer::ServerTimeFromOriginDate(DateTime a_originDate) const {
    return lastServerTimeStamp + date().Seconds - a_originDate.Seconds - localTimeStampAtServerCall;
}

float CGameTimer::GetProgressValue(int64_t a_startTimeStamp, int64_t a_endTimeStamp) const {
    if (a_endTimeStamp == a_startTimeStamp) return serverTimeAdjusted() >= a_endTimeStamp;
    const double gone = static_cast<double>(serverTimeAdjusted() - a_startTimeStamp);
    return std::max(0.0f, static_cast<float>(gone / static_cast<double>(a_endTimeStamp - a_startTimeStamp)));
}

void CGameTimer::CheckProcessCompletion() {
    if (serverTimeAdjusted() >= nextProcessEndTime) checkForOnce = false;
}

std::string CGameTimer::GetTimeLeftForPromoNew(DateTime a_end) const {
    const TimeSpan left = GetTimeLeftInTimeSpan(a_end);
    return fmt::format("{:02}:{:02}:{:02}:{:02}", left.Days(), left.Hours(), left.Minutes(), left.Seconds());
}
