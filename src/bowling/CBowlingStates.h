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

class CBowlingIdleState : public CBowlingState { // at the top of his mark, the ball in his hand
public:
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;

private:
    static Routine PlaceAgain();
};

class CBowlerBowlingState : public CBowlingState { // the run-up; its clip lets go of the ball
public:
    struct Action {
        int Trigger = 0; // 0 for a bowler without a kind
        Vec3 BallInHand{0};
    };
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void GameUpdate(float a_fDeltaTime) override;
    void StartBowling();
    void StartNow(); // the batsman is ready before his time
    bool IsWaiting() const { return Waits; }
    static Action ActionOf(CQBModelPlayer_EBowlerType type, EBowlingStyle style);

private:
    void HearSteps();
    std::array<bool, 2> m_IsFootUp{};
    int m_Steps = 0;
    bool Waits = false;
};

class CBowlingCancelState : public CBowlingState { // he pulls up: a dead ball
public:
    bool m_doOnce = false;
    float m_currentTime = 0, m_waitTime = 3;
    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void StartCancel();
    void CancelComplete();
};

class CBowlingRunningState : public CBowlingState { // to the stumps at his end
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
