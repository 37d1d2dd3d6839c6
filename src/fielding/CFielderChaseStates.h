// States of the fielding side after a hit: one fielder runs for the ball and picks it up or catches it, while a second one comes
// to help.
#pragma once
#include "fielding/CFieldingFSM.h"
#include "fielding/FieldingEnums.h"
#include "platform/maths/Maths.h"

// Base class of the states in which fielders run for the ball: moves the chosen fielder, and the second one who comes to help.
class CFielderChaseState : public CFieldingState {
public:
    std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;
    Ref<CFielder> newFielder, secondNearestFielder; // who fields the ball, and who comes to help
    Ref<SceneObject> m_BallTransform;
    bool startFixedupdate = false; // true while the state is active and has a fielder
    bool m_StartManualTransform = false, m_StartSecondPlayerManualTransform = false;
    Vec3 m_vecDirection{0}, m_vecSecondPlayerDirection{0}; // horizontal directions in which the two fielders run
    float m_FielderRunningSpeed = 0, m_RunningTime = 0, requiredTimeToReach = 0, distanceBetweenFielder = 0;
    float fielderTime = 0; // part of the run that is done, 0 to 1
    Vec3 fielderStartPosition{0}, fielderEndPosition{0};
    float waitTime = 0;
    float m_FielderRunElapsed = 0, m_SecondFielderRunElapsed = 0; // seconds since each of the two fielders began to run

    void OnExit() override;

protected:
    bool StartChase(); // sends the fielder whom `CFieldingAI` has chosen; false if there is no decision
    void PlayRunningClip(float speed);
    float TimeUntilContact() const; // seconds until the hands meet the ball, at most as long as a picking clip takes
    void SendSecondFielder();
    void MoveSecondFielder(float step, float share, bool stopsInTime);
    void StopSecondFielder(); // called when the first fielder takes the ball
    void RunInDirection(float seconds);
    void RunToEndPosition(float step, Vec3 looks);
    // If the ball is over the rope, scores the boundary, shows it after `seconds` and returns true.
    bool ScoreBoundaryIfReached(float seconds);
    void ScoreBoundaryReachedBeforeThrow(); // called while the fielder reaches for the ball, which may still touch the rope
    static void ReturnStrikerToStance();
};

class CFielderNormalFieldingState : public CFielderChaseState { // the fielder runs to where the ball will be, and picks it up
public:
    // Metres. No second fielder runs if the wicketkeeper is this near to the ball, or if the run would pass the stumps this
    // closely.
    float m_WicketKeeperRange = 10, m_StumpsRange = 3;
    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void InvokePlayAnimationAfterRunningTimeOver();

private:
    bool NeedsSecondFielder() const;
};

class CFielderRunCatchState : public CFielderChaseState { // the fielder runs below a high ball, and waits for it
public:
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void InvokePlayAnimationAfterCatchRunningTimeOver();
    void InvokePlayCatchAnimation();
};

// Used only in replays: the original ball was fielded, although the new prediction takes it over the rope.
class CFielderRunningState : public CFielderChaseState {
public:
    std::vector<int> FielderIDs;
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void InvokeStartRun();
    void InvokePlayAnimationAfterRunningTimeOver();
};

class CFielderCatchingState : public CFielderChaseState {
public:
    float m_LerpTime = 0.1f, m_ReverseLerpTime = 0.1f, timeToWait = 0;
    std::vector<int> FielderIDs;
    Vec3 m_CatchPos{0}; // the hands' position at the catch, relative to the feet
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void InvokeStartCatchAnimation();
};

class CFielderJumpCatchState : public CFielderChaseState {
public:
    float m_AnimatorSpeed = 1;
    std::vector<int> FielderIDs;
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void InvokePlayAnimationAfterWaitTimeOver();
};

class CFielderMissCatchState : public CFieldingState { // the fielder picks up the ball after a dropped catch
public:
    Ref<CFielder> m_Fielder;
    void Initialize() override;
    void OnEnter() override;
    void InvokeChangeToThrowingState();
};

class CFielderBouceBallFieldingState : public CFielderChaseState {
public:
    void Initialize() override;
    void OnEnter() override;
};

class CFielderSkidRunState : public CFielderChaseState { // the fielder runs after the ball, and slides into its path
public:
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void InvokePlayAnimationAfterRunningTimeOver();
};
