#pragma once
#include "bowling/CPredictProjectile.h"

struct CProjectileDataWithDirectionElevation;

// An older way to look ahead on a hit ball, from where its object stands. At every bounce it flies off as it left the bat, only
// slower; CPredictProjectile keeps the angle of the landing instead, and is what the match uses.
class CProjectileSimulation : public Behaviour {
public:
    CPredictProjectile Flight; // the current arc, with its times
    float m_magnitude = 0;     // metres a second, less after every bounce

    void SetPredictionParameters(CProjectileDataWithDirectionElevation shot);
    Vec3 GetBallPositionByHeight(float seconds); // ask in small steps, as there
    bool ShouldStopBall() const { return Flight.CheckForBallStop(); }
    void UpdateVelocityAndStartPosAfterBounce();
    void UpdateVelocityAndStartPosAfterBounceNew(); // by the angle at which it lands

private:
    Vec3 Land(); // where this arc ends; gives the velocity there
    void TakeOff(Vec3 velocity);
    Vec3 OnGround(Vec3 position) const;
};
