// The ball's simpler states: at rest, in somebody's hand, off the stumps, and at the boundary rope.
#pragma once
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"

class CBallIdle : public CBallState { // in the bowler's hand between two deliveries
public:
    void Initialize() override;
    void OnEnter() override;
    void OnBowlClick() { TransitionTo(StateEvents::InHand); }
};
class CBallInHand : public CBallState {
public:
    void Initialize() override;
    void OnEnter() override;
    void SnapBallToBowlerHand();
};
class CBallFielderInHandState : public CBallState {
public:
    Vec3 m_BallPositionOffset{-0.0433f, -0.0149f, 0.0159f};
    void Initialize() override;
    void OnEnter() override;
};
class CBallWicketKeeperInHandState : public CBallState {
public:
    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void SnapBallToWicketKeeperInHand();
};
// a dropped catch: the ball stays in the fielder's hands until the animation drops it
class CBallMissCatchState : public CBallState {
public:
    bool SwitchRightHand = true;
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void setBallPositionAsPerFielderPOsition();
};
class CBallBodyHitState : public CBallState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CBallStumpsDirectHitState : public CBallState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CBallStumpsBowledState : public CBallState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CRopeBounceState : public CBallState {
public:
    Vec3 m_force{0}; // velocity that the boundary rope gives to the ball, in metres a second
    void Initialize() override;
    void SetValues(Vec3 velocity);
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
};
class CBoundaryBannerBounceState : public CBallState {
public:
    Vec3 m_force{0}; // impulse that the advertising boards give to the ball
    void Initialize() override;
    void SetValuesForBannerBounce(Vec3 velocity);
    void OnEnter() override;
};
