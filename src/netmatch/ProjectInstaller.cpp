#include "netmatch/ProjectInstaller.h"

#include "foundation/UIToast.h"
#include "netmatch/Signals.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace tAvmo::CricketGame {
DESCRIBE(ProjectInstaller)

namespace {
Ref<ProjectInstaller> Installed;
template <class... S> void Declare(SignalBus& bus) { (bus.DeclareSignal<S>(), ...); }
template <class T> std::shared_ptr<const T> Table(const char* name) {
    const auto table = Load<T>(std::string("NetMatch/") + name);
    return table ? table : throw std::runtime_error(std::string("the match has no table ") + name);
}
} // namespace

ProjectInstaller& ProjectInstaller::Get() { return *Installed; }

void ProjectInstaller::Awake() {
    using namespace Data::Scriptables;
    using namespace Data::Tables;
    Installed = this;
    Signals = std::make_shared<SignalBus>();
    Declare<MatchmakingStartSignal, MatchmakingDoneSignal, RoomCancelledSignal, StartMatchSignal, CoinTossStartSignal,
            CoinTossResultSignal, CoinTossDoneSignal, MatchOverSignal, BowlerReleasedBallSignal, BallBatHitHappenedSignal,
            KeeperCaughtBallSignal, FielderCaughtBallSignal, FielderThrewBallAtStumpsSignal, KeeperReceivedBallSignal,
            BowlerReceivedBallSignal, FielderPresetChangedSignal, ServerStrikerMoveSignal>(*Signals);
    Declare<StrikerInputSignal, StrikerInputUpdatedSignal, StrikerMoveLeftSignal, StrikerMoveRightSignal, BatsmanRunInputSignal,
            BatsmanRunCancelInputSignal, BowlerInputUpdatedSignal, BowlerInputFinishedSignal, ClientInningsSummaryClosedSignal>(
        *Signals);

    Field = Table<FieldConfig>("Field");
    Pitch = Table<PitchConfig>("Pitch");
    Ball = Table<BallConfig>("Ball");
    Positions = Table<InitialPositionsConfig>("InitialPositions");
    BowlerAnims = Table<BowlerAnimConfig>("BowlerAnims");
    BatsmanAnimations = Table<BatsmanAnimationData>("BatsmanAnimations");
    Teams = std::make_shared<Data::Teams>(Table<TeamDataConfig>("TeamData"), Table<PlayerDataConfig>("PlayerData"),
                                          Table<PlayerAttributesConfig>("PlayerAttributes"));
    FielderPresets = std::make_shared<Data::FielderPresets>(Table<FielderPresetsConfig>("FielderPresets"),
                                                            Table<FielderPositionsConfig>("FielderPositions"));
    Bowling = std::make_shared<GameLogic::BowlingLogic>(Pitch, Table<BowlingConfig>("Bowling"), BowlerAnims, Ball);
    Batting =
        std::make_shared<GameLogic::BattingLogic>(Table<BattingConfig>("Batting"), Table<StrikerGridRegionsConfig>("StrikerGrid"),
                                                  Table<StrikerTimeRegionsConfig>("StrikerTiming"), Pitch);
    Fielding = std::make_shared<GameLogic::FieldingLogic>(Pitch);
}
void ProjectInstaller::Start() {
    for (const auto& toast : FindAll<UIToast>()) toast->Construct(Signals);
}
} // namespace tAvmo::CricketGame
