// States of the fielder who has reached the ball, picks it up and throws it in.
#pragma once
#include "fielding/CFielderChaseStates.h"

enum class CAnimationEnums_FielderAnimation;

class CFielderThrowingState : public CFielderChaseState {
public:
    bool m_IsPreviousMissCatchState = false; // true if the fielder has just dropped this ball as a catch
    float m_ReverseLerpTime = 0.2f;
    std::vector<int> FielderIDs;
    Vec3 m_CatchPositionInAnimation{0};
    float m_AngleBetweenThrowTarget = 0; // degrees from the fielder's facing direction, positive to the right
    // Set when no batsman runs: the ball ends in the fielder's hand once `m_ResetGameTimer` has run down.
    bool m_StartResetGameTimer = false;
    float m_ResetGameTimer = 0;

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void SwitchStateIdleForNonRecievingEnd();

private:
    void PickUpBall();
    void PickUpForUnderarmThrow();
    void PlayPickUpClip(int stateHash, CAnimationEnums_FielderAnimation clip);
    void MoveUmpire();
    void ThrowOnLateRun();
    bool IsThrowTargetBehind() const { return std::abs(m_AngleBetweenThrowTarget) > 90; }
    Routine ThrowUnderarmIfBatsmenRun();
};

class CFielderSkidThrowState : public CFielderChaseState {
public:
    float m_ReverseLerpTime = 0.1f;
    bool m_ISBallOnRightSide = false;
    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;
};

class CFielderSlowDownState : public CFieldingState { // the fielders who chase the ball slow down, for example after a boundary
public:
    std::vector<int> FielderIDs;
    std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};
