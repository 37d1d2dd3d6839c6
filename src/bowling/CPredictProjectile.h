// Path of a hit ball, computed bounce by bounce. The ball moves along it, and the fielders use it to look ahead.
#pragma once

struct CProjectileDataWithDirectionElevation;

class CPredictProjectile {
public:
    Vec3 m_startPos{0};                                  // position of the last bounce, or of the bat before the first bounce
    Vec3 m_DirectionOfShot{0}, m_CurrentPos{0};          // `m_CurrentPos` is the position of the last bounce
    Vec3 m_InitialVelocity{0}, m_IntialSavedVelocity{0}; // velocity at the bat, and after the last bounce
    Vec3 finalPosition{0}, m_CurrentVelocity{0};
    Vec3 FirstLandingPoint{0}; // where the ball first touches the ground
    int bounceCount = 0;
    // In seconds since the shot: the first landing, the next bounce and the last bounce. `m_CurrentProjectileTime` is the time
    // from the last bounce to the next.
    float m_FirstProjectileTime = 0, m_CumulativeTrajectoriesTime = 0, m_previousTrajectoryTime = 0, m_CurrentProjectileTime = 0;
    float m_magnitude = 0, m_elevationAngle = 0, m_MaxHeightOfBallDuringProjectile = 0;
    bool StartRollingTheBall = false;

    void SetPredictionParameters(const CProjectileDataWithDirectionElevation& shot);
    Vec3 GetBallPositionByTime(float seconds); // each call handles at most one bounce, so `seconds` must grow in small steps
    // The ball hits an object at `place` and bounces off. `keptSpeedShare` is the share of its speed that remains.
    void BounceOff(Vec3 place, Vec3 normal, float keptSpeedShare);
    void ResetPredictionparameters();
    void CalculateInitialVelocity();
    float GetProjectileTimeToReachGround(Vec3 velocity, Vec3 position);
    Vec3 GetBallPositionByVelocity(Vec3 start, Vec3 velocity, float seconds);
    bool CheckForBallStop() const;
    void UpdateVelocityAndStartPosAfterBounceNew();
    static float CalculateAngleOfImpact(Vec3 velocity); // angle in degrees between the path and the x axis
    // Solves ax² + bx + c = 0; the greater root comes first. False if the roots are complex: `first` is then the real and
    // `second` the imaginary part.
    static bool SolveQuadratic(float a, float b, float c, float& first, float& second);

private:
    void StartFlight(Vec3 velocity);
};
