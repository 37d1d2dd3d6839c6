#pragma once
#include "bowling/CPredictProjectile.h"

struct CProjectileDataWithDirectionElevation;

// An obsolete prediction of the path of a hit ball. After every bounce, the horizontal speed is computed from the angle of the
// shot. A match uses `CPredictProjectile` instead, which keeps the angle of the landing.
class CProjectileSimulation : public Behaviour {
public:
    CPredictProjectile Flight; // the ball's flight until the next bounce
    float m_magnitude = 0;     // in metres per second; falls with every bounce

    void SetPredictionParameters(CProjectileDataWithDirectionElevation shot);
    // `seconds` must grow in small steps from call to call, because each call handles at most one bounce
    Vec3 GetBallPositionByHeight(float seconds);
    bool ShouldStopBall() const { return Flight.CheckForBallStop(); }
    void UpdateVelocityAndStartPosAfterBounce();
    void UpdateVelocityAndStartPosAfterBounceNew(); // the loss of speed depends on the angle of the landing

private:
    Vec3 LandAndGetImpactVelocity(); // returns the velocity with which the ball lands
    void StartNextArc(Vec3 velocity);
    Vec3 ClampToGround(Vec3 position) const;
};
