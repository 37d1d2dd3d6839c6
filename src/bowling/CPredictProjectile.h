// The way of a hit ball, bounce by bounce: the ball itself flies along it, and the fielders look ahead on it.
#pragma once

struct CProjectileDataWithDirectionElevation;

class CPredictProjectile {
public:
    Vec3 m_startPos{0};                                  // of the current arc
    Vec3 m_DirectionOfShot{0}, m_CurrentPos{0};          // the last bounce
    Vec3 m_InitialVelocity{0}, m_IntialSavedVelocity{0}; // at the bat, and at the start of the current arc
    Vec3 finalPosition{0}, m_CurrentVelocity{0};
    Vec3 Landing{0}; // the first one
    int bounceCount = 0;
    // Seconds since the shot: to the first landing, to the end and to the start of the current arc; and how long that one lasts
    float m_FirstProjectileTime = 0, m_CumulativeTrajectoriesTime = 0, m_previousTrajectoryTime = 0, m_CurrentProjectileTime = 0;
    float m_magnitude = 0, m_elevationAngle = 0, m_MaxHeightOfBallDuringProjectile = 0;
    bool StartRollingTheBall = false;

    void SetPredictionParameters(const CProjectileDataWithDirectionElevation& shot);
    Vec3 GetBallPositionByTime(float seconds);            // ask in small steps: one call passes one bounce at most
    void BounceOff(Vec3 place, Vec3 normal, float keeps); // a new way from there on, with a part of its speed
    void ResetPredictionparameters();
    void CalculateInitialVelocity();
    float GetProjectileTimeToReachGround(Vec3 velocity, Vec3 position);
    Vec3 GetBallPositionByVelocity(Vec3 start, Vec3 velocity, float seconds);
    bool CheckForBallStop() const;
    void UpdateVelocityAndStartPosAfterBounceNew();
    static float CalculateAngleOfImpact(Vec3 velocity); // degrees
    // The roots of ax² + bx + c, the greater first. False: there are none, and they are the real and the imaginary part.
    static bool SolveQuadratic(float a, float b, float c, float& first, float& second);

private:
    void Leave(Vec3 velocity);
};
