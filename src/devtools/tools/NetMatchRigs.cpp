#include "devtools/tools/NetMatchRigs.h"
#include "netmatch/BattingLogic.h"
#include "netmatch/Projectile.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/tools/ToolWindows.h"
#include <fmt/format.h>

namespace {
constexpr float UnreachableSeconds = std::numeric_limits<float>::infinity();
float HorizontalDistance(Vec3 a, Vec3 b) { return glm::length(Vec2(a.x - b.x, a.z - b.z)); }
} // namespace

namespace tAvmo::CricketGame::Gizmos {
std::optional<BowlerAnim> BowlerRunUpGizmo::AlignRunUpToReleasePoint() const {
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
PlayerAttributes BowlerInputTest::Attributes() const {
    return {.BowlingSpeed = Speed, .BowlingSwing = Swing, .BowlingAccuracy = Accuracy};
}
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
PlayerAttributes StrikerInputTest::StrikerAttributes() const {
    return {.BattingPower = Power, .BattingElevation = Elevation, .BattingTiming = Timing};
}

void BowlerRunUpDataExtractor::StartRecordingRunUps() {
    m_AnimData.clear();
    IsRecordingRunUps = States.size() == m_Types.size() && m_BowlerAnimator;
    if (!IsRecordingRunUps) return;
    m_BowlerAnimator->Object().SetPosition(Vec3(0)); // recorded positions are relative to the start of the run-up
    m_BowlerAnimator->Play(States[0]);
}
void BowlerRunUpDataExtractor::AnimEventDetachBall() {
    if (!IsRecordingRunUps || HasRecordedAllRunUps()) return;
    const auto& hand = BowlingHandOfState(m_AnimData.size()) == PlayerHand::Left ? m_BowlerLHand : m_BowlerRHand;
    m_BallReleasePosition = hand ? hand->Position() : Vec3(0);
    m_ReleasePosition = m_BowlerAnimator->Object().Position();
    BallReleaseTime = m_BowlerAnimator->Progress() * m_BowlerAnimator->Length();
}
void BowlerRunUpDataExtractor::Update() {
    if (!IsRecordingRunUps || m_BowlerAnimator->Progress() < 0.99f) return;
    const size_t index = m_AnimData.size();
    const Vec3 end = m_BowlerAnimator->Object().Position();
    m_AnimData.push_back({.BowlerType = m_Types[index],
                          .Hand = BowlingHandOfState(index),
                          .Duration = m_BowlerAnimator->Length(),
                          .BallReleaseTime = BallReleaseTime,
                          .FinalPosition = {end.x, end.z},
                          .ReleasePosition = {m_ReleasePosition.x, m_ReleasePosition.z},
                          .BallReleasePosition = m_BallReleasePosition});
    m_BowlerAnimator->Object().SetPosition(Vec3(0));
    IsRecordingRunUps = !HasRecordedAllRunUps();
    if (IsRecordingRunUps) m_BowlerAnimator->Play(States[index + 1]);
}

std::vector<Vec3> BoundaryMarker::InstantiateMarkers(const FieldConfig& field) const {
    std::vector<Vec3> points;
    for (int i = 0; i < m_BoundaryResolution; ++i)
        points.push_back(field.BoundaryLinePosition(static_cast<float>(i) / static_cast<float>(m_BoundaryResolution)));
    return points;
}
} // namespace tAvmo::CricketGame::Gizmos

bool FielderAITest::CanCatchInArc(Vec3 fielderPosition, const Arc& arc, float catchArcTimestamp, float fielderRunningSpeed,
                                  float& timeToCatch) const {
    timeToCatch = UnreachableSeconds;
    if (!m_FieldConfig.IsInsideBoundary(arc.InitialPosition)) return false;
    const float start = HorizontalDistance(fielderPosition, arc.InitialPosition) / fielderRunningSpeed;
    const float end = HorizontalDistance(fielderPosition, arc.FinalPosition()) / fielderRunningSpeed;
    if (start < catchArcTimestamp) {
        timeToCatch = start;
        return true;
    }
    if (!(start > catchArcTimestamp && end < catchArcTimestamp + arc.Duration)) return false;
    for (int sample = 0; sample <= 16; ++sample) {
        const float seconds = static_cast<float>(sample) / 16 * arc.Duration;
        const Vec3 point = arc.CalcPosition(seconds);
        if (!m_FieldConfig.IsInsideBoundary(point)) return false;
        const float reach = HorizontalDistance(fielderPosition, point) / fielderRunningSpeed;
        if (reach >= seconds + catchArcTimestamp) continue;
        timeToCatch = reach;
        return true;
    }
    return false;
}
bool FielderAITest::FindBallInterceptTime(Vec3 fielderPosition,
                                          const tAvmo::CricketGame::GameLogic::BallTrajectory& ballTrajectory,
                                          int trajectoryStartIndex, float fielderCatchHeight, float fielderRunningSpeed,
                                          float& timeToCatch, int& catchArcIndex) const {
    using tAvmo::CricketGame::GameLogic::BallTrajectoryArcType, tAvmo::CricketGame::GameLogic::Projectile;
    float passed = 0;
    int index = -1;
    for (const Arc& arc : ballTrajectory) {
        if (++index < trajectoryStartIndex) continue;
        float first = 0, second = 0;
        const bool isCrossed = Projectile::CalcTimeOfTravelFromHeights(arc.InitialPosition.y, arc.InitialVelocity.y,
                                                                       fielderCatchHeight, arc.Acceleration.y, first, second);
        // `from` and `until` are seconds since the start of the arc; in between, the ball is low enough to catch
        const auto isCaught = [&](float from, float until) {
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
    timeToCatch = UnreachableSeconds;
    catchArcIndex = -1;
    return false;
}

namespace {
using namespace tAvmo::CricketGame::Gizmos;
namespace Tables = tAvmo::CricketGame::Data::Scriptables;
using tAvmo::CricketGame::Data::PlayerHand;

struct DeliveryTestSetup {
    BowlerInputTest Bowler;
    StrikerInputTest Striker;
    Tables::FieldConfig Field = *Load<Tables::FieldConfig>("NetMatch/Field");
    std::shared_ptr<Tables::InitialPositionsConfig> InitialPositions =
        Load<Tables::InitialPositionsConfig>("NetMatch/InitialPositions");
    tAvmo::CricketGame::GameLogic::BattingLogic Batting{
        Load<Tables::BattingConfig>("NetMatch/Batting"), Load<Tables::StrikerGridRegionsConfig>("NetMatch/StrikerGrid"),
        Load<Tables::StrikerTimeRegionsConfig>("NetMatch/StrikerTiming"), Load<Tables::PitchConfig>("NetMatch/Pitch")};
    DeliveryTestSetup() {
        Bowler.RunUpGizmo.AnimConfig = Load<BowlerAnimConfig>("NetMatch/BowlerAnims");
        Bowler.RunUpGizmo.PitchConfig_ = Load<PitchConfig>("NetMatch/Pitch");
        Bowler.BallConfig_ = Load<BallConfig>("NetMatch/Ball");
        Bowler.BowlingConfig_ = Load<BowlingConfig>("NetMatch/Bowling");
    }
};
constexpr Colour Red{1, 0.3f, 0.2f, 1}, Gold{1, 0.8f, 0.2f, 1}, White{1, 1, 1, 1};

void ShowBowlerSetUpFields(DeliveryTestSetup& setup) {
    auto& bowler = setup.Bowler;
    int type = static_cast<int>(bowler.RunUpGizmo.BowlerType), hand = bowler.RunUpGizmo.PlayerHand == PlayerHand::Left;
    if (Tools::ComboBox("bowler", type, {"None", "LegSpin", "OffSpin", "Fast", "Medium"}) && type)
        bowler.RunUpGizmo.BowlerType = static_cast<tAvmo::CricketGame::Data::BowlerType>(type);
    if (Tools::ComboBox("his hand", hand, {"right", "left"}))
        bowler.RunUpGizmo.PlayerHand = hand ? PlayerHand::Left : PlayerHand::Right;
    Tools::Number("release on the crease", bowler.RunUpGizmo.ReleasePosOnCrease, 0, 1);
    Tools::Number("bounce across", bowler.BallBounce_x, 0, 1);
    Tools::Number("bounce along", bowler.BallBounce_z, 0.5f, 1);
    Tools::Number("drag speed", bowler.DragSpeed, 0, 1);
    Tools::Number("drag offset", bowler.DragOffset, -1, 1);
    Tools::Number("precision", bowler.PrecisionPercent, 0, 100);
    Tools::Number("speed", bowler.Speed, 30, 100);
    Tools::Number("swing", bowler.Swing, 30, 100);
    Tools::Number("accuracy", bowler.Accuracy, 30, 100);
}
// Draws the run-up from above, with its start, release and end, and the path of the ball.
void DrawRunUp(const DeliveryTestSetup& setup, const BowlerAnim& run, const std::vector<Vec3>& way) {
    std::vector<std::vector<Vec2>> lines;
    const auto cross = [](Vec2 point) {
        return std::vector<Vec2>{{point.y - 0.4f, point.x},
                                 {point.y + 0.4f, point.x},
                                 {point.y, point.x},
                                 {point.y, point.x - 0.4f},
                                 {point.y, point.x + 0.4f}};
    };
    const Rect pitch = setup.Bowler.RunUpGizmo.PitchConfig_->PitchBounds();
    lines.push_back({{pitch.Y, pitch.X},
                     {pitch.Y, pitch.X + pitch.Width},
                     {pitch.Y + pitch.Height, pitch.X + pitch.Width},
                     {pitch.Y + pitch.Height, pitch.X},
                     {pitch.Y, pitch.X}});
    lines.push_back({{run.StartPosition.y, run.StartPosition.x},
                     {run.ReleasePosition.y, run.ReleasePosition.x},
                     {run.FinalPosition.y, run.FinalPosition.x}});
    for (const Vec2 point : {run.StartPosition, run.ReleasePosition, run.FinalPosition}) lines.push_back(cross(point));
    auto& ball = lines.emplace_back();
    for (const Vec3& point : way) ball.emplace_back(point.z, point.x);
    Tools::PlotLines(lines, {-32, -5}, {22, 5}, {White, Gold, Red, Red, Red, Gold}, 100);
    Tools::Text(fmt::format("Begins at {:.1f}, lets go at {:.1f} after {:.2f} s, ends at {:.1f}", run.StartPosition.y,
                            run.ReleasePosition.y, run.BallReleaseTime, run.FinalPosition.y));
}
// Draws the striker's reach, seen from behind the striker, and the five timing regions in red, yellow and green.
void DrawReachAndTimingRegions(const StrikerInputTest& striker, const tAvmo::CricketGame::GameLogic::BallTrajectory& way,
                               float place) {
    static const auto grid = Load<Tables::StrikerGridRegionsConfig>("NetMatch/StrikerGrid");
    static const auto times = Load<Tables::StrikerTimeRegionsConfig>("NetMatch/StrikerTiming");
    static const auto pitch = Load<PitchConfig>("NetMatch/Pitch")->PitchBounds();
    std::vector<std::vector<Vec2>> lines;
    for (int i = 0; i < 9; ++i) {
        const Rect r = grid->GetRect(i, striker.IsLeftHanded);
        lines.push_back({{r.X, r.Y}, {r.X + r.Width, r.Y}, {r.X + r.Width, r.Y + r.Height}, {r.X, r.Y + r.Height}, {r.X, r.Y}});
    }
    std::vector<Colour> tints(9, White);
    auto& ball = lines.emplace_back();
    for (const Vec3& point : way.CalcPoints(20, 60))
        if (std::abs(point.z - striker.BallPosition_z) < 0.5f) ball.emplace_back(point.x - place, point.y);
    tints.push_back(Gold);
    Tools::PlotLines(lines, {-2, 0}, {2, 2}, tints, 120);
    lines.clear();
    float z = pitch.Y;
    for (const float width : times->GetRegionsForStriker(striker.Timing)) {
        lines.push_back({{z, 0.5f}, {z + width * pitch.Height, 0.5f}});
        z += width * pitch.Height;
    }
    lines.push_back({{striker.BallPosition_z, 0}, {striker.BallPosition_z, 1}});
    Tools::PlotLines(lines, {pitch.Y, 0}, {pitch.Y + pitch.Height, 1}, {Red, Gold, {0.2f, 1, 0.3f, 1}, Gold, Red, White}, 60);
}
void ShowStrikerSetUpFields(DeliveryTestSetup& setup) {
    using namespace tAvmo::CricketGame::GameLogic;
    auto& striker = setup.Striker;
    Tools::Heading("His stroke");
    Tools::Checkbox("left-handed", striker.IsLeftHanded);
    Tools::Checkbox("along the ground", striker._isGroundShot);
    Tools::Number("direction, 0 is straight", striker.ShotDirection, -180, 180);
    Tools::Number("ball at, as he strikes", striker.BallPosition_z, -10, 12);
    Tools::Number("power", striker.Power, 30, 100);
    Tools::Number("elevation", striker.Elevation, 30, 100);
    Tools::Number("timing", striker.Timing, 30, 100);
    const Vec2 place =
        striker.IsLeftHanded ? setup.InitialPositions->StrikerLHPosition() : setup.InitialPositions->StrikerRHPosition();
    const CalcBallTrajectoryAfterBatHitOptions options{
        .StrikerHand = striker.IsLeftHanded ? PlayerHand::Left : PlayerHand::Right,
        .Attributes = striker.StrikerAttributes(),
        .Input = {place.x, place.y, striker.ShotDirection, striker.BallPosition_z, striker._isGroundShot}};
    auto way = setup.Bowler.CalcBallTrajectory();
    DrawReachAndTimingRegions(striker, way, place.x);
    WillBatHitHappenResult hit;
    const bool isHit = setup.Batting.EvaluateBatHitWillHappen(options, way, hit);
    if (isHit) setup.Batting.CalcBallTrajectoryAfterHit(options, hit, way);
    std::vector<std::vector<Vec2>> lines(2);
    for (const Vec3& point : BoundaryMarker().InstantiateMarkers(setup.Field)) lines[0].emplace_back(point.z, point.x);
    for (const Vec3& point : way.CalcPoints(20, 15)) lines[1].emplace_back(point.z, point.x);
    Tools::PlotLines(lines, {-200, -100}, {200, 100}, {White, isHit ? Gold : Red}, 150);
    Tools::Text(isHit ? fmt::format("Timing {:.2f}", hit.ShotTiming) : "He misses it");
}

[[maybe_unused]] const bool IsWindowAdded = Tools::Add("Delivery rig", [] {
    static DeliveryTestSetup setup;
    ShowBowlerSetUpFields(setup);
    const auto run = setup.Bowler.RunUpGizmo.AlignRunUpToReleasePoint();
    if (!run) return Tools::Text("There is no such run-up");
    const auto way = setup.Bowler.CalcBallTrajectory();
    const auto points = way.CalcPoints(8, 30);
    DrawRunUp(setup, *run, points);
    std::vector<Vec2> side;
    for (const Vec3& point : points) side.emplace_back(point.z, point.y);
    Tools::PlotLine(side, {-12, 0}, {22, 3}, Gold, 100);
    FielderAITest fielder;
    float seconds = 0;
    int arc = 0;
    if (fielder.FindBallInterceptTime({0, 0, 20}, way, 0, 1.5f, 7, seconds, arc))
        Tools::Text(fmt::format("A keeper 10 m back has it after {:.2f} s", seconds));
    ShowStrikerSetUpFields(setup);
});
} // namespace

DESCRIBE(BowlerRunUpDataExtractor, m_BowlerAnimator, m_BowlerLHand, m_BowlerRHand, States)
DESCRIBE_ACTIONS(BowlerRunUpDataExtractor, AnimEventDetachBall)
