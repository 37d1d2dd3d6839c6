#pragma once

class LocalRemoteConfigHandler;

// Settings that can change without a new version of the game. Each caller passes a default value, which is returned if there is
// no such setting.
class RemoteConfigController : public Behaviour {
public:
    static Ref<RemoteConfigController> Instance;
    bool m_IsInitialized = false;
    Listeners<> OnRemoteConfigFetchComplete;
    Ref<LocalRemoteConfigHandler> localRemoteConfigHandler;

    std::string GetValue(const std::string& key, const std::string& defaultValue) const;
    bool GetBoolValue(const std::string& key, bool defaultValue) const;
    bool GetBooleanValue(const std::string& key, bool defaultValue) const { return GetBoolValue(key, defaultValue); }
    // Ends the initialisation, whether or not the values could be loaded.
    void ForceBypassRemoteConfigInitialization();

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
// The sizes of zones on the bowling meter, in percent of its width.
struct RemoteValues {
    NoBallZoneWidth m_NoBallZoneWidthPrecentage;
    float m_CancelZoneWidthPercentage = 10, m_PerfectZoneWidthPercentage = 6;
};
// How many seconds a page of an online match waits for the user.
struct RemoteTimerValues {
    std::string Key;
    float Time = 0;
};

// Obsolete: the service for A/B tests no longer exists, so no test ever has a variant.
class ABTestManager {
public:
    static ABTestManager& Instance();
    bool IsInitialized() const { return false; }
    void GetABTestData(std::string_view testName) const;
};
