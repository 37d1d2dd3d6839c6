// Moves the ball by the physics engine: for throws, and after the ball has hit the stumps.
#pragma once

class Body;
struct CProjectileDataWithDirectionElevation;

struct CProjectileDataWithDirectionForce { // a fielder's throw: from where, to where, and how fast
    Vec3 m_vecStartPos{0}, m_vecEndPos{0}, m_vecBouncePos{0};
    float m_forceMagnitude = 0; // speed in km/h
    float m_DistanceOfBall = 0, m_Gravity = 0, m_Time = 0;
    // whether the ball has bounced already, and whether the throw shall bounce once
    bool isBounced = false, useBounceForThrowing = false;
    Vec3 m_RigidBodyVelocityAtBouce{0};
};

class CProjectile : public Behaviour { // enabled while a throw is in the air
public:
    Ref<Body> m_rigidBody;
    Vec3 m_lastVelocity{0}, m_lastConstantForce{0}; // values of the rigid body when the last flight ended
    bool m_lastGravityOn = false, m_lastConstantForceOn = false;
    Vec3 m_directionShot{0};

    // the ball always starts upwards, even if the shot's direction points down
    void StartProjectile(const CProjectileDataWithDirectionElevation& shot);
    void StartProjectile(const CProjectileDataWithDirectionForce& ballThrow);
    static Vec3 CalculateVelocityBySpeedAndGravity(Vec3 origin, Vec3 target, float speed, float gravity); // `speed` in km/h
    static Vec3 calculateBestThrowSpeedByGravity(Vec3 origin, Vec3 target, float seconds, float gravity);

protected:
    void Awake() override;
    void OnDisable() override;
};
