// Works out a delivery's whole path before the ball moves. The computer's batsman, the keeper and the umpires look ahead on it.
#pragma once
#include "foundation/CObjectBehaviour.h"
#include "platform/maths/Maths.h"

class CBowlingData;
class Line;
enum class CBowlingData_EBowlingSide;
enum class EBowlingStyle;
struct CBallPositionNTime;
struct RelayValue;

struct BallTrajectoryParameters { // what two devices need to compute the same path
    Vec3 startPosition{0}, bouncePosition{0}, initialVelocity{0};
    float spinAngle = 0, speed = 0; // degrees, metres a second
    std::vector<RelayValue> GetParameters() const;
    bool SetParameters(const std::vector<RelayValue>& values); // false for anything but eleven numbers
    void Print() const;
};
struct BallPositionForMultiplayer { // where the ball leaves the hand, as both devices know it
    static Vec3 GetBowlDetachPostion(CBowlingData_EBowlingSide side, EBowlingStyle style);
    static Vec3 BallPositionBasedOnBowlingStyle_OffSpin_RH(CBowlingData_EBowlingSide side, EBowlingStyle style);
};

class CBowlingSimulation : public CObjectBehaviour { // on while it computes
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
    using BallPath = std::map<float, CBallPositionNTime>;

    // What a bounce leaves of the speed and of the height, by the speed; spinners have their own
    Curve m_BounceFactor, m_SpeedFactor, m_SpeedFactorFastBowler, m_BounceFactorFastBowler;
    float m_MaxSpeedFactorSpeed = 0, m_MinSpeedFactorSpeed = 0; // km/h
    std::shared_ptr<BallPath> m_listOfLineRenderPositions;
    Vec3 m_startPos{0}, m_bouncePos{0}; // the first one of the current arc
    float m_speed = 0, m_angle = 0;     // metres a second; the turn at the first bounce in degrees
    Vec3 m_initialVelocity{0}, m_finalVelocityPerUpdate{0};
    float m_time = 0, m_PreviousTimeCalculated = 0; // seconds in this arc, and before it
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
    bool Advance(Vec3 point); // false when the ball has stopped
    void StartRolling(Vec3 point);
    bool IsLastBallUnderWay() const;
    void Launch(Vec3 from, const CBowlingData& data);
    void PrintSpeed(float speed) const;
    Ref<Line> Drawn; // the path, for developers
};
