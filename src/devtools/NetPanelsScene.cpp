// Tries out the plain panels of the match between two devices by playing one over on a single device. The ball's path is
// calculated as in the real match and seen from above. ./play --scene tests/scenes/NetPanels
#include <fmt/format.h>

#include "netmatch/InningsData.h"
#include "netmatch/PlainControls.h"
#include "netmatch/PlainPanels.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "netmatch/UIInningsSummary.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

namespace tAvmo::CricketGame {
using GameLogic::BowlerInput;

// Plays one over with the plain panels, where one user bowls and bats. Input comes in two ways, as
// signals on the bus and as callbacks of the views, and `Start` leads both to the same methods.
// `Bowl` calculates a path, `PlayShot` may replace it, and `Update` moves the ball along it and
// decides when the ball is over. `EndBall` then books the runs, and shows the summary once the
// over is complete. `IsBallInPlay` and `IsBallHit` decide which input counts, and
// `ShowBothLineUps` has to run before `ToTheMiddle`.
class NetPanelsScene : public Behaviour {
public:
    Ref<SceneObject> Matches, Sides, Players, Middle, End; // the steps of the match, of which one is shown at a time
    Ref<GameUI::UIMatchList> List;
    Ref<GameUI::UIMatchSetup> SetUp;
    Ref<GameUI::UIPlayerLineup> BattingSide, BowlingSide;
    Ref<GameUI::UIScoreHUD> Runs;
    Ref<GameUI::UIScoreHud> Score;
    Ref<GameUI::UIInningsSummary> Summary;
    std::vector<Ref<BattingControls>> Bats; // the batting controls of `BySignals` and `ByCalls`
    Ref<Match::Batting::BattingInputView> BattingView;
    Ref<Match::Bowling::BowlingInputView> BowlingView;
    Ref<Rectangle> Ball, Striker;
    Ref<Label> Said, Planned;            // `Said` reports what happens to the ball, `Planned` the speed of the next delivery
    Ref<SceneObject> BySignals, ByCalls; // two variants of the input panels: one sends signals, the other calls functions

    void ToTheMiddle(); // starts the only over
    void ShowSignals(bool areShown) { BySignals->SetActive(areShown); }
    void ShowCalls(bool areShown) { ByCalls->SetActive(areShown); }

protected:
    void Start() override;
    void Update() override;

private:
    // Both in seconds. After a hit, two runs of 3.2 s fit into the 8 s, and a third that begins
    // before the limit may still be finished, because `Update` doesn't end a ball during a run.
    static constexpr float SecondsPerRun = 3.2f, BallTimeout = 8;
    static constexpr uint32_t OpponentTeamId = 40010;
    void ShowMatchStep(const Ref<SceneObject>& step);
    void ShowTeamChoice(const std::string& match, bool isCreator);
    void ShowBothLineUps();
    void ShowPlannedSpeed(const BowlerInput& input);
    void Bowl(const BowlerInput& input);
    void PlayShot(bool isGroundShot, float direction);
    void MoveStriker(int direction);
    void StartOrCancelRun(bool isRunning);
    void EndBall(int runs);
    void ShowScore();

    // Filled by `ShowBothLineUps`. The first bowler bowls the whole over, and the first two
    // batsmen are the pair in the middle.
    std::vector<Data::PlayerAndAttributes> Batsmen, Bowlers;
    // Empty until the line-ups are shown. `ToTheMiddle`, `Bowl`, `EndBall` and `ShowScore` use it
    // without a test.
    std::optional<InningsData> Innings;
    GameLogic::BallTrajectory Trajectory;
    // Built on `Trajectory`, so it has to be declared after it. A new ball is assigned to that
    // same object, and the sampler is then reset.
    GameLogic::StateTimelineSampler<GameLogic::BallTrajectoryArc> TrajectorySampler{Trajectory};
    Vec2 StrikerPosition{0};
    // 0 or 1, a place in `Batsmen`. The other batsman is `1 - StrikerIndex`.
    size_t StrikerIndex = 0;
    // `HasSwungBat` allows one stroke per ball and keeps its value until the next delivery, while
    // the other two are cleared when the ball ends.
    bool IsBallInPlay = false, HasSwungBat = false, IsBallHit = false;
    std::optional<float> SecondsSinceBatsmenStartedRun; // empty while the batsmen are not running
    int CompletedRuns = 0;
};
DESCRIBE(NetPanelsScene, Matches, Sides, Players, Middle, End, List, SetUp, BattingSide, BowlingSide, Runs, Score, Summary, Bats,
         BattingView, BowlingView, Ball, Striker, Said, Planned, BySignals, ByCalls)
DESCRIBE_ACTIONS(NetPanelsScene, ToTheMiddle, ShowSignals, ShowCalls)

void NetPanelsScene::Start() {
    auto& bus = *ProjectInstaller::Get().Signals;
    // The signal type is deduced from the parameter of the function. That works only with a
    // `std::function`, not with a bare lambda, hence the wrapping in each call below.
    const auto on = [&]<class S>(std::function<void(const S&)> call) { bus.Subscribe<S>(std::move(call)); };
    on(std::function([this](const StartMatchSignal&) { ShowBothLineUps(); }));
    on(std::function([this](const RoomCancelledSignal&) { ShowMatchStep(Matches); }));
    on(std::function([this](const ClientInningsSummaryClosedSignal&) { ShowMatchStep(Matches); }));
    on(std::function([this](const BowlerInputUpdatedSignal& signal) { ShowPlannedSpeed(signal.Input); }));
    on(std::function([this](const BowlerInputFinishedSignal& signal) { Bowl(signal.Input); }));
    on(std::function([this](const StrikerInputSignal& signal) { PlayShot(signal.IsGroundShot, signal.ShotDirection); }));
    on(std::function([this](const StrikerMoveLeftSignal&) { MoveStriker(-1); }));
    on(std::function([this](const StrikerMoveRightSignal&) { MoveStriker(1); }));
    on(std::function([this](const BatsmanRunInputSignal&) { StartOrCancelRun(true); }));
    on(std::function([this](const BatsmanRunCancelInputSignal&) { StartOrCancelRun(false); }));
    // The views of the second variant call the same methods directly, so both variants follow the
    // same rules.
    BattingView->OnShot = [this](bool isGroundShot, float direction) { PlayShot(isGroundShot, direction); };
    BattingView->OnRun = [this] { StartOrCancelRun(true); };
    BattingView->OnCancelRun = [this] { StartOrCancelRun(false); };
    BattingView->OnMoveSideways = [this](int direction) { MoveStriker(direction); };
    BowlingView->OnDoBowling = [this](const BowlerInput& input) { Bowl(input); };

    List->JoinRequested.Add(this, [this](const std::string& match) { ShowTeamChoice(match, false); });
    List->MatchCreationRequested.Add(this, [this] { ShowTeamChoice("Your match", true); });
    List->SetMatchList({"An over before tea", "Beginners", "The long evening"});
    ShowMatchStep(Matches);
}

// --- From the list of matches to the first ball

void NetPanelsScene::ShowMatchStep(const Ref<SceneObject>& step) {
    // Shows the one step and hides the other four. An object that isn't among the five would leave
    // all of them hidden.
    for (const auto& one : {Matches, Sides, Players, Middle, End}) one->SetActive(one == step);
}
// In a real match, only its creator has a start button. Here one user plays both sides, so the button is always shown.
void NetPanelsScene::ShowTeamChoice(const std::string& match, bool isCreator) {
    ShowMatchStep(Sides);
    // The user's side starts with team 40009, one below the opponent. `ShowBothLineUps` asks the
    // panel again for the team that is then set.
    SetUp->SetLocal(match, OpponentTeamId - 1, true);
    SetUp->SetOpponentTeam(OpponentTeamId);
    // In a match that the user joins, the opponent counts as ready, and in one that the user
    // creates, as not yet ready.
    SetUp->SetOpponentReady(!isCreator);
}
void NetPanelsScene::ShowBothLineUps() {
    const auto& teams = *ProjectInstaller::Get().Teams;
    const uint32_t own = SetUp->LocalTeamId();
    Data::PlayerAndAttributes keeper;
    Batsmen = teams.GetBattingLineup(own);
    Bowlers = teams.GetBowlingLineupAndKeeper(OpponentTeamId, keeper);
    // The bowling team comes first, then the batting team. A new object replaces the innings of an
    // earlier match, so its runs and balls don't carry over.
    Innings.emplace(teams.GetTeam(OpponentTeamId), teams.GetTeam(own));
    ShowMatchStep(Players);
    // The panels take the plain player records. The attributes stay in `Batsmen` and `Bowlers`,
    // where the calculation of each ball needs them.
    const auto records = [](const std::vector<Data::PlayerAndAttributes>& players) {
        std::vector<Data::PlayerData> list;
        for (const auto& player : players) list.push_back(player.Player);
        return list;
    };
    BattingSide->ShowBattingLineup(records(Batsmen));
    BowlingSide->ShowBowlingLineup(records(Bowlers));
    Score->m_BattingTeam->Text = teams.GetTeam(own).ShortName;
    Score->m_BowlingTeam->Text = teams.GetTeam(OpponentTeamId).ShortName;
}
// Needs the line-ups, as it takes the first bowler from the list and starts the over in `Innings`.
void NetPanelsScene::ToTheMiddle() {
    Innings->NewOver(Bowlers.front().Player);
    StrikerIndex = 0;
    StrikerPosition = ProjectInstaller::Get().Positions->StrikerRHPosition();
    Said->Text = "Bowl, and play the ball when it gets there";
    // Has to be false before `StartOrCancelRun`, which then switches off the shot input as well as
    // both run buttons.
    IsBallInPlay = false;
    ShowMatchStep(Middle);
    StartOrCancelRun(false);
    ShowScore();
}

// --- A ball

void NetPanelsScene::ShowPlannedSpeed(const BowlerInput& input) {
    // Before the line-ups are known, a bowler with default attributes stands in. The conditional
    // yields a copy, which the reference keeps alive to the end of the method.
    const auto& bowler = Bowlers.empty() ? Data::PlayerAndAttributes{} : Bowlers.front();
    const auto& logic = *ProjectInstaller::Get().Bowling;
    const float speed = logic.CalcLaunchSpeed(logic.ApplyPrecision(bowler.Attributes, input), input);
    // From metres per second to kilometres per hour: 40 m/s give 144 km/h.
    Planned->Text = fmt::format("{:.0f} km/h", speed * 3.6f);
}
void NetPanelsScene::Bowl(const BowlerInput& input) {
    // A second delivery is ignored while a ball is on its way. Otherwise the path would change in
    // flight and the ball would be counted twice.
    if (IsBallInPlay) return;
    const auto& given = ProjectInstaller::Get();
    const auto& bowler = Bowlers.front();
    Trajectory = GameLogic::BallTrajectory(given.Ball);
    // Starts the clock again at the beginning of the new path. Without it, the ball would begin
    // where the last one stopped.
    TrajectorySampler.Reset();
    given.Bowling->CalcBallTrajectoryOnBowling({bowler.Player.BowlerType, bowler.Player.BowlingHand, bowler.Attributes, input},
                                               Trajectory);
    // The ball is entered with its striker now, before its outcome is known. `EndBall` adds the
    // runs to this entry.
    Innings->NewBall(Batsmen[StrikerIndex].Player, input);
    IsBallInPlay = true;
    HasSwungBat = IsBallHit = false;
    CompletedRuns = 0;
    Said->Text = "On its way ...";
    for (const auto& bat : Bats) bat->SetShotInputEnabled(true);
}
void NetPanelsScene::PlayShot(bool isGroundShot, float direction) {
    // The order matters: without a ball in play, `HasSwungBat` isn't touched, so an early press
    // doesn't use up the stroke. With one, the first call sets the flag and goes on, and a second
    // one returns.
    if (!IsBallInPlay || std::exchange(HasSwungBat, true)) return;
    for (const auto& bat : Bats) bat->SetShotInputEnabled(false);
    const auto& striker = Batsmen[StrikerIndex];
    // How far the ball has come along the pitch at the moment of the stroke, from which the timing
    // is judged.
    const float ball = TrajectorySampler.CurrentState().CalcPosition(TrajectorySampler.ElapsedSecondsInState).z;
    // `direction` is a fraction of a full turn, so 0.25 becomes 90 degrees.
    const GameLogic::CalcBallTrajectoryAfterBatHitOptions options{
        Data::PlayerHand::Right,
        striker.Attributes,
        {StrikerPosition.x, StrikerPosition.y, direction * 360, ball, isGroundShot},
        {}};
    GameLogic::WillBatHitHappenResult result;
    const auto& batting = *ProjectInstaller::Get().Batting;
    IsBallHit = batting.EvaluateBatHitWillHappen(options, Trajectory, result);
    // A hit overwrites the path with the one off the bat, using what the evaluation found. After a
    // miss the old path stays, and the ball runs on past the striker.
    if (IsBallHit) batting.CalcBallTrajectoryAfterHit(options, result, Trajectory);
    Said->Text = (IsBallHit ? "Hit: " : "Missed: ") + NameOf(result.ShotTimingRegion);
    // Starts no run, but sets the buttons anew: after a hit, the button for running becomes
    // usable. It has to follow the change of `IsBallHit`.
    StartOrCancelRun(false);
}
void NetPanelsScene::MoveStriker(int direction) {
    // From x = 0, seven steps to one side lead to 0.875, and the eighth stops at 0.9.
    constexpr float step = 0.125f, most = 0.9f;
    // The striker may move between balls and up to his stroke. Afterwards he stays in place until
    // the ball is over.
    if (!HasSwungBat || !IsBallInPlay)
        StrikerPosition.x = std::clamp(StrikerPosition.x + step * static_cast<float>(direction), -most, most);
}
// The one place that sets the run buttons, so it is also called with `false` just to refresh them.
// A run needs a ball that was hit, otherwise a request to start has no effect. Cancelling loses
// the run under way, but not those in `CompletedRuns`.
void NetPanelsScene::StartOrCancelRun(bool isRunning) {
    const bool mayRun = IsBallInPlay && IsBallHit;
    SecondsSinceBatsmenStartedRun = isRunning && mayRun ? std::optional(0.0f) : std::nullopt;
    for (const auto& bat : Bats) {
        bat->SetRunInputEnabled(mayRun && !SecondsSinceBatsmenStartedRun);
        bat->m_CancelRunButton->IsUsable = SecondsSinceBatsmenStartedRun.has_value();
        // With a ball in play, the shot input is left as `Bowl` and `PlayShot` set it.
        if (!IsBallInPlay) bat->SetShotInputEnabled(false);
    }
}

void NetPanelsScene::Update() {
    if (!Middle->IsActive()) return;
    const auto& given = ProjectInstaller::Get();
    // Units of the panel per metre of the field. With a panel 300 wide and a field of 150 m, the
    // scale is 2, and a ball at x = 10, z = -20 is drawn at (20, -40).
    const float scale = Ball->Object().Parent()->Get<Rectangle>()->Size.x / given.Field->m_Diameter_x;
    Striker->Place = StrikerPosition * scale;
    Ball->Object().SetActive(IsBallInPlay);
    if (!IsBallInPlay) return;
    TrajectorySampler.Advance(Time::Delta());
    // The end is tested first, here and below, so that no state is asked for beyond the last arc.
    const bool rests =
        TrajectorySampler.ReachedEnd() || TrajectorySampler.CurrentState().Type == GameLogic::BallTrajectoryArcType::Rest;
    // The zero after the end is a mere filler: `rests` is true then, so it is neither drawn nor
    // compared with the boundary.
    const Vec3 place = TrajectorySampler.ReachedEnd()
                           ? Vec3(0)
                           : TrajectorySampler.CurrentState().CalcPosition(TrajectorySampler.ElapsedSecondsInState);
    if (!rests) Ball->Place = Vec2(place.x, place.z) * scale;
    // The clock advances only during a run. Once it passes 3.2 s the run counts and the batsmen
    // stop, so each further run needs a new request.
    if (SecondsSinceBatsmenStartedRun && (*SecondsSinceBatsmenStartedRun += Time::Delta()) > SecondsPerRun) {
        ++CompletedRuns;
        StartOrCancelRun(false);
    }
    // A ball that was missed or left ends without runs as soon as it rests or passes the far end
    // of the pitch.
    if (!IsBallHit && (rests || place.z > given.Pitch->PitchMax_z())) return EndBall(0);
    if (!IsBallHit) return;
    // A ball over the boundary gives four, in place of any runs completed so far.
    if (!rests && !given.Field->IsInsideBoundary(place)) return EndBall(4);
    // Waits for a run under way, so that it can still count. If the ball already rests when the
    // run is completed, the ball ends in the same frame with that run included.
    if (!SecondsSinceBatsmenStartedRun && (rests || TrajectorySampler.ElapsedSeconds > BallTimeout)) EndBall(CompletedRuns);
}
void NetPanelsScene::EndBall(int runs) {
    // Cleared first, so that the next call switches off shots and runs together.
    IsBallInPlay = IsBallHit = false;
    StartOrCancelRun(false);
    Innings->SetLastBallRunsScored(static_cast<uint8_t>(runs));
    // After an odd number of runs the batsmen have changed ends. The score is shown afterwards, so
    // that the star stands beside the new striker.
    if (runs % 2 == 1) StrikerIndex = 1 - StrikerIndex;
    Said->Text = runs == 4 ? "Four!" : fmt::format("{} run{}", runs, runs == 1 ? "" : "s");
    ShowScore();
    if (!Innings->IsCurrentOverConcluded()) return;
    ShowMatchStep(End);
    Summary->ShowBattingTeamSummary(Innings->Summarize());
}
void NetPanelsScene::ShowScore() {
    Runs->SetScore(Innings->RunScored);
    Score->SetScore(static_cast<uint32_t>(Innings->RunScored));
    // Overs and balls: with six balls to an over, 4 balls read "0.4" and 6 read "1.0".
    Score->m_Overs->Text =
        fmt::format("{}.{}", Innings->Balls / InningsData::BallsPerOver, Innings->Balls % InningsData::BallsPerOver);
    Score->m_Batsman_0->Text = Batsmen[StrikerIndex].Player.DisplayName + " *";
    Score->m_Batsman_1->Text = Batsmen[1 - StrikerIndex].Player.DisplayName;
    Score->m_Bowler->Text = Bowlers.front().Player.DisplayName;
}
} // namespace tAvmo::CricketGame
