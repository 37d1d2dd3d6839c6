// Switches for whoever develops the game. Without this object in the scenes all of them are off.
#pragma once
#include "data/CGameSettingsEnums.h"

// The rest of the game reads the switches through `Instance`, which is empty until such an object
// wakes. Code that reads a switch therefore has to check `Instance` first.
class CDebugSettings : public Behaviour {
public:
    // Holds the object that woke last, since `Awake` overwrites it without looking at the previous
    // value.
    static Ref<CDebugSettings> Instance;

    // Aids to see more
    bool isEnable = false, m_DisplayShotRegions = false, m_EnableShotTimingBar = false;
    bool IsBallTrajectorySimulationPath = false, isBallTrailVisibleWhileBowling = false, isBowlingPointsDebuggingOn = false;
    bool isFieldingAITrailOn = false;
    float m_offsetToIncreaseYellowRingDisplayInAssist = 1.2f;

    // Play
    bool m_TossWin = false, m_WeakAI = false, HitSix = false, UseOnceForFieldingCheat = false, m_SpeedCheatOn = false;
    bool m_CanSetPitchMarker = false, m_EnableMarkerMovement = false;
    bool CheatForEdge = false;
    CGameSettings_EdgeType CheatWithBatEdge = CGameSettings_EdgeType::None;
    bool m_bOneBallOver = false, m_EnableCustomBallsInOver = false, changeTournamentover = false;
    int16_t m_iNumberOfBall = 1, m_NumberOfBallsInOver = 2, TournamentBalls = 0;
    bool m_bShowWorldCupCutscene = false, m_UnlockAllChapterAndMatches = false;

    // Start and stores
    bool resetFTUE = false, skipFTUE = false, forceNewUserLogin = false, clearcahce = false;
    // `m_bLoadOnlyFromLocal` is the only one of the switches that starts as true, so adding this
    // object to a scene turns it on unless the scene says otherwise.
    bool RunningForPCBuild = false, m_bLoadOnlyFromLocal = true, canBypassDateCheck = false;
    bool m_CanOnlyUseDefaultCommentary = false;

protected:
    void Awake() override { Instance = this; }
};
