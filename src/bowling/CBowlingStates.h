#pragma once
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingFSM.h"
#include "platform/maths/Maths.h"

enum class CQBModelPlayer_EBowlerType;
enum class EBowlingStyle;

#define BOWLING_STATE(Name, Event)                                                                                               \
    class Name : public CBowlingState {                                                                                          \
    public:                                                                                                                      \
        void Initialize() override { m_stateEvent = StateEvents::Event; }                                                        \
    }
BOWLING_STATE(CBowlingNoneState, BowlingNone);
BOWLING_STATE(CBowlingAgonyState, BowlingAgonyState);
BOWLING_STATE(CBowlingThrowCatchState, BowlingThrowCatchState);
#undef BOWLING_STATE

class CBowlingIdleState : public CBowlingState { // waits at the start of the run-up with the ball in hand
public:
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;

private:
    static Routine PlaceBowlerAgain();
};

class CBowlerBowlingState : public CBowlingState { // the run-up; an event in its animation releases the ball
public:
    struct Action {
        int AnimatorTrigger = 0; // 0 if there is no bowling action for this type of bowler
        Vec3 BallOffsetInHand{0};
    };
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void GameUpdate(float a_fDeltaTime) override;
    void StartBowling();
    void SkipWaiting(); // ends the wait before the run-up early, because the batsman is ready
    bool IsRunUpWaitingForBatsman() const { return WaitsForBatsman; }
    static Action GetBowlingAction(CQBModelPlayer_EBowlerType type, EBowlingStyle style);

private:
    void PlayFootsteps();
    std::array<bool, 2> m_IsFootUp{};
    int m_RunUpFootstepCount = 0;
    bool WaitsForBatsman = false;
};

class CBowlingCancelState : public CBowlingState { // the bowler stops the run-up, and the ball is dead
public:
    bool m_doOnce = false;
    float m_currentTime = 0, m_waitTime = 3;
    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void StartCancel();
    void CancelComplete();
};

class CBowlingRunningState : public CBowlingState { // after the release the bowler runs to the stumps at the bowler's end
public:
    Vec3 m_vecDirection{0}, m_StumpsPosition{0, 0, 10};
    float m_RunningTime = 0, m_RemainingTime = 0, m_RunningSpeed = 5;
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
};
class CBowlingWaitForThrowState : public CBowlingState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CBowlingAppealState : public CBowlingState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CBowlerReturnAfterBowling : public CBowlingState {
public:
    void Initialize() override;
    void OnEnter() override;
};
