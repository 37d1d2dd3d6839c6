// Flights that the physics of the engine carry: throws, and the ball that comes off the stumps.
#pragma once

class Body;
struct CProjectileDataWithDirectionElevation;

struct CProjectileDataWithDirectionForce { // a throw
    Vec3 m_vecStartPos{0}, m_vecEndPos{0}, m_vecBouncePos{0};
    float m_forceMagnitude = 0; // km/h
    float m_DistanceOfBall = 0, m_Gravity = 0, m_Time = 0;
    bool isBounced = false, useBounceForThrowing = false; // has it bounced, shall it
    Vec3 m_RigidBodyVelocityAtBouce{0};
};

class CProjectile : public Behaviour { // on while such a flight lasts
public:
    Ref<Body> m_rigidBody;
    Vec3 m_lastVelocity{0}, m_lastConstantForce{0}; // when it ended
    bool m_lastGravityOn = false, m_lastConstantForceOn = false;
    Vec3 m_directionShot{0};

    void StartProjectile(const CProjectileDataWithDirectionElevation& shot); // always upwards
    void StartProjectile(const CProjectileDataWithDirectionForce& ballThrow);
    static Vec3 CalculateVelocityBySpeedAndGravity(Vec3 origin, Vec3 target, float speed, float gravity); // km/h
    static Vec3 calculateBestThrowSpeedByGravity(Vec3 origin, Vec3 target, float seconds, float gravity);

protected:
    void Awake() override;
    void OnDisable() override;
};
