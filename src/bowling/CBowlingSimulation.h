// Computes the whole path of a delivery at the release, before the ball moves. The AI's batsman, the wicketkeeper and the umpires
// use it to look ahead.
#pragma once
#include "foundation/CObjectBehaviour.h"
#include "platform/maths/Maths.h"

class CBowlingData;
class Line;
enum class CBowlingData_EBowlingSide;
enum class EBowlingStyle;
struct CBallPositionNTime;
struct RelayValue;

struct BallTrajectoryParameters { // values that the master's device shares, so that both devices compute the same path
    Vec3 startPosition{0}, bouncePosition{0}, initialVelocity{0};
    float spinAngle = 0, speed = 0; // spin in degrees, speed in metres a second
    std::vector<RelayValue> GetParameters() const;
    bool SetParameters(const std::vector<RelayValue>& values); // false unless `values` are eleven finite numbers
    void Print() const;
};
// fixed release positions for online matches, because the animations of the two devices may differ slightly
struct BallPositionForMultiplayer {
    static Vec3 GetBowlDetachPostion(CBowlingData_EBowlingSide side, EBowlingStyle style);
    static Vec3 BallPositionBasedOnBowlingStyle_OffSpin_RH(CBowlingData_EBowlingSide side, EBowlingStyle style);
};

class CBowlingSimulation : public CObjectBehaviour { // enabled only while it computes a path
public:
    enum class InternalStates {
        Idle,
        FirstProjectile,
        FirstBounce,
        SecondProjectile,
        GenericProjectile,
        BowlerProjectile,
        OnGround,
        Rolling
    };
    using BallPathByZ = std::map<float, CBallPositionNTime>;

    // The shares of vertical speed (`m_Bounce...`) and horizontal speed (`m_Speed...`) that the ball keeps at a bounce, by its
    // speed before the bounce (0 to 1). Spinners use the curves without `FastBowler`.
    Curve m_BounceFactor, m_SpeedFactor, m_SpeedFactorFastBowler, m_BounceFactorFastBowler;
    // the ball's speeds in km/h that count as 1 and as 0 in the curves above
    float m_MaxSpeedFactorSpeed = 0, m_MinSpeedFactorSpeed = 0;
    std::shared_ptr<BallPathByZ> m_listOfLineRenderPositions;
    Vec3 m_startPos{0}, m_bouncePos{0}; // `m_startPos` is the position of the release or of the last bounce
    float m_speed = 0, m_angle = 0;     // speed in metres a second; angle in degrees by which the first bounce turns the ball
    Vec3 m_initialVelocity{0}, m_finalVelocityPerUpdate{0};
    float m_time = 0, m_PreviousTimeCalculated = 0; // seconds since the last bounce, and from the release to that bounce
    int m_BounceCount = 0;
    InternalStates m_state = InternalStates::Idle;

    void PredictProjectileMotionPath(std::shared_ptr<CBowlingData> data);
    Vec3 CalculateLaunchVector(Vec3 start, Vec3 end, float speed) const;
    Vec3 GetBallPositionByVelocity(Vec3 start, Vec3 velocity, float seconds) const;
    void BounceCheck(Vec3 ball, Vec3 velocity, bool turns);
    void SimulatePath();
    void GetFinalVelocityNow();
    void DecreaseVelocityWhileRolling(Vec3 velocity);
    void CancelBowlingBecauseOfRaceCondition();
    void SetTrajectorParamsMultiplayer_Master(CBowlingData& data);
    void SetTrajectoryParameterMultiplayer_OtherClient(CBowlingData& data);

protected:
    void Awake() override { SetEnabled(false); }
    void OnEnable() override;
    void OnDisable() override;

private:
    void Store(Vec3 point);
    bool Advance(Vec3 point); // returns false once the ball has stopped
    void StartRolling(Vec3 point);
    bool IsPreviousBallInPlay() const;
    void Launch(Vec3 from, const CBowlingData& data);
    void PrintSpeed(float speed) const;
    Ref<Line> DebugPath; // draws the path on the pitch if a debug setting is on
};
