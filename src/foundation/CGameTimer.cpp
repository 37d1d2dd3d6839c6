/*
 * Turns a stored time stamp into a running clock, and end times into countdown texts. Fetching
 * stores a server stamp and the device time of that moment; `serverTimeAdjusted` adds the device
 * time that has passed since. The countdowns take their remaining seconds from
 * `GetSecondsRemainingLeft`, which stops at 0, and most of them leave the choice of text to
 * `FormatCountdown`. The stopwatch `CTimer` does not use this clock.
 */
#include "foundation/CGameTimer.h"

#include <ctime>

#include <fmt/format.h>

#include "foundation/CDebugSettings.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

namespace {
constexpr const char* DatePattern = "dd/MM/yy,HH:mm:ss";

// Formats for the remaining time: its largest unit that is not 0 decides which one is used.
struct CountdownFormat {
    // `Days` receives days, hours and minutes; `Hours` receives hours, minutes and seconds; the
    // other two receive minutes and seconds. A format may leave out values that it does not need.
    const char *Days, *Hours, *Minutes, *Seconds;
};
// With `Menu`, 90061 seconds (1 day, 1 h, 1 min, 1 s) become "01 day 01 h", and 3725 seconds
// become "01 h 02 m".
std::string FormatCountdown(TimeSpan left, const CountdownFormat& units) {
    if (left.Days() > 0) return fmt::format(fmt::runtime(units.Days), left.Days(), left.Hours(), left.Minutes());
    if (left.Hours() > 0) return fmt::format(fmt::runtime(units.Hours), left.Hours(), left.Minutes(), left.Seconds());
    return fmt::format(fmt::runtime(left.Minutes() > 0 ? units.Minutes : units.Seconds), left.Minutes(), left.Seconds());
}
// The text does not name its units: "01:02" can be days and hours, hours and minutes, or minutes
// and seconds.
constexpr CountdownFormat Normal{"{:02}:{:02}", "{:02}:{:02}", "{:02}:{:02}", "{:02}:{:02}"};
// `{1:02}` picks the second value, the seconds, and so skips the minutes, which are 0 here.
constexpr CountdownFormat Menu{"{:02} day {:02} h", "{:02} h {:02} m", "{:02} min {:02} s", "{1:02} s"};
constexpr CountdownFormat Duration{"{:02} day {:02} h", "{:02} h {:02} min", "{:02} min {:02} s", "{1:02} s"};
// Unlike `Duration`, it keeps the minutes below one minute: "00 min 45 s".
constexpr CountdownFormat Promo{"{:02} day {:02} h", "{:02} h {:02} min", "{:02} min {:02} s", "{:02} min {:02} s"};
constexpr CountdownFormat Daily{"{} DAYS", "{:02}h:{:02}m", "{:02}m:{:02}s", "{:02}m:{:02}s"};

int64_t LocalToUtc(DateTime local) { // `mktime` finds out whether summer time applies on that date
    const std::time_t seconds = local.Seconds;
    std::tm parts{};
    // Splits the value into date and clock digits without shifting them; `mktime` then reads these
    // as local time. In a zone two hours ahead of UTC, 12:00 becomes 10:00 UTC.
    gmtime_r(&seconds, &parts);
    parts.tm_isdst = -1;
    return std::mktime(&parts);
}
bool IsDevelopersBuild() { return CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild); }
} // namespace

int64_t CGameTimer::serverTimeAdjusted() const {
    // If 1000 was fetched when the device showed 990, and it now shows 1050, the result is 1060. A
    // developers' build ignores the fetched stamp.
    return IsDevelopersBuild() ? currentLocalTime() : lastServerTimeStamp + timeDiffFromLocalTimeStamp();
}

void CGameTimer::UseDeviceTime(const char* reason) {
    // Both stamps get the same reading, so the clock starts with no offset from the device.
    lastServerTimeStamp = localTimeStampAtServerCall = currentLocalTime();
    hasReceivedTimeOnce = true;
    DebugUtils::Log(std::string(reason) + " SERVER TIME RECIEVED " + std::to_string(lastServerTimeStamp));
}
void CGameTimer::FetchServerTime_LocalDevice() { UseDeviceTime("[LocalDevice]"); }

void CGameTimer::OnAppFocus(bool hasFocus) {
    if (!hasFocus)
        hasReceivedTimeOnce = false;
    else if (serverTimeService == ServerTimeService::LOCAL_DEVICE)
        FetchServerTime_LocalDevice();
    else
        FetchServerTime_App42();
    // `FetchServerTime_App42` is empty and sets no flag, so a developers' build sets it here.
    if (hasFocus && IsDevelopersBuild()) hasReceivedTimeOnce = true;
}

int64_t CGameTimer::GetSecondsRemainingLeft(int64_t a_endTimeStamp) const {
    return std::max<int64_t>(0, a_endTimeStamp - serverTimeAdjusted());
}

bool CGameTimer::IsTimePassed(std::string_view a_TimeInString) const {
    const auto moment = DateTime::Parse(a_TimeInString, DatePattern);
    // A text that cannot be read counts as passed. So does the exact second itself: a difference
    // of 0 is passed, 1 is not.
    return !moment || LocalToUtc(*moment) - serverTimeAdjusted() < 1;
}

DateTime CGameTimer::GetDateTimeFromString(std::string_view a_TimeInString) {
    // Returned as written, without the conversion to UTC that `IsTimePassed` makes.
    if (const auto moment = DateTime::Parse(a_TimeInString, DatePattern)) return *moment;
    DebugUtils::Log("Can not parse the time ==> " + std::string(a_TimeInString));
    return DateTime::Local();
}

bool CGameTimer::TimeBetween(DateTime start, DateTime end) const {
    const DateTime now = serverDate();
    // Both ends are included. If `start` is later than `end`, only the gap between them is
    // outside: with start 20 and end 10, 5 and 25 are inside and 15 is not. Equal ends accept
    // every moment.
    return start < end ? start <= now && now <= end : now <= end || now >= start;
}

std::string CGameTimer::GetTimeLeftNormal(int64_t a_endTimeStamp) const {
    return FormatCountdown({GetSecondsRemainingLeft(a_endTimeStamp)}, Normal);
}
std::string CGameTimer::GetTimeLeft(int64_t a_endTimeStamp) const {
    return FormatCountdown({GetSecondsRemainingLeft(a_endTimeStamp)}, Menu);
}
// Negative durations are shown as 0.
std::string CGameTimer::GetTimeString(int64_t a_seconds) { return FormatCountdown({std::max<int64_t>(0, a_seconds)}, Duration); }

std::pair<std::optional<std::string>, std::string> CGameTimer::GetTimeLeft(DateTime a_end) const {
    const TimeSpan left = GetTimeLeftInTimeSpan(a_end);
    // Wraps the number and its unit in separate colour codes; `[-]` ends a colour.
    const auto part = [](int number, const char* unit) { return fmt::format("[15E0FE]{:02}[-] [ffffff]{}[-]", number, unit); };
    if (left.Days() > 0) return {part(left.Days(), "day"), part(left.Hours(), "h")};
    if (left.Hours() > 0) return {part(left.Hours(), "h"), part(left.Minutes(), "min")};
    if (left.Minutes() > 0) return {part(left.Minutes(), "min"), part(left.Seconds(), "s")};
    return {std::nullopt, part(left.Seconds(), "s")};
}

std::string CGameTimer::GetTimeLeftForPromo(DateTime a_end) const {
    const TimeSpan left = GetTimeLeftInTimeSpan(a_end);
    // Without this case, `Promo` would show "00 min 00 s" at the end.
    return left.TotalSeconds == 0 ? "0" : FormatCountdown(left, Promo);
}

std::string CGameTimer::GetTimeLeftForSOTD(DateTime a_end, bool& timerEnable) const {
    const TimeSpan left = GetTimeLeftInTimeSpan(a_end);
    // Written on each call, so the caller can use it to stop its timer once the time is up.
    timerEnable = left.TotalSeconds > 0;
    if (!timerEnable) return "00:00:00";
    if (left.Days() > 0) return fmt::format("{:02}d:{:02}h:{:02}m", left.Days(), left.Hours(), left.Minutes());
    return fmt::format("{:02}h:{:02}m:{:02}s", left.Hours(), left.Minutes(), left.Seconds());
}

std::string CGameTimer::GetTimeLeftForDailyBonus(DateTime a_end) const {
    const TimeSpan left = GetTimeLeftInTimeSpan(a_end);
    if (left.TotalSeconds == 0) return "00:00";
    // One day has a text of its own, because `Daily` would write "1 DAYS".
    return left.Days() == 1 ? "1 DAY" : FormatCountdown(left, Daily);
}

std::string CGameTimer::GetTimeLeftDailySpin(int64_t a_endTimeStamp) const {
    const TimeSpan left{GetSecondsRemainingLeft(a_endTimeStamp)};
    // From one day on, all hours are counted together: 90000 seconds give "25 HOURS", while
    // `Hours` would return 1.
    return left.Days() > 0 ? std::to_string(left.TotalSeconds / 3600) + " HOURS" : FormatCountdown(left, Daily);
}

void CTimer::Start() {
    m_StartTime = m_EndTime = static_cast<float>(Time::RealNow());
    duration = 0;
}

void CTimer::Update() {
    m_EndTime = static_cast<float>(Time::RealNow());
    // Refreshed once per frame, so `Duration` gives the value of the last `Update`.
    duration = m_EndTime - m_StartTime;
}

std::string CUtilities::GetFormattedTimeStringForTimeInSeconds(float a_seconds) {
    // Drops the fraction: 3725.9 becomes "01 h 02 m 05 s". Below 3600 the hours are left out, so
    // 3599 gives "59 m 59 s".
    const int seconds = static_cast<int>(a_seconds);
    if (seconds >= 3600) return fmt::format("{:02} h {:02} m {:02} s", seconds / 3600, seconds % 3600 / 60, seconds % 60);
    return fmt::format("{:02} m {:02} s", seconds / 60, seconds % 60);
}

DESCRIBE_ENUM(CGameTimer::ServerTimeService, LOCAL_DEVICE, APP42)
DESCRIBE(CGameTimer, serverTimeService)
DESCRIBE(CTimer)
