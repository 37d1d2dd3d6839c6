#pragma once

class LocalRemoteConfigHandler;

// Values that can change without a new release. Every reader passes its own default and gets it back when there is none.
class RemoteConfigController : public Behaviour {
public:
    static Ref<RemoteConfigController> Instance;
    bool m_IsInitialized = false;
    Listeners<> OnRemoteConfigFetchComplete;
    Ref<LocalRemoteConfigHandler> localRemoteConfigHandler;

    std::string GetValue(const std::string& key, const std::string& defaultValue) const;
    bool GetBoolValue(const std::string& key, bool defaultValue) const;
    bool GetBooleanValue(const std::string& key, bool defaultValue) const { return GetBoolValue(key, defaultValue); }
    void ForceBypassRemoteConfigInitialization(); // the values are there, or will not come

protected:
    void Awake() override;
    void OnDestroy() override;

private:
    int Registration = 0;
};

struct RemoteConfigKey {
    static constexpr const char *batting_perfect_region = "batting_perfect_region", *remoteValues = "remoteValues",
                                *EnableSurveyPopUp = "EnableSurveyPopUp",
                                *AutoplayFeatureEnabled = "AutoplayFeatureEnabled_Android",
                                *RemoteTimerValuesList = "RemoteTimerValuesList",
                                *MPMatchMakingPage_TimerTime = "MPMatchMakingPage_TimerTime",
                                *MPMatchStartPage_PrimaryTimerTime = "MPMatchStartPage_PrimaryTimerTime",
                                *MPMatchStartPage_SecondaryTimerTime = "MPMatchStartPage_SecondaryTimerTime",
                                *CNewBattingSelection_TimerTime = "CNewBattingSelection_TimerTime",
                                *CNewBattingSelectionPage_TimerTime = "CNewBattingSelectionPage_TimerTime",
                                *CNewBowlingSelection_TimerTime = "CNewBowlingSelection_TimerTime",
                                *CNewBowlingSelectionPage_TimerTime = "CNewBowlingSelectionPage_TimerTime",
                                *CNewScorePage_TimerTime = "CNewScorePage_TimerTime",
                                *CNewTossPage_TimerTime = "CNewTossPage_TimerTime",
                                *CNewBowlingControlPage_TimerTime = "CNewBowlingControlPage_TimerTime",
                                *MaxAcceptablePingRate = "MaxAcceptablePingRate";
};

struct NoBallZoneWidth {
    float Min = 3, Max = 30;
};
struct RemoteValues { // the bowling meter's zones, in percent of its width
    NoBallZoneWidth m_NoBallZoneWidthPrecentage;
    float m_CancelZoneWidthPercentage = 10, m_PerfectZoneWidthPercentage = 6;
};
struct RemoteTimerValues { // how long a page waits in an online match
    std::string Key;
    float Time = 0;
};

// Retired: it has never a variant to give.
class ABTestManager {
public:
    static ABTestManager& Instance();
    bool IsInitialized() const { return false; }
    void GetABTestData(std::string_view testName) const;
};
