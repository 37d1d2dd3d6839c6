// What all objects of the one-over online match share: its tables, its rules, and the bus for its signals.
#pragma once
#include "foundation/SignalBus.h"
#include "netmatch/BatsmanAnimationData.h"
#include "netmatch/BattingLogic.h"
#include "netmatch/BowlingLogic.h"
#include "netmatch/FielderPresets.h"
#include "netmatch/FieldingLogic.h"
#include "netmatch/KeeperLogic.h"
#include "netmatch/Teams.h"

namespace tAvmo::CricketGame {
class ProjectInstaller : public Behaviour {
public:
    static ProjectInstaller& Get(); // throws if the match's scene is not loaded

    std::shared_ptr<SignalBus> Signals;
    std::shared_ptr<const Data::Scriptables::FieldConfig> Field;
    std::shared_ptr<const Data::Scriptables::PitchConfig> Pitch;
    std::shared_ptr<const Data::Scriptables::BallConfig> Ball;
    std::shared_ptr<const Data::Scriptables::InitialPositionsConfig> Positions;
    std::shared_ptr<const Data::Scriptables::BowlerAnimConfig> BowlerAnims;
    std::shared_ptr<const BatsmanAnimationData> BatsmanAnimations;
    std::shared_ptr<const Data::Teams> Teams;
    std::shared_ptr<const Data::FielderPresets> FielderPresets;
    std::shared_ptr<const GameLogic::BowlingLogic> Bowling;
    std::shared_ptr<const GameLogic::BattingLogic> Batting;
    std::shared_ptr<const GameLogic::FieldingLogic> Fielding;
    GameLogic::KeeperLogic Keeping;

protected:
    void Awake() override;
    void Start() override;
};
} // namespace tAvmo::CricketGame
