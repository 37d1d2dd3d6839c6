#include "devtools/tools/NetMatchRigs.h"
#include "netmatch/Projectile.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/tools/ToolWindows.h"
#include <fmt/format.h>

namespace {
constexpr float Never = std::numeric_limits<float>::infinity();
float Across(Vec3 a, Vec3 b) { return glm::length(Vec2(a.x - b.x, a.z - b.z)); }
} // namespace

namespace tAvmo::CricketGame::Gizmos {
std::optional<BowlerAnim> BowlerRunUpGizmo::Placed() const {
    BowlerAnim anim;
    if (!AnimConfig || !PitchConfig_ || !AnimConfig->TryGet(BowlerType, PlayerHand, anim)) return std::nullopt;
    return anim.TransformToFixedReleasePosition(PitchConfig_->GetPositionOnBowlingCreaseFromNormalized(ReleasePosOnCrease));
}

GameLogic::BowlerInput BowlerInputTest::Input() const {
    return {.NormalizedBounceOnPitch_xz = {BallBounce_x, BallBounce_z},
            .NormalizedReleasePositionOnCrease = RunUpGizmo.ReleasePosOnCrease,
            .DragSpeed = DragSpeed,
            .DragOffset = DragOffset,
            .PrecisionPercent = PrecisionPercent,
            .PrecisionRegion = GameLogic::BowlingPrecisionRegion::Cancel};
}
PlayerAttributes BowlerInputTest::Attributes() const { return {.BowlingSpeed = Speed, .BowlingSwing = Swing, .BowlingAccuracy = Accuracy}; }
Vec3 BowlerInputTest::m_BallBouncePosition() const {
    const Vec2 point = RunUpGizmo.PitchConfig_->NormalizedToPointOnPitch({BallBounce_x, BallBounce_z});
    return {point.x, 0, point.y};
}
GameLogic::BallTrajectory BowlerInputTest::CalcBallTrajectory() const {
    const GameLogic::BowlingLogic logic(RunUpGizmo.PitchConfig_, BowlingConfig_, RunUpGizmo.AnimConfig, BallConfig_);
    GameLogic::BallTrajectory trajectory(BallConfig_);
    logic.CalcBallTrajectoryOnBowling({RunUpGizmo.BowlerType, RunUpGizmo.PlayerHand, Attributes(), Input()}, trajectory);
    return trajectory;
}
PlayerAttributes StrikerInputTest::StrikerAttributes() const { return {.BattingPower = Power, .BattingElevation = Elevation, .BattingTiming = Timing}; }

void BowlerRunUpDataExtractor::Begin() {
    m_AnimData.clear();
    IsRunning = States.size() == m_Types.size() && m_BowlerAnimator;
    if (IsRunning) m_BowlerAnimator->Play(States[0]);
}
void BowlerRunUpDataExtractor::AnimEventDetachBall() {
    if (!IsRunning || IsDone()) return;
    const auto& hand = HandAt(m_AnimData.size()) == PlayerHand::Left ? m_BowlerLHand : m_BowlerRHand;
    m_BallReleasePosition = hand ? hand->Position() : Vec3(0);
    m_ReleasePosition = m_BowlerAnimator->Object().Position();
    ReleasedAt = m_BowlerAnimator->Progress() * m_BowlerAnimator->Length();
}
void BowlerRunUpDataExtractor::Update() {
    if (!IsRunning || m_BowlerAnimator->Progress() < 0.99f) return;
    const size_t index = m_AnimData.size();
    const Vec3 end = m_BowlerAnimator->Object().Position();
    m_AnimData.push_back({.BowlerType = m_Types[index],
                          .Hand = HandAt(index),
                          .Duration = m_BowlerAnimator->Length(),
                          .BallReleaseTime = ReleasedAt,
                          .FinalPosition = {end.x, end.z},
                          .ReleasePosition = {m_ReleasePosition.x, m_ReleasePosition.z},
                          .BallReleasePosition = m_BallReleasePosition});
    m_BowlerAnimator->Object().SetPosition(Vec3(0)); // every run-up is counted from where it begins
    IsRunning = !IsDone();
    if (IsRunning) m_BowlerAnimator->Play(States[index + 1]);
}

std::vector<Vec3> BoundaryMarker::InstantiateMarkers(const FieldConfig& field) const {
    std::vector<Vec3> points;
    for (int i = 0; i < m_BoundaryResolution; ++i) points.push_back(field.BoundaryLinePosition(static_cast<float>(i) / static_cast<float>(m_BoundaryResolution)));
    return points;
}
} // namespace tAvmo::CricketGame::Gizmos

bool FielderAITest::CanCatchInArc(Vec3 fielderPosition, const Arc& arc, float catchArcTimestamp, float fielderRunningSpeed, float& timeToCatch) const {
    timeToCatch = Never;
    if (!m_FieldConfig.IsInsideBoundary(arc.InitialPosition)) return false;
    const float start = Across(fielderPosition, arc.InitialPosition) / fielderRunningSpeed;
    const float end = Across(fielderPosition, arc.FinalPosition()) / fielderRunningSpeed;
    if (start < catchArcTimestamp) {
        timeToCatch = start;
        return true;
    }
    if (!(start > catchArcTimestamp && end < catchArcTimestamp + arc.Duration)) return false;
    for (int sample = 0; sample <= 16; ++sample) {
        const float seconds = static_cast<float>(sample) / 16 * arc.Duration;
        const Vec3 point = arc.CalcPosition(seconds);
        if (!m_FieldConfig.IsInsideBoundary(point)) return false;
        const float reach = Across(fielderPosition, point) / fielderRunningSpeed;
        if (reach >= seconds + catchArcTimestamp) continue;
        timeToCatch = reach;
        return true;
    }
    return false;
}
bool FielderAITest::FindBallInterceptTime(Vec3 fielderPosition, const tAvmo::CricketGame::GameLogic::BallTrajectory& ballTrajectory, int trajectoryStartIndex,
                                          float fielderCatchHeight, float fielderRunningSpeed, float& timeToCatch, int& catchArcIndex) const {
    using tAvmo::CricketGame::GameLogic::BallTrajectoryArcType, tAvmo::CricketGame::GameLogic::Projectile;
    float passed = 0;
    int index = -1;
    for (const Arc& arc : ballTrajectory) {
        if (++index < trajectoryStartIndex) continue;
        float first = 0, second = 0;
        const bool isCrossed = Projectile::CalcTimeOfTravelFromHeights(arc.InitialPosition.y, arc.InitialVelocity.y, fielderCatchHeight, arc.Acceleration.y, first, second);
        const auto isCaught = [&](float from, float until) { // on this piece of it
            Arc piece = arc;
            piece.InitialPosition = arc.CalcPosition(from);
            piece.InitialVelocity = arc.CalcVelocity(from);
            piece.Duration = until - from;
            return CanCatchInArc(fielderPosition, piece, passed + from, fielderRunningSpeed, timeToCatch);
        };
        catchArcIndex = index;
        if (isCrossed) {
            if (first > 0 && isCaught(0, std::min(first, arc.Duration))) return true;
            if (second < arc.Duration && isCaught(std::max(0.0f, second), arc.Duration)) return true;
        } else if (arc.Type == BallTrajectoryArcType::Rest) {
            if (m_FieldConfig.IsInsideBoundary(arc.InitialPosition)) {
                timeToCatch = passed;
                return true;
            }
        } else if (isCaught(0, arc.Duration)) {
            return true;
        }
        passed += arc.Duration;
    }
    timeToCatch = Never;
    catchArcIndex = -1;
    return false;
}

namespace {
using namespace tAvmo::CricketGame::Gizmos;
[[maybe_unused]] const bool IsThere = Tools::Add("Delivery rig", [] {
    static const auto rig = [] {
        BowlerInputTest made;
        made.RunUpGizmo.AnimConfig = Load<BowlerAnimConfig>("NetMatch/BowlerAnims");
        made.RunUpGizmo.PitchConfig_ = Load<PitchConfig>("NetMatch/Pitch");
        made.BallConfig_ = Load<BallConfig>("NetMatch/Ball");
        made.BowlingConfig_ = Load<BowlingConfig>("NetMatch/Bowling");
        return std::make_shared<BowlerInputTest>(made);
    }();
    int type = static_cast<int>(rig->RunUpGizmo.BowlerType);
    if (Tools::Choice("bowler", type, {"None", "LegSpin", "OffSpin", "Fast", "Medium"}) && type) rig->RunUpGizmo.BowlerType = static_cast<tAvmo::CricketGame::Data::BowlerType>(type);
    Tools::Number("release on the crease", rig->RunUpGizmo.ReleasePosOnCrease, 0, 1);
    Tools::Number("bounce across", rig->BallBounce_x, 0, 1);
    Tools::Number("bounce along", rig->BallBounce_z, 0.5f, 1);
    Tools::Number("drag speed", rig->DragSpeed, 0, 1);
    Tools::Number("drag offset", rig->DragOffset, -1, 1);
    Tools::Number("precision", rig->PrecisionPercent, 0, 100);
    Tools::Number("speed", rig->Speed, 30, 100);
    Tools::Number("swing", rig->Swing, 30, 100);
    Tools::Number("accuracy", rig->Accuracy, 30, 100);
    if (!rig->RunUpGizmo.Placed()) return Tools::Text("There is no such run-up");
    const auto way = rig->CalcBallTrajectory();
    std::vector<Vec2> side;
    for (const Vec3& point : way.CalcPoints(8, 30)) side.emplace_back(point.z, point.y);
    Tools::Picture(side, {-12, 0}, {40, 3}, {1, 0.8f, 0.2f, 1}, 130);
    FielderAITest fielder;
    float seconds = 0;
    int arc = 0;
    if (fielder.FindBallInterceptTime({0, 0, 20}, way, 0, 1.5f, 7, seconds, arc)) Tools::Text(fmt::format("A keeper 10 m back has it after {:.2f} s", seconds));
});
} // namespace

DESCRIBE(BowlerRunUpDataExtractor, m_BowlerAnimator, m_BowlerLHand, m_BowlerRHand, States)
DESCRIBE_ACTIONS(BowlerRunUpDataExtractor, AnimEventDetachBall)
