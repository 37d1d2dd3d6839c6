// The ball's module: creates the ball, updates it and detects contact with the bat. It also judges each delivery: wide, bouncer
// above the shoulder, leg before wicket.
#pragma once
#include "match/CBaseModuleHandler.h"

class CBall;
class CBallFSM;
class CBallShadow;
class CBallTimingPositionHandler;
enum class CBallModuleHandler_eLBWStates;
enum class CBallState_StateEvents;

struct CProjectileXMLData { // a row of the table that gives a throw's speed by its distance
    float m_RunOutGravity = 0, m_NormalGravity = 0, m_RunOutThrowSpeed = 0, m_NormalThrowSpeed = 0; // speeds in km/h
    float m_From = 0, m_To = 0; // the distance in metres for which this row holds
};

class CBallModuleHandler : public CBaseModuleHandler {
public:
    using eLBWStates = CBallModuleHandler_eLBWStates;
    static constexpr float DefaultVerticalBounceFactor = 0.3f, DefaultSpeedFactor = 0.9f;

    Ref<CBallFSM> BallFSM;
    Ref<SceneObject> m_ballHolder;
    Ref<CBall> m_ball;
    Ref<CBallShadow> BallShadow;
    std::string itemXMLFile; // text of the table of throws; if empty, the game's own file is read
    std::vector<CProjectileXMLData> m_listOfProjectileData;
    float m_BounceFactorThirdProjectile =
        DefaultVerticalBounceFactor; // the share of vertical speed that a hit ball keeps at each bounce
    // the share of horizontal speed that a hit ball keeps at each bounce, until it rolls
    float m_SpeedFactorThirdProjectile = DefaultSpeedFactor;
    std::shared_ptr<CBallTimingPositionHandler> BallTimingPositionHandler;
    // Limits for wides, in metres. `m_wideX` is for a right-handed striker, and mirrored for a left-handed one.
    float m_wideX = -1.25f, m_wicketOnLegX, m_wicketOnOffX, m_decentDistance = 1;

    CBallModuleHandler();
    Ref<CBall> Ball() const { return m_ball; }

    // Defined in CBallModuleHandler.cpp: creation, states, contact with the bat
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override { return CreateBall(); }
    Routine SetupAvatarForNets() override { return CreateBall(); }
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void ChangeStateTo(CBallState_StateEvents a_event);
    void ChangeStateTo(CBallState_StateEvents a_event, Ref<SceneObject> a_parent);
    bool IsBallInBowlingState() const;
    bool CheckIfBallInBowlersHand() const;
    void Reparent();
    void BallHit(); // lets the ball fly from the bat
    bool IsPracticeHitFinished(Vec3& previousPosition) const;
    void InvokeSetTrailRenderer();
    void BallTrailWhileBowling(bool isOn);
    void EnableShadow();
    void DisableShadow();
    // Called when the striker has chosen a shot. Unless the coach assists, the circle around the ball then keeps its colour.
    void ShotSelected();
    // The bat has come down to the ball: called by the event of this name in the stroke's animation clip. The tap on the button
    // has already decided whether they meet, in `CGameModuleHandler::BallInBatZone`.
    void BallInBatZone();
    void ProcessBallInBatZone(bool isBallInBowlingState, Vec3 ball, Vec3 batsman, Vec3 ballAtStumps);
    void LoadProjectileData();
    // sets `speed` and `gravity` to 0 if the table of throws has no row for the distance
    void GetProjectileSpeedAndGravity(float distance, bool isRunOut, float& speed, float& gravity) const;
    static Vec3 CalculateShotDirection(float x, float z, float elevation);

    // Defined in CBallModuleHandler_Rules.cpp: wide balls, bouncers, leg before wicket
    void CheckIfWideBall(Vec3 ball, Vec3 batsman, Vec3 ballAtStumps);
    bool IsWideBallByPosition(Vec3 ball, Vec3 batsman, Vec3 ballAtStumps) const;
    void CheckIfBouncerBall();
    eLBWStates CheckForLBW();

private:
    Routine CreateBall();
    void DestroyBall();
    bool IsWaitingForBall() const; // true in a multiplayer match until the ball has been created
    void CallWide();
};
