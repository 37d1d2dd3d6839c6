// Controls the eleven players of the bowling side in the one-over online match. Used on the master device only.
#pragma once
#include "netmatch/BallEntity.h"
#include "netmatch/BowlingLogic.h"
#include "netmatch/FieldingLogic.h"
#include "netmatch/Teams.h"

namespace tAvmo::CricketGame::Match::Bowling {
class BowlingTeamController : public Behaviour {
public:
    // Throws std::out_of_range before the innings has spawned the players and again after
    // DestroyTeam. The same holds for Keeper().
    Ref<Entities::PlayerEntity> Bowler() const { return m_Players.at(m_CurrentBowlerId); }
    Ref<Entities::PlayerEntity> Keeper() const { return m_Players.at(m_CurrentKeeperId); }

    void InitializeTeam(const Data::TeamData& team, std::string prefabName);
    void OnStartOfNewInnings();
    void OnStartOfNewBall(const Entities::PlayerEntity& striker);
    void ApplyFieldPreset(const std::string& presetKey, const Entities::PlayerEntity& striker);
    // Returns the bowler's recorded run-up, shifted to release at this point of the crease. Throws
    // std::runtime_error if none is recorded for his type and hand.
    Data::BowlerAnim GetBowlerAnim(float normalizedPositionOnCrease) const;
    void DoBowling(const GameLogic::BowlerInput& input, Vec3 strikerPosition);
    // Needs the path of the delivery to be set already, since the catch is worked out from it.
    void SetKeeperToInterceptBall(const Entities::BallEntity& ball);
    void OnBatHitHappened(const Entities::BallEntity& ball, float batHitTime);
    void SetFielderToThrowBallBack(Entities::PlayerEntity& fielder, Ref<Entities::BallEntity> ball);
    void SetFieldersToStopInterceptingExcept(Ref<Entities::PlayerEntity> fielder);
    // An empty reference matches no fielder, so nobody is spared.
    void SetFieldersToStopIntercepting() { SetFieldersToStopInterceptingExcept({}); }
    void SwitchBowlerToNextInLineup();
    void OnTick(float deltaSeconds);
    void DestroyTeam();

private:
    static constexpr float NormalizedReleasePositionOnCrease = 0.25f, MaxStrikerDistanceOfAlertFielders = 30;
    void InstantiatePlayer(uint32_t playerId);
    void PlaceFielders(const Entities::PlayerEntity& striker);
    std::string m_PrefabName, m_CurrentFielderPresetKey;
    std::vector<Data::PlayerAndAttributes> m_BowlingLineup;
    // Index of the current bowler in m_BowlingLineup. It must move together with
    // m_CurrentBowlerId, as SwitchBowlerToNextInLineup does.
    size_t m_CurrentBowlerInLineup = 0;
    uint32_t m_CurrentBowlerId = 0, m_CurrentKeeperId = 0;
    // The order matters: the fielder at index i gets place i of the preset. The current bowler is
    // not in the list.
    std::vector<uint32_t> m_CurrentFielderIds;
    // Holds the bowler, the fielders and the keeper; a change of bowler leaves it untouched.
    std::map<uint32_t, Ref<Entities::PlayerEntity>> m_Players;
    std::vector<GameLogic::FielderInterceptResult<uint32_t>> m_InterceptResults;
    // The fielders sent after the ball by the last hit, until they are told to stop.
    std::vector<Ref<Entities::PlayerEntity>> m_InterceptingFielders;
};
} // namespace tAvmo::CricketGame::Match::Bowling
