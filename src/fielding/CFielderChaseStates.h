// Somebody runs for the hit ball, picks it up or catches it, while another one comes to help.
#pragma once
#include "fielding/CFieldingFSM.h"
#include "fielding/FieldingEnums.h"
#include "platform/maths/Maths.h"

class CFielderChaseState : public CFieldingState { // what they have in common
public:
    std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;
    Ref<CFielder> newFielder, secondNearestFielder; // who plays the ball, and who comes to help
    Ref<SceneObject> m_BallTransform;
    bool startFixedupdate = false; // from the entry to the exit
    bool m_StartManualTransform = false, m_StartSecondPlayerManualTransform = false;
    Vec3 m_vecDirection{0}, m_vecSecondPlayerDirection{0}; // of their runs, on the ground
    float m_FielderRunningSpeed = 0, m_RunningTime = 0, requiredTimeToReach = 0, distanceBetweenFielder = 0;
    float fielderTime = 0; // of the run, 0 to 1
    Vec3 fielderStartPosition{0}, fielderEndPosition{0};
    float waitTime = 0;
    float m_Ran = 0, m_SecondRan = 0; // seconds that they have run

    void OnExit() override;

protected:
    bool Choose(); // the decision and its fielder, who plays the ball from now on; false without one
    void PlayRun(float speed);
    float TimeToTake() const; // before the ball is there; most of it is left for the run
    void SendSecondFielder();
    void MoveSecondFielder(float step, float share, bool stopsInTime);
    void StopSecondFielder(); // the ball is taken
    void RunAlong(float step);
    void RunToEnd(float step, Vec3 looks);
    bool WatchBoundary(float seconds); // the ball has crossed it
    void WatchBoundaryUntilTaken();    // he reaches for it, and it may touch the rope before
    static void SettleStriker();
};

class CFielderNormalFieldingState : public CFielderChaseState { // he runs to where the ball will be
public:
    float m_WicketKeeperRange = 10, m_StumpsRange = 3; // metres; so near, nobody comes to help
    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void InvokePlayAnimationAfterRunningTimeOver();

private:
    bool NeedsHelp() const;
};

class CFielderRunCatchState : public CFielderChaseState { // he runs below the ball and waits for it
public:
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void InvokePlayAnimationAfterCatchRunningTimeOver();
    void InvokePlayCatchAnimation();
};

class CFielderRunningState : public CFielderChaseState { // as a replay remembers it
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
    Vec3 m_CatchPos{0}; // of the hands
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

class CFielderMissCatchState : public CFieldingState { // he picks up what he has dropped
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

class CFielderSkidRunState : public CFielderChaseState { // he runs after the ball and slides into its way
public:
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void InvokePlayAnimationAfterRunningTimeOver();
};
