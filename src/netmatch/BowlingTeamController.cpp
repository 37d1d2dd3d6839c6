/*
 * Spawns the bowling side and moves its players between states during a delivery. One map holds
 * the players by ID, while the roles of bowler, keeper and fielder are just IDs, so changing the
 * bowler spawns nobody. InitializeTeam comes first, then OnStartOfNewInnings, and OnStartOfNewBall
 * sets the field before DoBowling. After a hit, OnBatHitHappened sends two fielders to the ball
 * and SetFieldersToStopInterceptingExcept calls them off. DestroyTeam removes the players and
 * forgets the roles and the field.
 */
#include "netmatch/BowlingTeamController.h"

#include "foundation/DebugUtils.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/PlayerStates.h"
#include "netmatch/ProjectInstaller.h"
#include "platform/core/Describe.h"

namespace tAvmo::CricketGame::Match::Bowling {
DESCRIBE(BowlingTeamController)
using Entities::BallEntity, Entities::PlayerEntity;
using namespace Entities::States;

void BowlingTeamController::InitializeTeam(const Data::TeamData& team, std::string prefabName) {
    m_PrefabName = std::move(prefabName);
    Data::PlayerAndAttributes keeper;
    // The call also fills in `keeper`, who is kept apart from the fielders' list.
    m_BowlingLineup = ProjectInstaller::Get().Teams->GetBowlingLineupAndKeeper(team.ID, keeper);
    m_CurrentBowlerInLineup = 0;
    m_CurrentBowlerId = m_BowlingLineup.at(0).Player.ID;
    m_CurrentKeeperId = keeper.Player.ID;
    m_CurrentFielderIds.clear();
    // Entry 0 bowls first, so fielding starts from entry 1.
    for (size_t i = 1; i < m_BowlingLineup.size(); ++i) m_CurrentFielderIds.push_back(m_BowlingLineup[i].Player.ID);
    // This drops the references without removing any objects, so DestroyTeam has to come first if
    // a team is on the field.
    m_Players.clear();
}

void BowlingTeamController::OnStartOfNewInnings() {
    // A repeated call keeps the players who are already there.
    if (!m_Players.empty()) return;
    InstantiatePlayer(m_CurrentBowlerId);
    for (const uint32_t id : m_CurrentFielderIds) InstantiatePlayer(id);
    InstantiatePlayer(m_CurrentKeeperId);
}
void BowlingTeamController::InstantiatePlayer(uint32_t playerId) {
    // Everyone is created at the origin; OnStartOfNewBall gives them their places.
    m_Players[playerId] =
        NetworkObjects::Instance->Create(m_PrefabName, Vec3(0), static_cast<int>(playerId))->Get<PlayerEntity>();
}

void BowlingTeamController::ApplyFieldPreset(const std::string& presetKey, const PlayerEntity& striker) {
    if (presetKey == m_CurrentFielderPresetKey) return;
    // An unknown key leaves the present field as it is. The key is cut to 60 characters for the
    // log.
    if (std::ranges::count(ProjectInstaller::Get().FielderPresets->Keys(), presetKey) == 0)
        return DebugUtils::Warning("Nobody knows the field " + presetKey.substr(0, 60));
    // PlaceFielders reads the key from this member, so it must be stored first.
    m_CurrentFielderPresetKey = presetKey;
    PlaceFielders(striker);
}
// Field presets hold positions for a right-handed striker; they are mirrored for a left-handed one.
void BowlingTeamController::PlaceFielders(const PlayerEntity& striker) {
    const auto places = ProjectInstaller::Get().FielderPresets->GetFielderPositionsByPresetKey(m_CurrentFielderPresetKey);
    // Flips x only: for a left-hander the place (12, 5) becomes (-12, 5).
    const float side = striker.PlayerData.BattingHand == Data::PlayerHand::Left ? -1 : 1;
    // The order of the IDs decides who gets which place. A preset with fewer places than fielders
    // makes at() throw; surplus places are ignored.
    for (size_t i = 0; i < m_CurrentFielderIds.size(); ++i)
        m_Players.at(m_CurrentFielderIds[i])->ChangeStateTo<FielderIdleState>(striker.Position(), places.at(i) * Vec2(side, 1));
}
void BowlingTeamController::OnStartOfNewBall(const PlayerEntity& striker) {
    if (m_CurrentFielderPresetKey.empty()) m_CurrentFielderPresetKey = ProjectInstaller::Get().FielderPresets->DefaultPresetKey();
    // Repeated for each new ball because fielders may have left their places and the new striker
    // may bat with the other hand.
    PlaceFielders(striker);
    Bowler()->ChangeStateTo<BowlerIdleState>(GetBowlerAnim(NormalizedReleasePositionOnCrease));
    Keeper()->ChangeStateTo<KeeperIdleState>();
}

Data::BowlerAnim BowlingTeamController::GetBowlerAnim(float normalizedPositionOnCrease) const {
    const Data::PlayerData& bowler = Bowler()->PlayerData;
    Data::BowlerAnim runUp;
    if (!ProjectInstaller::Get().BowlerAnims->TryGet(bowler.BowlerType, bowler.BowlingHand, runUp))
        throw std::runtime_error("No run up anim for type=" + NameOf(bowler.BowlerType) + " hand=" + NameOf(bowler.BowlingHand));
    return runUp.TransformToFixedReleasePosition(
        ProjectInstaller::Get().Pitch->GetPositionOnBowlingCreaseFromNormalized(normalizedPositionOnCrease));
}

void BowlingTeamController::DoBowling(const GameLogic::BowlerInput& input, Vec3 strikerPosition) {
    // Uses the same release point as OnStartOfNewBall, so the idle and bowling states get the same
    // run-up.
    Bowler()->ChangeStateTo<BowlerBowlingState>(input, GetBowlerAnim(NormalizedReleasePositionOnCrease));
    for (const uint32_t id : m_CurrentFielderIds)
        if (const auto fielder = m_Players.at(id);
            glm::distance(fielder->Position(), strikerPosition) < MaxStrikerDistanceOfAlertFielders)
            fielder->ChangeStateTo<FielderAlertState>();
}

void BowlingTeamController::SetKeeperToInterceptBall(const BallEntity& ball) {
    GameLogic::KeeperBallInterceptResult result;
    // If the keeper cannot reach the ball, he keeps his present state.
    if (!ProjectInstaller::Get().Keeping.EvaluateBallWillBeIntercepted(Keeper()->Position(), ball.Trajectory, result)) return;
    // convert from seconds since the start of the ball's path to seconds from now
    result.CatchTime -= ball.TrajectoryElapsedSeconds();
    Keeper()->ChangeStateTo<KeeperInterceptState>(result);
}

void BowlingTeamController::OnBatHitHappened(const BallEntity& ball, float batHitTime) {
    m_InterceptingFielders.clear();
    // The fielding logic knows fielders only by ID and asks for their positions through the
    // callback.
    ProjectInstaller::Get().Fielding->CalcFieldingIntercepts<std::vector<uint32_t>, uint32_t>(
        ball.Trajectory, batHitTime, m_CurrentFielderIds, [this](const uint32_t& id) { return m_Players.at(id)->Position(); },
        m_InterceptResults);
    // The first two results are used, so at least two are needed: at() throws otherwise.
    for (size_t i = 0; i < 2; ++i) {
        const auto& result = m_InterceptResults.at(i);
        const auto fielder = m_Players.at(result.Fielder);
        fielder->ChangeStateTo<FielderInterceptBallState>(result, ball.Trajectory);
        m_InterceptingFielders.push_back(fielder);
    }
    // Any interception the keeper was given was worked out for the path before the hit.
    Keeper()->ChangeStateTo<KeeperIdleState>();
}

void BowlingTeamController::SetFielderToThrowBallBack(PlayerEntity& fielder, Ref<BallEntity> ball) {
    fielder.ChangeStateTo<FielderThrowBallState>(
        ball, ProjectInstaller::Get().Fielding->CalcFielderThrowToAfterBallIsIntercepted(fielder.Position()));
}
void BowlingTeamController::SetFieldersToStopInterceptingExcept(Ref<PlayerEntity> fielder) {
    // Emptying the list first makes a second call do nothing. The excepted fielder leaves the list
    // too, so a later call does not stop him.
    for (const auto& other : std::exchange(m_InterceptingFielders, {}))
        if (other && other != fielder)
            other->ChangeStateTo<FielderIdleState>(Vec3(0), Vec2(other->Position().x, other->Position().z));
}

void BowlingTeamController::SwitchBowlerToNextInLineup() {
    // Wraps round, so after the last entry the first one bowls again.
    m_CurrentBowlerInLineup = (m_CurrentBowlerInLineup + 1) % m_BowlingLineup.size();
    const uint32_t old = std::exchange(m_CurrentBowlerId, m_BowlingLineup[m_CurrentBowlerInLineup].Player.ID);
    DebugUtils::Log("Bowler change from=" + std::to_string(old) + " to=" + std::to_string(m_CurrentBowlerId));
    // The old bowler takes the new one's slot, which leaves the other fielding places unchanged.
    // With bowler 7 and fielders 3 and 9, a change to 3 gives fielders 7 and 9.
    std::ranges::replace(m_CurrentFielderIds, m_CurrentBowlerId, old);
}

void BowlingTeamController::OnTick(float deltaSeconds) {
    for (const auto& [id, player] : m_Players)
        if (player) player->OnTick(deltaSeconds);
}
void BowlingTeamController::DestroyTeam() {
    for (const auto& [id, player] : std::exchange(m_Players, {}))
        if (player) NetworkObjects::Instance->Remove(Ref<SceneObject>(&player->Object()));
    m_BowlingLineup.clear();
    m_CurrentFielderIds.clear();
    m_InterceptingFielders.clear();
    // Without a key, the next team's first ball starts from the default field.
    m_CurrentFielderPresetKey.clear();
    m_CurrentBowlerId = m_CurrentKeeperId = 0;
}
} // namespace tAvmo::CricketGame::Match::Bowling
