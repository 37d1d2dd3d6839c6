#pragma once
#include "foundation/Singletons.h"

class BowlingMarker;
struct CMatchDataVO;
class CBattingPrecisionMeter;
enum class CGameFSM_EGameMode;

// Connects the controls and the pause button with the hub of a match, and holds the flags that the controls share.
class GameplayManager : public MBSingleton<GameplayManager> {
public:
    bool autoTapToContinueOn = true; // the batting controls confirm the next TAP TO CONTINUE by themselves after two seconds
    bool isUserBatting = false;
    bool isTutorialHandSwipe = false, isTutorialDPad = false;
    bool bowlingStoppedForGroundedShotTutorial = false, bowlingStoppedForLoftedShotTutorial = false;
    bool bowlerRunupStartedForTutorial = false;
    bool isBowlerBowlling = false;
    Ref<SceneObject> bowlingMarkerObject;
    Ref<BowlingMarker> NewBowlingMarker;
    Ref<CBattingPrecisionMeter> m_BattingPrecisionMeter;

    void ShowPauseButton(CGameFSM_EGameMode mode);
    static bool CanPause();
    void OnPauseButtonClicked(); // does nothing where the match cannot be paused
    void OnResumeButtonClicked();
    void OnStumpsBowledState();
    void OnDirectHitState(bool strikerEnd);
    void PlayBallHitStumpsSound(Vec3 stumps, bool isDirectHit);
    void BowlingInputDone();
    void OnWicketkeeperRunState();
    void BatsmanSelected(int striker, int nonStriker);
    void ShowCelebrationCutscene();
    void SetIsInGameCameraSwitched();
    static bool CheckNoBallOrFreeBall();
    void LoadBowlingMarker();
    void EnableBowlingMarker(bool enable);
    void ShowReplay();
    void SetQueuedRunning();

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility. Defined in src/older.
    void BallInBatZone(bool updateBallPositionInBattingGrid);
    void BallHit();

private:
    bool WasTimingMeterShownAtPause = false;

    Routine SendStrikerOff();
    static Routine ShowBrokenWicketInSlowMotion();
    Routine EndBallAfterDirectHit();
    static Task<> BeginInnings(std::shared_ptr<CMatchDataVO> bowlingSide);
};
