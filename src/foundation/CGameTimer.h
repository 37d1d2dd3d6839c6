#pragma once
#include "foundation/Singletons.h"

// A duration. `Days` counts all days; `Hours`, `Minutes` and `Seconds` return what remains after the larger units.
struct TimeSpan {
    int64_t TotalSeconds = 0;
    int Days() const { return static_cast<int>(TotalSeconds / 86400); }
    int Hours() const { return static_cast<int>(TotalSeconds / 3600 % 24); }
    int Minutes() const { return static_cast<int>(TotalSeconds / 60 % 60); }
    int Seconds() const { return static_cast<int>(TotalSeconds % 60); }
};

// The clock for everything that is scheduled, in seconds since 1970 (UTC). It counts on from the time that was fetched last. At
// present the device provides this time.
class CGameTimer : public MBSingleton<CGameTimer>, public ISingleton {
public:
    enum class ServerTimeService { LOCAL_DEVICE, APP42 };

    bool checkForOnce = false;
    ServerTimeService serverTimeService = ServerTimeService::APP42;
    int64_t nextProcessEndTime = 0;
    int64_t lastServerTimeStamp = 0, localTimeStampAtServerCall = 0;
    bool hasReceivedTimeOnce = false, m_bSaveInventoryOnMainMenu = false;

    DateTime date() const { return DateTime::Utc(); }
    int64_t currentLocalTime() const { return DateTime::Utc().Seconds; }
    int64_t serverTimeAdjusted() const;
    DateTime serverDate() const { return {serverTimeAdjusted()}; }
    int64_t timeDiffFromLocalTimeStamp() const { return currentLocalTime() - localTimeStampAtServerCall; }

    void FetchServerTime_LocalDevice();
    void FetchServerTime_App42() {}
    int64_t GetSecondsRemainingLeft(int64_t a_endTimeStamp) const;
    TimeSpan GetTimeLeftInTimeSpan(DateTime a_end) const { return {GetSecondsRemainingLeft(a_end.Seconds)}; }
    bool IsTimePassed(std::string_view a_TimeInString) const; // the text has the format "dd/MM/yy,HH:mm:ss" in local time
    bool TimeBetween(DateTime start, DateTime end) const;

    // Texts for countdowns. Time stamps and dates are in UTC.
    std::string GetTimeLeftNormal(int64_t a_endTimeStamp) const;
    std::string GetTimeLeft(int64_t a_endTimeStamp) const;
    // Returns the two largest units, such as hours and minutes, as coloured texts. Below one minute the first text is absent.
    std::pair<std::optional<std::string>, std::string> GetTimeLeft(DateTime a_end) const;
    std::string GetTimeLeftForPromo(DateTime a_end) const;
    std::string GetTimeLeftForSOTD(DateTime a_end, bool& timerEnable) const;
    std::string GetTimeLeftForDailyBonus(DateTime a_end) const;
    std::string GetTimeLeftDailySpin(int64_t a_endTimeStamp) const;

    void OnInstanceCreated() override { FetchServerTime_LocalDevice(); }

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    bool HasReceivedTimeOnce() const { return hasReceivedTimeOnce; }
    void SetHasReceivedTimeOnce(bool received) { hasReceivedTimeOnce = received; }
    bool SaveInventoryOnMainMenu() const { return m_bSaveInventoryOnMainMenu; }
    void SetSaveInventoryOnMainMenu(bool save) { m_bSaveInventoryOnMainMenu = save; }
    void ServerTimeFetchFallBack();
    static DateTime GetDateBySeconds(int64_t seconds) { return {seconds}; }
    int64_t ServerTimeFromOriginDate(DateTime a_originDate) const;
    float GetProgressValue(int64_t a_startTimeStamp, int64_t a_endTimeStamp) const;
    double GetLeftSeconds(int64_t a_endTimeStamp) const { return static_cast<double>(GetSecondsRemainingLeft(a_endTimeStamp)); }
    DateTime GetDateTimeFromString(std::string_view a_TimeInString); // the current local time if the text cannot be read
    void CheckProcessCompletion();
    void RefreshListAfterAnimationOver() {}
    void RefreshByState() {}
    static std::string GetTimeString(int64_t a_seconds);
    std::string GetTimeLeftForPromoNew(DateTime a_end) const;

protected:
    void OnAppFocus(bool hasFocus) override;

private:
    void UseDeviceTime(const char* reason);
};

class CTimeStampConversion {
public:
    static DateTime ConvertFromUnixTimestamp(double a_seconds) { return {static_cast<int64_t>(std::floor(a_seconds))}; }
    static DateTime ConvertFromUnixTimestamp(const std::string& a_seconds) {
        return ConvertFromUnixTimestamp(std::stod(a_seconds));
    }

    // Obsolete: the game no longer calls this function. It is only kept for compatibility.
    static std::string ConvertToUnixTimestamp(DateTime a_date) { return std::to_string(a_date.Seconds); }
};

// A stopwatch that keeps running while the game is paused
class CTimer : public Behaviour {
public:
    float m_StartTime = 0, m_EndTime = 0, duration = 0;
    float Duration() const { return duration; }

protected:
    void Start() override;
    void Update() override;
};

namespace CUtilities {
std::string GetFormattedTimeStringForTimeInSeconds(float a_seconds); // such as "01 h 02 m 05 s"
}
