// Everybody reaches the ball through here. It also umpires each delivery: wide, too high, leg before.
#pragma once
#include "match/CBaseModuleHandler.h"

class CBall;
class CBallFSM;
class CBallShadow;
class CBallTimingPositionHandler;
enum class CBallModuleHandler_eLBWStates;
enum class CBallState_StateEvents;

struct CProjectileXMLData { // how fast to throw over a distance
    float m_RunOutGravity = 0, m_NormalGravity = 0, m_RunOutThrowSpeed = 0, m_NormalThrowSpeed = 0; // km/h
    float m_From = 0, m_To = 0;                                                                     // metres
};

class CBallModuleHandler : public CBaseModuleHandler {
public:
    using eLBWStates = CBallModuleHandler_eLBWStates;
    static constexpr float DefaultBounceFactor = 0.3f, DefaultSpeedFactor = 0.9f;

    Ref<CBallFSM> BallFSM;
    Ref<SceneObject> m_ballHolder;
    Ref<CBall> m_ball;
    Ref<CBallShadow> BallShadow;
    std::string itemXMLFile; // replaces the game's own table of throws
    std::vector<CProjectileXMLData> m_listOfProjectileData;
    float m_BounceFactorThirdProjectile = DefaultBounceFactor; // of its vertical speed a hit ball keeps so much at a bounce
    float m_SpeedFactorThirdProjectile = DefaultSpeedFactor;   // and so much along the ground, until it rolls
    std::shared_ptr<CBallTimingPositionHandler> BallTimingPositionHandler;
    // For a right-handed striker; a left-handed one has them mirrored
    float m_wideX = -1.25f, m_wicketOnLegX, m_wicketOnOffX, m_decentDistance = 1;

    CBallModuleHandler();
    Ref<CBall> Ball() const { return m_ball; }

    // CBallModuleHandler.cpp: its life, its state, the bat zone
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override { return MakeBall(); }
    Routine SetupAvatarForNets() override { return MakeBall(); }
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void RevokeAllInvokes() override;
    void ChangeStateTo(CBallState_StateEvents a_event);
    void ChangeStateTo(CBallState_StateEvents a_event, Ref<SceneObject> a_parent);
    bool IsBallInBowlingState() const;
    bool CheckIfBallInBowlersHand() const;
    void Reparent();
    void BallHit();
    bool HasHitBallEnded(Vec3& before) const;
    void InvokeSetTrailRenderer();
    void BallTrailWhileBowling(bool isOn);
    void EnableShadow();
    void DisableShadow();
    void ShotSelected(); // the ball's colour stands still
    void BallInBatZone();
    void ProcessBallInBatZone(bool isBallInBowlingState, Vec3 ball, Vec3 batsman, Vec3 ballAtStumps);
    void LoadProjectileData();
    void GetProjectileSpeedAndGravity(float distance, bool isRunOut, float& speed, float& gravity) const; // 0 beyond the table
    static Vec3 CalculateShotDirection(float x, float z, float elevation);

    // CBallModuleHandler_Rules.cpp
    void CheckIfWideBall(Vec3 ball, Vec3 batsman, Vec3 ballAtStumps);
    bool IsWideBallByPosition(Vec3 ball, Vec3 batsman, Vec3 ballAtStumps) const;
    void CheckIfBouncerBall();
    eLBWStates CheckForLBW();

private:
    Routine MakeBall();
    void RemoveBall();
    bool IsWaitingForBall() const; // of a one-against-one match
    void CallWide();
};
