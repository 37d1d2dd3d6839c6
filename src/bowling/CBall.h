// The match's one ball.
#pragma once
#include "data/BattingEnums.h"
#include "foundation/CObjectBehaviour.h"

class Body;
class CBowlingSimulation;
class CProjectile;
class Renderer;
class SphereCollider;
class Trail;
struct CProjectileDataWithDirectionElevation;
struct CProjectileDataWithDirectionForce;

class CBall : public CObjectBehaviour {
public:
    static Listeners<> OnTriggeredByInnerCircle; // a hit ball has left the inner circle
    Ref<CProjectile> m_projectile;
    Ref<CBowlingSimulation> m_bowlingSimulation;
    Vec3 m_vecPreviousPosition{0}; // at the end of the last frame
    bool m_bBallHitAI = false;     // the computer has begun its stroke
    Ref<Body> m_rigidBody;
    Ref<SphereCollider> m_collider;
    float m_TrailTime = 0.1f;
    bool IsPerfectlyHit = false; // by the player: its trail is long and golden
    Ref<SceneObject> m_circle;   // around it while it comes down the pitch
    bool AllowColorChange = false;
    Ref<Trail> TrailRenderer;
    CHitRegionInUse_ShotData m_ShotData;
    Vec3 m_SwipeDirection{0};
    float m_Magnitude = 0, m_ElevationAngle = 0; // of the shot: metres a second, degrees
    bool m_bBallHitAIDirection = false;          // the computer has chosen its stroke
    Ref<Renderer> m_CircleRenderer;

    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void StartSimulation(); // at the release
    void PlayShotInitiated();
    void PlayShot(Vec3 ballPosition);
    void SetShotDirection(Vec3 direction);
    void SetHitRegionOutputValueForEdgesMissedShotsAndShots();
    void BallHit(int);
    void BallTrailWhileBowling(bool isOn);
    void SetTrailRenderer(bool isOn);
    void EnableCircle();
    void DisableCircle();
    void RotateCircleToFaceCamera();
    void SetCircleColor(Colour colour);
    void DisableColorChange();
    void StartProjectileToReachWicketKeeper(const CProjectileDataWithDirectionElevation& shot);
    void StartProjectileToReachWicketKeeper(const CProjectileDataWithDirectionForce& ballThrow);

    void PutInHand(Ref<SceneObject> hand, Vec3 offset = Vec3(0)); // it stays there, whatever the hand does
    void LeaveToPhysics();

    // Older names, which nothing here calls
    void ResetToPreviousPosition();

protected:
    void Awake() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    void ShowTrail(bool isOn, float seconds);
    void ReplayBoundariesFaster(float seconds) const;
};
