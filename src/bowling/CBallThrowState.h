// The ball's state during a fielder's throw: to the wicketkeeper, to the bowler, or at the stumps.
#pragma once
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CProjectile.h"

class CBallThrowState : public CBallState {
public:
    float m_Time = 3.2f;
    CProjectileDataWithDirectionForce m_ProjectileData;
    // Where the throw bounces, where it is aimed, and the offset of the catcher's hands from the catcher's position.
    Vec3 endPosForbounce{0}, a_TargetPos{0}, a_CatchPos{0};
    Vec3 a_Dir{0};                       // direction from the catcher to the thrower
    float thresholdValueToResetGame = 3; // seconds after which a failed throw ends the ball
    bool IsCutShort = false;             // nobody waits for this throw any more

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void GameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void InvokeResetGameAfterBallReachesToStumpsOnOverThrow();

private:
    void DetachBall();
    void ChooseTarget();
    void AimInFrontOf(const SceneObject& catcher);
    void Launch();
    void ReportThrowArrivalTime();
    bool IsThrowPointless() const;
    float SecondsSinceThrowBecamePointless = 0;
    Routine InvokeChangeVelocityAfterBounce(float seconds);
};
