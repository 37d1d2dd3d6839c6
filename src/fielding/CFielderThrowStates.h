// The fielder who has reached the ball takes it and throws it in.
#pragma once
#include "fielding/CFielderChaseStates.h"

enum class CAnimationEnums_FielderAnimation;

class CFielderThrowingState : public CFielderChaseState {
public:
    bool m_IsPreviousMissCatchState = false; // he dropped it before
    float m_ReverseLerpTime = 0.2f;
    std::vector<int> FielderIDs;
    Vec3 m_CatchPositionInAnimation{0};
    float m_AngleBetweenThrowTarget = 0; // degrees, to his right
    bool m_StartResetGameTimer = false;  // nobody runs: the ball ends in his hand
    float m_ResetGameTimer = 0;

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void SwitchStateIdleForNonRecievingEnd();

private:
    void PickUp();
    void PickUnderarm();
    void Place(int stateHash, CAnimationEnums_FielderAnimation clip);
    void MoveUmpire();
    void ThrowAfterAll();
    bool IsBehind() const { return std::abs(m_AngleBetweenThrowTarget) > 90; }
    Routine FollowUnderarm();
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

class CFielderSlowDownState : public CFieldingState { // it was a boundary
public:
    std::vector<int> FielderIDs;
    std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};
