// Tools for the match between two devices. They calculate a delivery from values that a developer sets, measure the bowlers'
// run-up clips, and calculate when a fielder reaches the ball.
#pragma once
#include "netmatch/BowlingLogic.h"

namespace tAvmo::CricketGame::Gizmos {
using namespace Data;
using namespace Data::Scriptables;

class BowlerRunUpGizmo { // moves a run-up so that the ball is released at a given point of the crease
public:
    std::shared_ptr<BowlerAnimConfig> AnimConfig;
    std::shared_ptr<PitchConfig> PitchConfig_;
    Data::BowlerType BowlerType = Data::BowlerType::Fast;
    Data::PlayerHand PlayerHand = Data::PlayerHand::Right;
    float ReleasePosOnCrease = 0.25f;
    std::optional<BowlerAnim> AlignRunUpToReleasePoint() const;
};

class BowlerInputTest {
public:
    BowlerRunUpGizmo RunUpGizmo;
    std::shared_ptr<BallConfig> BallConfig_;
    std::shared_ptr<BowlingConfig> BowlingConfig_;
    float BallBounce_x = 0.5f, BallBounce_z = 0.5f, DragSpeed = 0, DragOffset = 0;
    uint16_t PrecisionPercent = 50, Speed = 50, Swing = 50, Accuracy = 50;
    GameLogic::BowlerInput Input() const;
    PlayerAttributes Attributes() const;
    Vec3 m_BallBouncePosition() const;
    GameLogic::BallTrajectory CalcBallTrajectory() const;
};

class StrikerInputTest {
public:
    BowlerInputTest BowlerInput;
    GameLogic::BallTrajectory BallTrajectory;
    float ShotDirection = 0, ShotElevation = 0, BallPosition_z = 0;
    bool _isGroundShot = false, IsLeftHanded = false;
    uint16_t Elevation = 50, Power = 50, Timing = 50;
    PlayerAttributes StrikerAttributes() const;
};

// Plays the run-up clips of a bowler one after the other, and records where and when the ball is released.
class BowlerRunUpDataExtractor : public Behaviour {
public:
    Ref<Animator> m_BowlerAnimator;
    Ref<SceneObject> m_BowlerLHand, m_BowlerRHand;
    std::vector<std::string> States; // animation states, in the order of `m_Types`
    std::vector<BowlerAnim> m_AnimData;
    static constexpr std::array m_Types{Data::BowlerType::LegSpin, Data::BowlerType::OffSpin, Data::BowlerType::Fast,
                                        Data::BowlerType::Medium,  Data::BowlerType::LegSpin, Data::BowlerType::OffSpin,
                                        Data::BowlerType::Fast,    Data::BowlerType::Medium};
    static PlayerHand BowlingHandOfState(size_t index) { return index < 4 ? PlayerHand::Right : PlayerHand::Left; }
    void StartRecordingRunUps();
    void AnimEventDetachBall(); // the clips call this function when the hand releases the ball
    bool HasRecordedAllRunUps() const { return m_AnimData.size() == m_Types.size(); }

protected:
    void Update() override;

private:
    Vec3 m_ReleasePosition{0}, m_BallReleasePosition{0};
    float BallReleaseTime = 0;
    bool IsRecordingRunUps = false;
};

struct BoundaryMarker { // calculates points of the boundary line
    int m_BoundaryResolution = 200;
    std::vector<Vec3> InstantiateMarkers(const FieldConfig& field) const;
};
} // namespace tAvmo::CricketGame::Gizmos

class FielderAITest { // calculates whether and when a fielder can reach the ball while it is low enough to catch
public:
    using Arc = tAvmo::CricketGame::GameLogic::BallTrajectoryArc;
    tAvmo::CricketGame::Data::Scriptables::FieldConfig m_FieldConfig;
    bool FindBallInterceptTime(Vec3 fielderPosition, const tAvmo::CricketGame::GameLogic::BallTrajectory& ballTrajectory,
                               int trajectoryStartIndex, float fielderCatchHeight, float fielderRunningSpeed, float& timeToCatch,
                               int& catchArcIndex) const;
    bool CanCatchInArc(Vec3 fielderPosition, const Arc& arc, float catchArcTimestamp, float fielderRunningSpeed,
                       float& timeToCatch) const;
};
