// A fielder's throw: to the keeper, to the bowler, or at the stumps.
#pragma once
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CProjectile.h"

class CBallThrowState : public CBallState {
public:
    float m_Time = 3.2f;
    CProjectileDataWithDirectionForce m_ProjectileData;
    Vec3 endPosForbounce{0}, a_TargetPos{0}, a_CatchPos{0}; // the last one from whoever catches it
    Vec3 a_Dir{0};                                          // from him to the thrower
    float thresholdValueToResetGame = 3;                    // seconds until a throw that failed ends the ball

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void GameUpdate(float a_fDeltaTime) override;
    void InvokeResetGameAfterBallReachesToStumpsOnOverThrow();

private:
    void FreeBall();
    void ChooseTarget();
    void AimInFrontOf(const SceneObject& catcher);
    void Launch();
    void TellArrival();
    bool IsWithoutSense() const;
    float SecondsWithoutSense = 0;
    Routine InvokeChangeVelocityAfterBounce(float seconds);
};
