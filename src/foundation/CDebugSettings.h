#pragma once
#include "platform/core/Time.h"

enum class CFTUEManager_eFTUEStatus;
enum class CGameSettings_EdgeType;
struct CWorldTourData;

// The developers' switches. Whoever obeys one reads it when it matters; changing one tells nobody.
class CDebugSettings : public Behaviour {
public:
    static Ref<CDebugSettings> Instance;
    static bool IsOn(bool CDebugSettings::* setting) { return Instance && *Instance.*setting; } // also without the object

    bool isEnable = false; // the debug page comes up with the controls
    bool m_DisplayShotRegions = false, m_EnableShotTimingBar = false, m_CanSetPitchMarker = false, m_EnableMarkerMovement = false;
    bool m_UnlockAllChapterAndMatches = false;
    bool m_TossWin = false, m_WeakAI = false;
    bool m_CanOnlyUseDefaultCommentary = false; // from the remote configuration
    bool IsBallTrajectorySimulationPath = false, isBallTrailVisibleWhileBowling = false, isBowlingPointsDebuggingOn = false;
    bool isFieldingAITrailOn = false;
    bool resetFTUE = false;
    CFTUEManager_eFTUEStatus FTUEResetPoint{};
    bool skipFTUE = false;
    bool forceNewUserLogin = false, clearcahce = false; // start-up wipes everything, as for a new player
    bool RunningForPCBuild = false;
    bool m_bShowWorldCupCutscene = false;
    bool m_bOneBallOver = false;
    int16_t m_iNumberOfBall = 1; // of an innings, with m_bOneBallOver
    bool m_EnableCustomBallsInOver = false;
    int16_t m_NumberOfBallsInOver = 2;
    float m_offsetToIncreaseYellowRingDisplayInAssist = 1.2f;
    bool m_SpeedCheatOn = false;
    bool m_enableBuffInAllModes = false; // set by the console, for buffs to come
    int m_buffValue = 10;
    bool CheatForEdge = false;
    CGameSettings_EdgeType CheatWithBatEdge{};
    bool m_bUnlockAllTour = false; // lets the short form of UnlockAllTour work
    bool m_bLoadOnlyFromLocal = true;
    std::vector<int> m_TeamToUnlock;
    bool UseOnceForFieldingCheat = false;
    bool HitSix = false;
    bool changeTournamentover = false;
    int16_t TournamentBalls = 0;
    static constexpr const char* CanOnlyUseDefaultCommentary = "CanOnlyUseDefaultCommentary";
    bool canBypassDateCheck = false; // the game's today is this date:
    DateTime debug_TodayDate;

    void UnlockAllTour(CWorldTourData* tourdata) const;
    void UnlockAllTour(CWorldTourData* tourdata, int a_iTourID, int a_unlockFixtur) const; // a season's stages of one team status
    bool ISTeamID(int a_iTeamID) const;
    void AddDebugDay(bool isNextDay);
    void AddDebugMonth(bool isNextDay);
    void UpdateForGameFSMWolrdEndBool();
    void OnRemoteConfigFetchComplete();

protected:
    void Awake() override;
    void Start() override;
};
