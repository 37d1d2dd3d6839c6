// What happens in the match between two devices, told to whoever needs to know.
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
struct MatchOverSignal { // played to its end, or cut short: then it says why
    std::string Reason;
};

struct BowlerReleasedBallSignal {
    Vec3 BallReleasePosition{0};
    GameLogic::BowlerInput Input;
};
struct BallBatHitHappenedSignal {
    float BatHitTime = 0; // seconds into the ball's way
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
    int Direction = 0; // across the crease
};

// Said by the plain panels
struct StrikerInputSignal {
    bool IsGroundShot = false;
    float ShotDirection = 0; // a share of a full turn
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
