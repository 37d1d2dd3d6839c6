// The ball on its way down the pitch: one point of its path in every fixed step.
#pragma once
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"

struct CBallDataVO;

class CBallBowlingProjectile : public CBallState {
public:
    static Listeners<float> UpdateBallSlider; // how far down the pitch it is
    float m_stumpZ = 10;                      // the striker's
    bool m_bCheckForWide = false;
    std::vector<Vec3> m_TempBallPositionsDicstionary; // the rest of this delivery's path begins at m_enumerator
    size_t m_enumerator = 0;
    bool m_bBodyHitOnce = false, m_bBatHitOnce = false, m_IsBallHitGround = false, m_IsWKActivated = false;
    bool m_bShotAnimationTriggered = false, m_CheckForBallMissed = false, m_CheckForBallLBW_Replay = false;
    float m_BallTravelTime = 0, m_BallHitTime = 0; // the computer's stroke: seconds to spare, and until it begins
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
    bool ComeAgain(); // from the bowler's hand, as long as there is still time for a stroke

private:
    void TakePath();
    void TakeReplayedPath(const CBallDataVO& ball);
    void TimeTheComputersShot();
    bool PausesForLesson();
    void MeetPads(); // and whatever follows from it
    void PitchSounds(Vec3 place);
    void PlayReplayCommentaryOfFullToss();
    bool HasCommentedReplay = false;
    struct {
        Vec3 Place{0};
        std::string Action;
        float Progress = 0;
    } m_Release; // how the bowler stood as he let go of the ball
};
