// The ball, one for the whole match.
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
    static Listeners<> OnTriggeredByInnerCircle; // raised when a ball that was hit leaves the inner circle of the field
    Ref<CProjectile> m_projectile;
    Ref<CBowlingSimulation> m_bowlingSimulation;
    Vec3 m_vecPreviousPosition{0}; // position at the end of the previous frame
    bool m_bBallHitAI = false;     // true once the AI's batsman has started the shot
    Ref<Body> m_rigidBody;
    Ref<SphereCollider> m_collider;
    float m_TrailTime = 0.1f;
    bool IsPerfectlyHit = false; // a perfectly hit ball has a longer, golden trail
    Ref<SceneObject> m_circle;   // shown around a delivery; its colour helps the user to time the shot
    bool AllowColorChange = false;
    Ref<Trail> TrailRenderer;
    CHitRegionInUse_ShotData m_ShotData;
    Vec3 m_SwipeDirection{0};
    float m_Magnitude = 0, m_ElevationAngle = 0; // speed of the shot in metres a second; elevation in degrees
    bool m_bBallHitAIDirection = false;          // true once the AI's batsman has chosen a shot for this delivery
    Ref<Renderer> m_CircleRenderer;

    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void StartSimulation(); // called when the bowler releases the ball
    void PlayShotInitiated();
    void PlayShot(Vec3 ballPosition);
    void SetShotDirection(Vec3 direction);
    void SetHitRegionOutputValueForEdgesMissedShotsAndShots();
    void BallTrailWhileBowling(bool isOn);
    void SetTrailRenderer(bool isOn);
    void EnableCircle();
    void DisableCircle();
    void RotateCircleToFaceCamera();
    void SetCircleColor(Colour colour);
    void DisableColorChange();
    void StartProjectileToReachWicketKeeper(const CProjectileDataWithDirectionElevation& shot);
    void StartProjectileToReachWicketKeeper(const CProjectileDataWithDirectionForce& ballThrow);

    // attaches the ball to the hand at a fixed offset, and turns physics off
    void AttachToHand(Ref<SceneObject> hand, Vec3 offset = Vec3(0));
    void EnablePhysics();

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility. Defined in src/older.
    void ResetToPreviousPosition();
    void BallHit(int);

protected:
    void Awake() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    void ShowTrail(bool isOn, float seconds);
    void SpeedUpBoundaryReplay(float frameSeconds) const;
};
