// The ball's state during a delivery: each fixed step moves it to the next point of the path that was computed at the release.
#pragma once
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"

struct CBallDataVO;

class CBallBowlingProjectile : public CBallState {
public:
    static Listeners<float> UpdateBallSlider; // raised in each fixed step with the ball's z in metres
    float m_stumpZ = 10;                      // z of the striker's stumps in metres
    bool m_bCheckForWide = false;
    // points of the delivery's path; `m_enumerator` is the index of the next one
    std::vector<Vec3> m_TempBallPositionsDicstionary;
    size_t m_enumerator = 0;
    bool m_bBodyHitOnce = false, m_bBatHitOnce = false, m_IsBallHitGround = false, m_IsWKActivated = false;
    bool m_bShotAnimationTriggered = false, m_CheckForBallMissed = false, m_CheckForBallLBW_Replay = false;
    // In seconds: when the AI must start its shot after the release to meet the ball, and the time left until it starts.
    float m_BallTravelTime = 0, m_BallHitTime = 0;
    Vec3 randomLocalRotationDirection{0};
    float pauseTutorialCounter = 0;
    bool doOnceTutorial = true;

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void GameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void TriggerEnter(Collider& other) override;
    static void CheckForResetForNets();
    bool isBallBatHit_Cheat();
    // restarts the delivery at the release, after a pause; false if it is too late for the striker to play a shot
    bool RestartBallFromRelease();

private:
    void LoadDeliveryPath();
    void LoadReplayedBallPath(const CBallDataVO& ball);
    void ScheduleAIShot();
    bool PauseForTutorial();
    void OnPadHit(); // called when the ball has hit the pads: updates the timing feedback
    void PlayBounceSound(Vec3 place);
    void PlayReplayCommentaryOfFullToss();
    bool IsFullTossCommentScheduled = false;
    struct {
        Vec3 Place{0};
        std::string Action;
        float Progress = 0;
    } m_BowlerAtRelease; // the bowler's position and animation at the release, restored by `RestartBallFromRelease`
};
