#pragma once
#include "fielding/CWicketKeeperFSM.h"
#include "fielding/FieldingEnums.h"
#include "platform/maths/Maths.h"

enum class CAnimationEnums_WicketKeeperAnimation;

#define KEEPER_STATE(Name)                                                                                                       \
    void Initialize() override { m_stateEvent = EStateEvents::Name; }                                                            \
    void OnEnter() override;

class CWicketKeeperIdleState : public CWicketKeeperState {
public:
    KEEPER_STATE(WicketKeeperIdleState)
};
class CWicketKeeperAlertState : public CWicketKeeperState { // the wicketkeeper's state during the run-up
public:
    KEEPER_STATE(WicketKeeperAlertState)
};
class CWicketKeeperRunningState : public CWicketKeeperState { // after a hit the wicketkeeper runs up to the stumps
public:
    KEEPER_STATE(WicketKeeperRunningState)
    void FixGameUpdate(float a_fDeltaTime) override;
    Vec3 m_vecDirection{0}, m_WaitingPosition{-0.009f, -0.047f, 10.06f};
    float m_RunningSpeed = 5.5f;               // metres per second
    float m_RunElapsed = 0, m_RunDuration = 0; // seconds run so far, and seconds of the whole run
    bool UpdateState = false;
};
// The wicketkeeper takes a delivery that the batsman did not hit.
class CWicketKeeperCollectMissBallState : public CWicketKeeperState {
public:
    KEEPER_STATE(WicketKeeperCollectMissBallState)
    void OnExit() override;
};
// The wicketkeeper takes a throw, and breaks the wicket if a run-out is possible.
class CWicketKeeperCollectFromFielderState : public CWicketKeeperState {
public:
    KEEPER_STATE(WicketKeeperCollectFromFielderState)

private:
    static bool IsRunOutPossible();
    void InvokeResetGameAfterFielderCasualCatch();
};
class CWicketKeeperAppealState : public CWicketKeeperState {
public:
    KEEPER_STATE(WicketKeeperAppealState)
};
class CWicketKeeperWaitForThrowState : public CWicketKeeperState { // the wicketkeeper stands at the stumps and waits for a throw
public:
    KEEPER_STATE(WicketKeeperWaitForThrowState)
    void FixGameUpdate(float a_fDeltaTime) override;
    Vec3 m_KeeperPositionAtStumps{0};
    bool UpdateState = false;
};
class CWicketKeeperRelaxIdleState : public CWicketKeeperState {
public:
    KEEPER_STATE(WicketKeeperRelaxIdleState)
};
class CWicketKeeperCelebrationState : public CWicketKeeperState {
public:
    KEEPER_STATE(WicketKeeperCelebrationState)
    void FixGameUpdate(float a_fDeltaTime) override;
    bool UpdateState = false;
};
class CWicketKeeperCutSceneState : public CWicketKeeperState {
public:
    KEEPER_STATE(WicketKeeperCutSceneState)
    CAnimationEnums_WicketKeeperAnimation animationCutscene{};

private:
    Routine SetWKForDRS();
};
#undef KEEPER_STATE
