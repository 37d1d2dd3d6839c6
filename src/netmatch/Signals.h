// The signals by which the objects of the one-over online match inform each other.
#pragma once
#include "netmatch/BallTrajectory.h"
#include "netmatch/BowlingLogic.h"

namespace tAvmo::CricketGame {
struct MatchmakingStartSignal {};
struct MatchmakingDoneSignal {};
struct RoomCancelledSignal {};
struct StartMatchSignal {};
struct CoinTossStartSignal {};
struct CoinTossResultSignal {
    bool IsMasterBatting = false;
};
struct CoinTossDoneSignal {};
// The reason is empty if the match was played to its end.
struct MatchOverSignal {
    std::string Reason;
};

struct BowlerReleasedBallSignal {
    Vec3 BallReleasePosition{0};
    GameLogic::BowlerInput Input;
};
struct BallBatHitHappenedSignal {
    float BatHitTime = 0; // seconds since the start of the ball's path
    Vec3 BallVelocity{0};
};
struct KeeperCaughtBallSignal {};
struct FielderCaughtBallSignal {
    Ref<Entities::PlayerEntity> Fielder, Striker;
    GameLogic::BallTrajectoryArc CatchArc;
};
struct FielderThrewBallAtStumpsSignal {
    GameLogic::BallTrajectoryArc ThrowArc;
};
struct KeeperReceivedBallSignal {};
struct BowlerReceivedBallSignal {};
struct FielderPresetChangedSignal {
    std::string PresetKey;
};
struct ServerStrikerMoveSignal {
    int Direction = 0; // -1 or 1: a step towards negative or positive x
};

// Signals of the simple controls and panels. The match itself does not react to them.
struct StrikerInputSignal {
    bool IsGroundShot = false;
    float ShotDirection = 0; // 0 to 1 for a full turn, beginning with a shot straight back past the bowler
};
struct StrikerInputUpdatedSignal {
    float ShotDirection = 0;
};
struct StrikerMoveLeftSignal {};
struct StrikerMoveRightSignal {};
struct BatsmanRunInputSignal {};
struct BatsmanRunCancelInputSignal {};
struct BowlerInputUpdatedSignal {
    GameLogic::BowlerInput Input;
};
struct BowlerInputFinishedSignal {
    GameLogic::BowlerInput Input;
};
struct ClientInningsSummaryClosedSignal {};
} // namespace tAvmo::CricketGame
