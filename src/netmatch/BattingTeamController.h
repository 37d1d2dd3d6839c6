// Controls the two batsmen of the one-over online match. Used on the master device only.
#pragma once
#include "netmatch/BallEntity.h"
#include "netmatch/Teams.h"

namespace tAvmo::CricketGame::Match::Batting {
class BattingTeamController : public Behaviour {
public:
    Ref<Entities::PlayerEntity> Striker, NonStriker;
    Vec3 StrikerPosition() const;
    bool BatsmanAvailableInLineup() const { return m_NextInBattingLineup < m_BattingLineup.size(); }

    void InitializeTeam(const Data::TeamData& team, std::string prefabName);
    void OnStartNewInnings();
    void OnStartOfNewBall();
    void OnBowlerStartedRunUp();
    // Returns whether the bat hits the ball, which then gets a new path. `shotDirection`: 0 to 1 for a full turn, 0 is back
    // past the bowler.
    bool TryBatHit(float shotDirection, bool isGroundShot, Entities::BallEntity& ball);
    // Sends both batsmen to the opposite ends; also resumes a run after `TurnBatsmenBack`.
    void DoSingleRun();
    // Sends both batsmen back to the ends from which this run began.
    void TurnBatsmenBack();
    void SwapBatsmen() { std::swap(Striker, NonStriker); }
    void ChangeStrikerToNextInLineup() { ReplaceBatsman(Striker, true); }
    void ChangeNonStrikerToNextInLineup() { ReplaceBatsman(NonStriker, false); }
    void OnTick(float deltaSeconds);
    void DestroyTeam();

private:
    Ref<Entities::PlayerEntity> InstantiatePlayer(const Data::PlayerAndAttributes& player, bool isStriker, Vec2 place);
    void ReplaceBatsman(Ref<Entities::PlayerEntity>& batsman, bool isStriker);
    Vec2 StartPositionOf(const Entities::PlayerEntity& striker) const;
    void ShowShotAnimation(float shotDirection, bool isGroundShot, const Entities::BallEntity& ball);
    std::string m_PrefabName;
    std::vector<Data::PlayerAndAttributes> m_BattingLineup;
    size_t m_NextInBattingLineup = 2;
    std::array<Vec3, 2> RunStartPositions{}; // the striker's position, then the non-striker's
    bool HaveBatsmenTurnedBack = false;
};
} // namespace tAvmo::CricketGame::Match::Batting
