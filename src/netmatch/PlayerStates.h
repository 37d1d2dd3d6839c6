// The states that a cricketer in the one-over online match can be in.
#pragma once
#include "netmatch/BallEntity.h"
#include "netmatch/BowlerAnim.h"
#include "netmatch/BowlingLogic.h"
#include "netmatch/FieldingLogic.h"
#include "netmatch/KeeperLogic.h"
#include "netmatch/PlayerEntity.h"

// A declaration is enough here, because the header only holds a pointer to the bus.
class SignalBus;

namespace tAvmo::CricketGame::Entities::States {
using PlayerType = Data::PlayerType;

// Declares a state in which the player only stands and plays one animation.
#define STANDING_STATE(State, Role)                                                                                              \
    struct State : PlayerEntityState {                                                                                           \
        static constexpr const char* Name = #State;                                                                              \
        static constexpr auto Type = PlayerType::Role;                                                                           \
        using PlayerEntityState::PlayerEntityState;                                                                              \
        void OnEnter() override;                                                                                                 \
    }

// The macro makes `Name` from the class name. For batsmen it is also the key in the animation
// table, so renaming such a class means changing the table as well.
STANDING_STATE(StrikerIdleState, Batsman);
// The striker waits for the ball, and steps sideways when the user moves him.
class StrikerAlertState : public PlayerEntityState {
public:
    // `PlayerEntity::ChangeStateTo` needs `Name` and `Type` in every state that it creates: the
    // name goes into the log and the object's name, the type to both devices.
    static constexpr const char* Name = "StrikerAlertState";
    static constexpr auto Type = PlayerType::Batsman;
    // One step takes the striker 12.5 cm in half a second, multiplied by the direction in the
    // signal.
    static constexpr float MoveByMeters = 0.125f, SidestepSeconds = 0.5f;
    using PlayerEntityState::PlayerEntityState;
    void OnEnter() override;
    void OnTick(float deltaTime) override;
    void OnExit() override;

private:
    // Both are set anew by each move signal and mean nothing before the first one.
    Vec3 MoveStart{0}, MoveEnd{0};
    // The elapsed time goes on counting after a step; only its comparison with the duration tells
    // whether the striker is still moving.
    float MoveDuration = 0, ElapsedMoveTime = 0;
    // A shared pointer, so that the state can still unsubscribe while the scene is being destroyed.
    std::shared_ptr<SignalBus> Signals;
    // Valid from `OnEnter` to `OnExit`.
    int MoveSubscriptionId = 0;
};
STANDING_STATE(NonStrikerIdleState, Batsman);
STANDING_STATE(NonStrikerAlertState, Batsman);
STANDING_STATE(BatsmanIdleState, Batsman);
class BatsmanRunState : public PlayerEntityState {
public:
    static constexpr const char* Name = "BatsmanRunState";
    static constexpr auto Type = PlayerType::Batsman;
    // In metres per second: a run of 11 m takes 2 s.
    static constexpr float m_RunSpeed = 5.5f;
    // The start and the duration are taken from the batsman's position at this moment, so create
    // the state only when the run begins.
    BatsmanRunState(PlayerEntity& batsman, Vec3 runToPos);
    void OnEnter() override;
    void OnTick(float deltaTime) override;
    // Goes by time, not by position; `OnTick` then puts him on the target itself.
    bool IsCompleted() const { return DurationLerp() >= 1; }
    // True if the batsman has reached the crease at the end he runs to, where he can no longer be run out.
    bool HasReachedCrease(float crease) const;

private:
    // The base class is initialised before these members, so its duration has to be computed from
    // the constructor's arguments.
    Vec3 Start, RunToPos;
};

class BowlerIdleState : public PlayerEntityState {
public:
    static constexpr const char* Name = "BowlerIdleState";
    static constexpr auto Type = PlayerType::Bowler;
    // No duration is passed, so the bowler waits until another state replaces this one.
    BowlerIdleState(PlayerEntity& bowler, Data::BowlerAnim runUp) : PlayerEntityState(bowler), RunUp(runUp) {}
    void OnEnter() override;

private:
    Data::BowlerAnim RunUp;
};
class BowlerBowlingState : public PlayerEntityState {
public:
    static constexpr const char* Name = "BowlerBowlingState";
    static constexpr auto Type = PlayerType::Bowler;
    // The state lasts for the whole movement, including the steps after the release, and not just
    // until the ball leaves the hand.
    BowlerBowlingState(PlayerEntity& bowler, GameLogic::BowlerInput input, Data::BowlerAnim runUp)
        : PlayerEntityState(bowler, runUp.Duration), Input(input), RunUp(runUp) {}
    void OnEnter() override;
    void OnTick(float deltaTime) override;

private:
    // Kept unchanged during the run-up and handed over with the release signal.
    GameLogic::BowlerInput Input;
    Data::BowlerAnim RunUp;
};

// The player runs to the point where a throw lands, in a quarter of the time that the ball needs.
class InterceptThrownBallState : public PlayerEntityState {
public:
    // Takes the duration and the landing point from the throw at once and keeps no reference to
    // it.
    InterceptThrownBallState(PlayerEntity& player, const GameLogic::BallTrajectoryArc& thrown);
    void OnEnter() override;
    void OnTick(float deltaTime) override;

protected:
    // Called once, when the throw's time is over. Each role fires its own signal here, so the
    // receiver knows who has the ball.
    virtual void OnBallReceived() = 0;
    Vec3 Start, End;
};
struct BowlerInterceptThrownBallState : InterceptThrownBallState {
    static constexpr const char* Name = "BowlerInterceptThrownBallState";
    static constexpr auto Type = PlayerType::Bowler;
    using InterceptThrownBallState::InterceptThrownBallState;
    void OnBallReceived() override;
};
struct KeeperInterceptThrownBallState : InterceptThrownBallState {
    static constexpr const char* Name = "KeeperInterceptThrownBallState";
    static constexpr auto Type = PlayerType::WicketKeeper;
    using InterceptThrownBallState::InterceptThrownBallState;
    void OnBallReceived() override;
};

class FielderIdleState : public PlayerEntityState {
public:
    static constexpr const char* Name = "FielderIdleState";
    // The enum has no value for a fielder. Entering this state sets the type in the player's
    // record to AllRounder, whatever role he was loaded with.
    static constexpr auto Type = PlayerType::AllRounder;
    // `lookAt` is a point in the scene, but `position` is in plan view, with z as its second
    // coordinate.
    FielderIdleState(PlayerEntity& fielder, Vec3 lookAt, Vec2 position)
        : PlayerEntityState(fielder), LookTarget(lookAt), Position(position) {}
    void OnEnter() override;

private:
    Vec3 LookTarget;
    Vec2 Position;
};
class FielderAlertState : public PlayerEntityState { // the fielder walks a little towards the striker during the run-up
public:
    static constexpr const char* Name = "FielderAlertState";
    static constexpr auto Type = PlayerType::AllRounder;
    // This is a slow walk of 0.4 m/s.
    static constexpr float m_MoveDuration = 1.5f, m_MoveDistance = 0.6f;
    explicit FielderAlertState(PlayerEntity& fielder);
    void OnEnter() override;
    void OnTick(float deltaTime) override;

private:
    // `Start` must stay declared before `End`, whose initial value is computed from it.
    Vec3 Start, End;
};
class FielderInterceptBallState : public PlayerEntityState {
public:
    static constexpr const char* Name = "FielderInterceptBallState";
    static constexpr auto Type = PlayerType::AllRounder;
    // The arc index in `result` must belong to this same `trajectory`.
    FielderInterceptBallState(PlayerEntity& fielder, const GameLogic::FielderIntercept& result,
                              const GameLogic::BallTrajectory& trajectory);
    void OnEnter() override;
    void OnTick(float deltaTime) override;

private:
    // A copy, so the trajectory need not outlive the constructor. It must stay above `CatchPoint`,
    // which is computed from it.
    GameLogic::BallTrajectoryArc CatchArc;
    Vec3 Start, CatchPoint;
    // Counted from the start of the state, like the catch time that is its duration.
    float SecondsToReachBall;
};
class FielderThrowBallState : public PlayerEntityState {
public:
    static constexpr const char* Name = "FielderThrowBallState";
    static constexpr auto Type = PlayerType::AllRounder;
    // The delay is the state's whole duration, so the throw also ends it.
    static constexpr float ThrowDelay = 0.5f, ThrowBallSpeed = 40.27778f; // m/s, which is 145 km/h
    FielderThrowBallState(PlayerEntity& player, Ref<BallEntity> ball, Vec3 throwTo)
        : PlayerEntityState(player, ThrowDelay), Ball(ball), ThrowTarget(throwTo) {}
    void OnEnter() override;
    void OnTick(float deltaTime) override;

private:
    Ref<BallEntity> Ball;
    // Used twice: the fielder turns to it on entry, and the ball is launched at it after the
    // delay.
    Vec3 ThrowTarget;
};

// Entering this state also moves the keeper back to his configured place, besides starting the
// animation.
STANDING_STATE(KeeperIdleState, WicketKeeper);
class KeeperInterceptState : public PlayerEntityState {
public:
    static constexpr const char* Name = "KeeperInterceptState";
    static constexpr auto Type = PlayerType::WicketKeeper;
    KeeperInterceptState(PlayerEntity& keeper, const GameLogic::KeeperBallInterceptResult& result);
    void OnEnter() override;
    void OnTick(float deltaTime) override;

private:
    // Both lie on the ground, however high the catch is.
    Vec3 Start, End;
};
} // namespace tAvmo::CricketGame::Entities::States
