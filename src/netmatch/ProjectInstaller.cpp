/*
 * Builds what a match shares: the signal bus, the configuration tables and the logic that works on
 * them. Awake creates them in order of dependence, since the logic objects receive tables loaded
 * earlier. Other code reaches them through `Get`, which works only after Awake has set the current
 * installer. Start then passes the finished bus to the toasts.
 */
#include "netmatch/ProjectInstaller.h"

#include "foundation/UIToast.h"
#include "netmatch/Signals.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace tAvmo::CricketGame {
DESCRIBE(ProjectInstaller)

namespace {
// The installer whose Awake ran last is the one in use.
Ref<ProjectInstaller> CurrentInstaller;
// Calls the bus once for each listed type, so a new signal only has to be added to a list in
// Awake.
template <class... S> void DeclareSignals(SignalBus& bus) { (bus.DeclareSignal<S>(), ...); }
template <class T> std::shared_ptr<const T> LoadTable(const char* name) {
    const auto table = Load<T>(std::string("NetMatch/") + name);
    // A missing table stops the setup at once with its name in the message, instead of leaving a
    // null pointer to be met during play.
    return table ? table : throw std::runtime_error(std::string("the match has no table ") + name);
}
} // namespace

ProjectInstaller& ProjectInstaller::Get() { return *CurrentInstaller; }

void ProjectInstaller::Awake() {
    using namespace Data::Scriptables;
    using namespace Data::Tables;
    CurrentInstaller = this;
    Signals = std::make_shared<SignalBus>();
    DeclareSignals<MatchmakingStartSignal, MatchmakingDoneSignal, RoomCancelledSignal, StartMatchSignal, CoinTossStartSignal,
                   CoinTossResultSignal, CoinTossDoneSignal, MatchOverSignal, BowlerReleasedBallSignal, BallBatHitHappenedSignal,
                   KeeperCaughtBallSignal, FielderCaughtBallSignal, FielderThrewBallAtStumpsSignal, KeeperReceivedBallSignal,
                   BowlerReceivedBallSignal, FielderPresetChangedSignal, ServerStrikerMoveSignal>(*Signals);
    DeclareSignals<StrikerInputSignal, StrikerInputUpdatedSignal, StrikerMoveLeftSignal, StrikerMoveRightSignal,
                   BatsmanRunInputSignal, BatsmanRunCancelInputSignal, BowlerInputUpdatedSignal, BowlerInputFinishedSignal,
                   ClientInningsSummaryClosedSignal>(*Signals);

    // These tables must be loaded before the logic objects below: a pointer passed on before its
    // table is loaded would still be null.
    Field = LoadTable<FieldConfig>("Field");
    Pitch = LoadTable<PitchConfig>("Pitch");
    Ball = LoadTable<BallConfig>("Ball");
    Positions = LoadTable<InitialPositionsConfig>("InitialPositions");
    BowlerAnims = LoadTable<BowlerAnimConfig>("BowlerAnims");
    BatsmanAnimations = LoadTable<BatsmanAnimationData>("BatsmanAnimations");
    // The tables passed here are not kept as members; code that needs a team or player asks
    // `Teams`.
    Teams = std::make_shared<Data::Teams>(LoadTable<TeamDataConfig>("TeamData"), LoadTable<PlayerDataConfig>("PlayerData"),
                                          LoadTable<PlayerAttributesConfig>("PlayerAttributes"));
    FielderPresets = std::make_shared<Data::FielderPresets>(LoadTable<FielderPresetsConfig>("FielderPresets"),
                                                            LoadTable<FielderPositionsConfig>("FielderPositions"));
    // Bowling, batting and fielding all receive the same pitch table, so they agree on its
    // measurements.
    Bowling = std::make_shared<GameLogic::BowlingLogic>(Pitch, LoadTable<BowlingConfig>("Bowling"), BowlerAnims, Ball);
    Batting = std::make_shared<GameLogic::BattingLogic>(LoadTable<BattingConfig>("Batting"),
                                                        LoadTable<StrikerGridRegionsConfig>("StrikerGrid"),
                                                        LoadTable<StrikerTimeRegionsConfig>("StrikerTiming"), Pitch);
    Fielding = std::make_shared<GameLogic::FieldingLogic>(Pitch);
}
void ProjectInstaller::Start() {
    // Reaches the toasts that exist at this moment. One created later must be given the bus by its
    // creator.
    for (const auto& toast : FindAllInScenes<UIToast>()) toast->Construct(Signals);
}
} // namespace tAvmo::CricketGame
