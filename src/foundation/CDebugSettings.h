#pragma once
#include "platform/core/Time.h"

enum class CFTUEManager_eFTUEStatus;
enum class CGameSettings_EdgeType;
struct CWorldTourData;

// Switches for developers. The code reads them each time it needs them, so changing one takes effect without a notification.
class CDebugSettings : public Behaviour {
public:
    static Ref<CDebugSettings> Instance;
    // false if the scene has no `CDebugSettings` object
    static bool IsOn(bool CDebugSettings::* setting) { return Instance && *Instance.*setting; }

    bool isEnable = false; // shows the debug page together with the batting and bowling controls
    bool m_DisplayShotRegions = false, m_EnableShotTimingBar = false, m_CanSetPitchMarker = false, m_EnableMarkerMovement = false;
    bool m_UnlockAllChapterAndMatches = false;
    bool m_TossWin = false, m_WeakAI = false;
    bool m_CanOnlyUseDefaultCommentary = false; // set by the remote configuration
    bool IsBallTrajectorySimulationPath = false, isBallTrailVisibleWhileBowling = false, isBowlingPointsDebuggingOn = false;
    bool isFieldingAITrailOn = false;
    bool resetFTUE = false;
    CFTUEManager_eFTUEStatus FTUEResetPoint{};
    bool skipFTUE = false;
    // With `forceNewUserLogin`, the game deletes all stored data when it starts. `clearcahce` has no effect.
    bool forceNewUserLogin = false, clearcahce = false;
    bool RunningForPCBuild = false;
    bool m_bShowWorldCupCutscene = false;
    bool m_bOneBallOver = false;
    int16_t m_iNumberOfBall = 1; // balls in an innings if `m_bOneBallOver` is set
    bool m_EnableCustomBallsInOver = false;
    int16_t m_NumberOfBallsInOver = 2;
    float m_offsetToIncreaseYellowRingDisplayInAssist = 1.2f;
    bool m_SpeedCheatOn = false;
    bool m_enableBuffInAllModes = false; // set on the developers' console; the game does not use it yet
    int m_buffValue = 10;
    bool CheatForEdge = false;
    CGameSettings_EdgeType CheatWithBatEdge{};
    bool m_bUnlockAllTour = false; // if false, `UnlockAllTour(tourdata)` does nothing
    bool m_bLoadOnlyFromLocal = true;
    std::vector<int> m_TeamToUnlock;
    bool UseOnceForFieldingCheat = false;
    bool HitSix = false;
    bool changeTournamentover = false;
    int16_t TournamentBalls = 0;
    static constexpr const char* CanOnlyUseDefaultCommentary = "CanOnlyUseDefaultCommentary";
    bool canBypassDateCheck = false; // makes the game use `debug_TodayDate` as today's date
    DateTime debug_TodayDate;

    void UnlockAllTour(CWorldTourData* tourdata) const;
    // unlocks the fixtures of one season whose teams have the status `a_unlockFixtur`
    void UnlockAllTour(CWorldTourData* tourdata, int a_iTourID, int a_unlockFixtur) const;
    bool ISTeamID(int a_iTeamID) const;
    void AddDebugDay(bool isNextDay);
    void AddDebugMonth(bool isNextDay);
    void UpdateForGameFSMWolrdEndBool();
    void OnRemoteConfigFetchComplete();

protected:
    void Awake() override;
    void Start() override;
};
