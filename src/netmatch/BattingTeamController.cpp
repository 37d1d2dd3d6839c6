/*
 * Spawns the two batsmen on the field and moves them between states as a ball is bowled, hit and
 * run on. InitializeTeam stores the line-up and prefab name from which OnStartNewInnings spawns
 * the opening pair. The calls for a ball, a hit or a run use Striker and NonStriker without a null
 * check, so they must come after that. A replacement takes the next entry of the line-up and the
 * place of the batsman who leaves. DestroyTeam empties both references, which a further innings
 * requires.
 */
#include "netmatch/BattingTeamController.h"

#include "foundation/DebugUtils.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/PlayerStates.h"
#include "netmatch/ProjectInstaller.h"
#include "platform/core/Describe.h"

namespace tAvmo::CricketGame::Match::Batting {
DESCRIBE(BattingTeamController)
using Data::BatsmanType, Data::PlayerHand, Entities::BallEntity, Entities::PlayerEntity;
using namespace Entities::States;

namespace {
// The second coordinate of a field point is world z, so (3, 10) becomes (3, 0, 10).
Vec3 OnGround(Vec2 point) { return {point.x, 0, point.y}; }
} // namespace

Vec3 BattingTeamController::StrikerPosition() const { return Striker->Position(); }

void BattingTeamController::InitializeTeam(const Data::TeamData& team, std::string prefabName) {
    m_BattingLineup = ProjectInstaller::Get().Teams->GetBattingLineup(team.ID);
    m_PrefabName = std::move(prefabName);
    // Entries 0 and 1 open the innings, so the first replacement is entry 2.
    m_NextInBattingLineup = 2;
}

Ref<PlayerEntity> BattingTeamController::InstantiatePlayer(const Data::PlayerAndAttributes& player, bool isStriker, Vec2 place) {
    const auto object = NetworkObjects::Instance->Create(m_PrefabName, OnGround(place), static_cast<int>(player.Player.ID));
    const auto made = object->Get<PlayerEntity>();
    made->PlayerData.BatsmanType = player.Player.BatsmanType;
    if (isStriker)
        made->ChangeStateTo<StrikerIdleState>();
    else
        made->ChangeStateTo<NonStrikerIdleState>();
    return made;
}

Vec2 BattingTeamController::StartPositionOf(const PlayerEntity& striker) const {
    const auto& positions = *ProjectInstaller::Get().Positions;
    return striker.PlayerData.BattingHand == PlayerHand::Left ? positions.StrikerLHPosition() : positions.StrikerRHPosition();
}

void BattingTeamController::OnStartNewInnings() {
    // Overwriting a live reference would leave its object in the scene where DestroyTeam could not
    // reach it.
    if (Striker) throw std::logic_error("Striker already exists! Cannot spawn new");
    if (NonStriker) throw std::logic_error("Non-striker already exists! Cannot spawn new");
    // These are copies, so setting BatsmanType below leaves m_BattingLineup unchanged. With fewer
    // than two entries, at() throws before anyone is spawned.
    auto first = m_BattingLineup.at(0), second = m_BattingLineup.at(1);
    first.Player.BatsmanType = BatsmanType::Striker;
    second.Player.BatsmanType = BatsmanType::NonStriker;
    // The start position depends on the batting hand, which is read from the spawned entity. The
    // striker is therefore created at the origin and moved afterwards.
    Striker = InstantiatePlayer(first, true, {0, 0});
    Striker->Object().SetPosition(OnGround(StartPositionOf(*Striker)));
    NonStriker = InstantiatePlayer(second, false, ProjectInstaller::Get().Positions->NonStrikerLHPosition());
}

void BattingTeamController::OnStartOfNewBall() {
    // If the last ball ended with the batsmen turned back, a flag left set would make the next
    // DoSingleRun reuse the old start positions.
    HaveBatsmenTurnedBack = false;
    Striker->ResetTransform(OnGround(StartPositionOf(*Striker)), {0, 0, -1});
    Striker->ChangeStateTo<StrikerAlertState>();
    NonStriker->ResetTransform(OnGround(ProjectInstaller::Get().Positions->NonStrikerLHPosition()), {0, 0, 1});
    NonStriker->ChangeStateTo<BatsmanIdleState>();
}
void BattingTeamController::OnBowlerStartedRunUp() {
    Striker->ChangeStateTo<StrikerAlertState>();
    NonStriker->ChangeStateTo<NonStrikerAlertState>();
}

bool BattingTeamController::TryBatHit(float shotDirection, bool isGroundShot, BallEntity& ball) {
    const Vec3 at = StrikerPosition();
    // The shot direction is passed on in degrees: 0.25 of a turn becomes 90.
    const GameLogic::CalcBallTrajectoryAfterBatHitOptions options{
        Striker->PlayerData.BattingHand,
        Striker->PlayerAttributes,
        {at.x, at.z, shotDirection * 360, ball.CurrentPosition().z, isGroundShot},
        Striker};
    // The swing is timed on the incoming path, so this must come before CalcBallTrajectoryAfterHit
    // changes that path.
    ShowShotAnimation(shotDirection, isGroundShot, ball);
    GameLogic::WillBatHitHappenResult result;
    const auto& batting = *ProjectInstaller::Get().Batting;
    if (!batting.EvaluateBatHitWillHappen(options, ball.Trajectory, result)) return false;
    batting.CalcBallTrajectoryAfterHit(options, result, ball.Trajectory);
    DebugUtils::Log("Striker hits the ball at x=" + std::to_string(result.HitPosition.x) +
                    " y=" + std::to_string(result.HitPosition.y) + " timing=" + std::to_string(result.ShotTiming));
    return true;
}
// The striker swings even if the bat misses the ball. There is an animation for each of eight directions; it is timed so that bat
// and ball can meet.
void BattingTeamController::ShowShotAnimation(float shotDirection, bool isGroundShot, const BallEntity& ball) {
    int arc = 0;
    float intoArc = 0, fromStart = 0;
    // A path that does not reach the striker's z gives no moment to time the swing by, so no
    // animation is shown.
    if (!ball.Trajectory.TryFindArcThatIntesectsZPlane(StrikerPosition().z, arc, intoArc, fromStart)) return;
    // The crossing time counts from the start of the path. With a crossing at 1.4 s and 0.9 s
    // elapsed, bat and ball meet in 0.5 s. A ball already past the striker gives 0.
    const float meetsIn = std::clamp(fromStart - ball.TrajectoryElapsedSeconds(), 0.0f, 1.0f);
    // Rounds to the nearest eighth of a turn, and the mask wraps a full turn back to 0. For
    // example 0.3 gives sector 2, animation "Ground 90" or "Loft 90", while 0.97 rounds to 8 and
    // becomes sector 0.
    const int sector = static_cast<int>(std::lround(shotDirection * 8)) & 7;
    Striker->ShouldShowAnimation((isGroundShot ? "Ground " : "Loft ") + std::to_string(sector * 45), meetsIn);
}

void BattingTeamController::DoSingleRun() {
    // A new run records where both batsmen stand. After TurnBatsmenBack they are somewhere between
    // the ends, so the recorded positions are kept and just the flag is cleared.
    if (!std::exchange(HaveBatsmenTurnedBack, false)) RunStartPositions = {Striker->Position(), NonStriker->Position()};
    // Negating z mirrors the start across the middle of the pitch: from (1, 0, 9) the batsman runs
    // to (1, 0, -9).
    Striker->ChangeStateTo<BatsmanRunState>(RunStartPositions[0] * Vec3(1, 1, -1));
    NonStriker->ChangeStateTo<BatsmanRunState>(RunStartPositions[1] * Vec3(1, 1, -1));
}
// Needs the positions recorded by DoSingleRun. They are stored by role, so a SwapBatsmen call in
// between would send each batsman to the other's start.
void BattingTeamController::TurnBatsmenBack() {
    HaveBatsmenTurnedBack = true;
    Striker->ChangeStateTo<BatsmanRunState>(RunStartPositions[0]);
    NonStriker->ChangeStateTo<BatsmanRunState>(RunStartPositions[1]);
}

void BattingTeamController::ReplaceBatsman(Ref<PlayerEntity>& batsman, bool isStriker) {
    if (!BatsmanAvailableInLineup()) return; // the whole line-up has batted: nobody is left to come in
    // The position has to be read while the old batsman still exists, as the newcomer takes his
    // place on the field.
    const Vec3 place = batsman->Position();
    NetworkObjects::Instance->Remove(Ref<SceneObject>(&batsman->Object()));
    // The parameter refers to Striker or NonStriker itself, so this keeps the member from holding
    // a removed object if spawning throws.
    batsman = {};
    batsman = InstantiatePlayer(m_BattingLineup.at(m_NextInBattingLineup), isStriker, {place.x, place.z});
    ++m_NextInBattingLineup;
}

void BattingTeamController::OnTick(float deltaSeconds) {
    // The list holds copies of both references, so a state that replaces a batsman during its tick
    // does not disturb the loop. Either may be empty before an innings or after DestroyTeam.
    for (const auto& batsman : {Striker, NonStriker})
        if (batsman) batsman->OnTick(deltaSeconds);
}
void BattingTeamController::DestroyTeam() {
    // Pointers to the members are needed so that the exchange empties the members and not copies
    // of them.
    for (auto* batsman : {&Striker, &NonStriker})
        if (const auto gone = std::exchange(*batsman, {})) NetworkObjects::Instance->Remove(Ref<SceneObject>(&gone->Object()));
}
} // namespace tAvmo::CricketGame::Match::Batting
