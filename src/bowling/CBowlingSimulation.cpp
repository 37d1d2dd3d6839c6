/*
 * Computes the whole path of a delivery in advance, within one call, and hands it to the game's
 * state machine. PredictProjectileMotionPath takes the launch values from the bowler's hand, from
 * the given data on the master device, or from the online room on the other one, and checks them
 * before SimulatePath runs. Each step derives a point from m_startPos, m_initialVelocity and
 * m_time, stores it, and lets Advance handle bounces and rolling. A bounce restarts these three
 * values, while m_PreviousTimeCalculated keeps the time of the finished sections.
 */
#include "bowling/CBowlingSimulation.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/GameplayConstants.h"
#include "devtools/CDebugHUD.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "foundation/UIManager.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/RelayFields.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"
#include <fmt/format.h>

using Ball = GameplayConstants::Config::Ball;
using enum CBowlingSimulation::InternalStates;

namespace {
constexpr const char* TrajectoryPropertyName = "BallTrajectoryParams"; // the online room's property with the ball's path
constexpr int MaxSimulationSteps = 3000; // a minute of fixed steps; stops a simulation that would never end

// False for values that no real delivery has, such as those of a damaged message from the other device.
bool IsPlausibleTrajectory(Vec3 from, Vec3 velocity, float turn) {
    // A vector that contains NaN is not plausible either, because every comparison with NaN is false.
    const auto isSound = [](Vec3 vector) { return glm::length(vector) < 1000; };
    // The ball must fly towards positive z. The zero velocity set before the launch fails this
    // test, which is how a delivery without received values gets cancelled.
    return isSound(from) && isSound(velocity) && velocity.z > 0 && std::abs(turn) < 90;
}
} // namespace

// Writes eleven numbers: three vectors of three parts, then the spin and the speed. SetParameters
// reads them by position, so both methods must keep the same order.
std::vector<RelayValue> BallTrajectoryParameters::GetParameters() const {
    std::vector<RelayValue> values;
    for (const Vec3& vector : {startPosition, bouncePosition, initialVelocity})
        for (const float part : {vector.x, vector.y, vector.z}) values.push_back({part});
    values.push_back({spinAngle});
    values.push_back({speed});
    return values;
}
bool BallTrajectoryParameters::SetParameters(const std::vector<RelayValue>& values) {
    // The references let the values be read straight into the members. The caller may use them
    // only if the result is true.
    Vec3 &from = startPosition, &bounce = bouncePosition, &flies = initialVelocity;
    return RelayFields::ReadAll(values, from.x, from.y, from.z, bounce.x, bounce.y, bounce.z, flies.x, flies.y, flies.z,
                                spinAngle, speed);
}
void BallTrajectoryParameters::Print() const {
    const auto text = [](Vec3 vector) { return CUtilities::GetPositionOfObject(vector.x, vector.y, vector.z); };
    DebugUtils::Log(fmt::format("StartPosition - {} bouncePosition - {} initVel - {} spin - {} speed - {} ", text(startPosition),
                                text(bouncePosition), text(initialVelocity), spinAngle, speed));
}

Vec3 BallPositionForMultiplayer::BallPositionBasedOnBowlingStyle_OffSpin_RH(CBowlingData_EBowlingSide side, EBowlingStyle style) {
    const bool isOver = side == CBowlingData_EBowlingSide::OverTheWicket;
    if (style == EBowlingStyle::Style01) return isOver ? Vec3(-0.6f, 2, -9.8f) : Vec3(1.3f, 2, -9.9f);
    return isOver ? Vec3(-1.3f, 1.8f, -8.9f) : Vec3(0.8f, 1.8f, -9);
}
// Takes the release point from fixed values instead of the animated hand. The style matters for
// OffSpin_RH alone: Style01 over the wicket gives (-0.6, 2, -9.8). Types without a case of their
// own share the default.
Vec3 BallPositionForMultiplayer::GetBowlDetachPostion(CBowlingData_EBowlingSide side, EBowlingStyle style) {
    const bool isOver = side == CBowlingData_EBowlingSide::OverTheWicket;
    const Vec3 place = [&] {
        using enum CQBModelPlayer_EBowlerType;
        switch (CGameSettings::CurrentBowlerType) {
        case LegSpin_RH: return isOver ? Vec3(-1.2f, 2, -9.7f) : Vec3(0.75f, 1.95f, -9.7f);
        case OffSpin_RH: return BallPositionBasedOnBowlingStyle_OffSpin_RH(side, style);
        case OffSpin_LH: return isOver ? Vec3(-1.2f, 2, -9.7f) : Vec3(0.75f, 2, -9.6f);
        case Medium_RH: return isOver ? Vec3(-0.7f, 2, -9.6f) : Vec3(1.1f, 2, -9.7f);
        case Medium_LH: return isOver ? Vec3(-0.5f, 1.8f, -9.3f) : Vec3(0.9f, 1.8f, -9.4f);
        default: return isOver ? Vec3(-0.75f, 1.8f, -9.3f) : Vec3(0.9f, 1.8f, -9.3f);
        }
    }();
    // Besides returning the place, this stores it in the game settings, so a call has a lasting
    // effect.
    return CGameSettings::BallReleasePositionForMultiplayer = place;
}

void CBowlingSimulation::OnEnable() {
    // A new map is made instead of clearing the old one, because the last path was handed out as a
    // shared pointer and clearing would empty it for its other holders too.
    m_listOfLineRenderPositions = std::make_shared<BallPathByZ>();
    m_time = 0;
    m_MinSpeedFactorSpeed = 0;
    if (const auto hub = CGameModuleHandler::Instance()) hub->SetBowlerExtermeSpeed(m_MinSpeedFactorSpeed, m_MaxSpeedFactorSpeed);
}

// Draws the finished path if the debug setting is on. The line is created once and then refilled
// for later deliveries.
void CBowlingSimulation::OnDisable() {
    if (!m_listOfLineRenderPositions || !CDebugSettings::IsOn(&CDebugSettings::IsBallTrajectorySimulationPath)) return;
    if (!DebugPath) {
        DebugPath = SceneObject::Create("Path of the ball")->Add<Line>();
        DebugPath->Width = 0.05f;
        DebugPath->From = {1, 0, 0};
        DebugPath->To = {1, 1, 0};
    }
    DebugPath->Points.clear();
    for (const auto& [z, point] : *m_listOfLineRenderPositions) DebugPath->Points.push_back(point.m_position);
}
void CBowlingSimulation::PrintSpeed(float speed) const {
    const auto interface = UIManager::Instance();
    const auto page = interface ? interface->GetDebugPage() : Ref<CDebugHUD>();
    if (!page) return;
    const auto text = fmt::format("{:.1f} km/h", speed * 3.6f);
    // The state still names the section that is ending, so the speed at the first bounce goes to
    // the left and the one at the second to the right. 40 metres a second appear as 144.0 km/h.
    m_state == FirstProjectile ? page->SetLeftSideLogMessage(text) : page->SetRightSideLogMessage(text);
}

// Whichever source supplies the launch values, they pass the same plausibility check before
// anything is simulated.
void CBowlingSimulation::PredictProjectileMotionPath(std::shared_ptr<CBowlingData> data) {
    auto& game = *CGameFSM::S_FSM;
    m_state = FirstProjectile;
    m_initialVelocity = Vec3(0); // cleared, so that the delivery is cancelled if the other device has sent no values
    game.isTrajectorySetForMultiplayer = false;
    if (!game.IsMultiplayerOnlineGame()) {
        // Rounded to whole millimetres: the hand's position differs by rounding errors each time, and the smallest difference
        // could decide which fielder fetches the ball.
        constexpr float Steps = 1000;
        const Vec3 hand = CGameModuleHandler::Instance()->BowlingModuleHandler()->Bowler()->GetBowlersHandTransform()->Position();
        // Written back to the data as well, so that the data and the simulation start from the
        // same point; 1.23449 becomes 1.234.
        data->startPosition = glm::round(hand * Steps) / Steps;
        Launch(data->startPosition, *data);
    } else if (game.IsMultiplayerMasterGame()) {
        SetTrajectorParamsMultiplayer_Master(*data);
    } else {
        SetTrajectoryParameterMultiplayer_OtherClient(*data);
    }
    if (!IsPlausibleTrajectory(m_startPos, m_initialVelocity, m_angle)) {
        DebugUtils::Error("A delivery that nobody can bowl");
        CancelBowlingBecauseOfRaceCondition();
        return;
    }
    // OnEnable supplies the empty path and sets m_time to 0, and SimulatePath relies on both, so
    // enabling has to come first.
    SetEnabled(true);
    m_BounceCount = 0;
    SimulatePath();
}
void CBowlingSimulation::Launch(Vec3 from, const CBowlingData& data) {
    m_startPos = from;
    m_bouncePos = data.BouncePosition();
    m_speed = CUtilities::ConvertMeterPerSecondFrom(data.BowlingAttributes().Speed);
    m_angle = data.SpinAngle();
    // Comes last, because it is computed from the three values set above.
    m_initialVelocity = CalculateLaunchVector(m_startPos, m_bouncePos, m_speed);
}
void CBowlingSimulation::SetTrajectorParamsMultiplayer_Master(CBowlingData& data) {
    auto& relay = Service<Relay>();
    // If this device is not the room's master, nothing is launched or shared. The velocity then
    // stays zero and the caller cancels the delivery.
    if (!relay.IsMaster()) return;
    Launch(data.startPosition, data);
    const BallTrajectoryParameters shared{m_startPos, m_bouncePos, m_initialVelocity, m_angle, m_speed};
    relay.SetProperties({{TrajectoryPropertyName, {shared.GetParameters()}}});
    shared.Print();
}
// Takes over the velocity as sent instead of calculating it again, so that both devices simulate
// from the same numbers. If the property is absent, has another type or cannot be read, the
// members keep the zero velocity and the caller cancels. The data receives the start, the bounce
// and the spin too.
void CBowlingSimulation::SetTrajectoryParameterMultiplayer_OtherClient(CBowlingData& data) {
    const auto properties = Service<Relay>().Properties();
    const auto found = properties.find(TrajectoryPropertyName);
    const auto* values = found == properties.end() ? nullptr : std::get_if<RelayValues>(&found->second.Value);
    BallTrajectoryParameters shared;
    if (!values || !shared.SetParameters(*values)) {
        DebugUtils::Error("BallTrajectory params null");
        return;
    }
    data.startPosition = m_startPos = shared.startPosition;
    data.SetBouncePosition(m_bouncePos = shared.bouncePosition);
    data.SetSpinAngle(m_angle = shared.spinAngle);
    m_initialVelocity = shared.initialVelocity;
    m_speed = shared.speed;
    shared.Print();
}

// Finds the velocity that brings the ball from start to end under gravity, with the speed applied
// along the ground. For 20 metres at 40 metres a second the flight lasts 0.5 seconds; with a drop
// of 2 metres and a gravity of -9.81, the vertical part is (-2 + 1.226) / 0.5, about -1.55.
Vec3 CBowlingSimulation::CalculateLaunchVector(Vec3 start, Vec3 end, float speed) const {
    const Vec3 way = end - start;
    // The two lower limits prevent a division by zero for a ball without speed or without
    // distance.
    const float seconds = std::max(glm::length(Vec2(way.x, way.z)) / std::max(speed, 1.0f), Time::FixedStep);
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    const float drop = bowling ? bowling->ProcessBounceAsPerThePitchType(way.y) : way.y;
    return {way.x / seconds, (drop - CGameSettings::m_GravityVector.y * seconds * seconds / 2) / seconds, way.z / seconds};
}
// Computes the place directly from the start of the section, so errors do not add up from step to
// step. The centre of the ball never sinks below its radius, and a rolling ball stays at that
// height.
Vec3 CBowlingSimulation::GetBallPositionByVelocity(Vec3 start, Vec3 velocity, float seconds) const {
    Vec3 place = start + velocity * seconds;
    place.y += CGameSettings::m_GravityVector.y * seconds * seconds / 2;
    if (place.y <= CGameSettings::m_ballRadius || m_state == Rolling) place.y = CGameSettings::m_ballRadius;
    return place;
}
// Uses the time within the current section, so it must be called before a bounce sets m_time back
// to 0.
void CBowlingSimulation::GetFinalVelocityNow() {
    m_finalVelocityPerUpdate = m_initialVelocity + CGameSettings::m_GravityVector * m_time;
}

void CBowlingSimulation::SimulatePath() {
    m_PreviousTimeCalculated = 0;
    bool isMoving = true;
    for (int step = 0; isMoving; ++step) {
        const Vec3 point = GetBallPositionByVelocity(m_startPos, m_initialVelocity, m_time);
        Store(point);
        isMoving = Advance(point);
        // After a bounce Advance has set the time to 0, so the next point lies one step into the
        // new section and the bounce point is not computed twice.
        m_time += Time::FixedStep;
        // Ordinary steps continue here. What follows is reached only if the step limit is used up
        // or another ball is already in play.
        if (step < MaxSimulationSteps && !IsPreviousBallInPlay()) continue;
        DebugUtils::Error(step < MaxSimulationSteps ? "A delivery began before the last one was over"
                                                    : "A delivery without an end");
        CancelBowlingBecauseOfRaceCondition();
        break;
    }
    CGameFSM::S_FSM->SetBowlingTrajectoryPositions(m_listOfLineRenderPositions);
    // Triggers OnDisable, which may draw the path, and lets the next delivery pass through
    // OnEnable again.
    SetEnabled(false);
}
// The last points of a rolling ball are left out: they are computed from its falling speed, and would lead back towards the
// bowler.
void CBowlingSimulation::Store(Vec3 point) {
    auto& path = *m_listOfLineRenderPositions;
    if (m_state == Rolling && !path.empty() && point.z < path.rbegin()->first) return;
    // Points are keyed by their distance along the pitch, and their time counts from the launch:
    // 0.1 seconds after a bounce at 0.5 seconds is stored as 0.6.
    path.emplace(point.z, CBallPositionNTime{point, m_time + m_PreviousTimeCalculated});
}

// Moves the ball on to its next state if needed, and returns false once it has come to rest.
bool CBowlingSimulation::Advance(Vec3 point) {
    const bool isDown = point.y <= CGameSettings::m_ballRadius;
    const auto squared = [](Vec3 velocity) { return glm::dot(velocity, velocity); };
    // Kept from the last time the velocity was computed, since the cases below overwrite it; the
    // tests for a slow ball use this earlier value.
    const Vec3 before = m_finalVelocityPerUpdate;
    const auto bounce = [&](InternalStates next, bool turns) {
        if (m_state != BowlerProjectile) PrintSpeed(glm::length(m_finalVelocityPerUpdate));
        // The section's time has to be added before BounceCheck clears it. The count is also
        // raised first, so BounceCheck sees 1 at the first bounce.
        m_PreviousTimeCalculated += m_time;
        m_state = next;
        ++m_BounceCount;
        BounceCheck(point, m_finalVelocityPerUpdate, turns);
    };
    switch (m_state) {
    case FirstProjectile:
        if (!isDown) break;
        GetFinalVelocityNow();
        bounce(SecondProjectile, true);
        break;
    case SecondProjectile:
        GetFinalVelocityNow();
        // Just after a bounce the ball can still be at ground level while rising. Without the test
        // for a falling ball it would bounce again at once.
        if (isDown && m_finalVelocityPerUpdate.y < 0) bounce(BowlerProjectile, false);
        // Below 1 metre a second the path ends here without a rolling phase.
        return squared(before) >= 1;
    case BowlerProjectile:
        if (squared(before) < Ball::SquareMagnitutudeForRolling) {
            StartRolling(point);
            break;
        }
        GetFinalVelocityNow();
        if (isDown && m_finalVelocityPerUpdate.y < 0) bounce(BowlerProjectile, false);
        break;
    case Rolling: {
        // 0.01 is the lowest speed that DecreaseVelocityWhileRolling sets for a ball that has run
        // out of speed, so reaching it means the ball has stopped.
        const bool hasStopped = glm::length(m_initialVelocity) <= 0.01f;
        DecreaseVelocityWhileRolling(m_initialVelocity);
        return !hasStopped;
    }
    default: break;
    }
    return true;
}

// Begins a new section at the bounce point. The part along the ground is turned by the spin if
// requested and then scaled, while the vertical part is reversed and scaled separately.
void CBowlingSimulation::BounceCheck(Vec3 ball, Vec3 velocity, bool turns) {
    Vec3 along(velocity.x, 0, velocity.z);
    if (turns) along = FromEuler({0, m_angle, 0}) * along;
    // Converts to km/h, the unit of the two limits, so 36 metres a second become 129.6. The
    // result, from 0 to 1, is the place at which both curves are read.
    const float speed =
        CUtilities::NormaliseInRange(glm::length(velocity) * 18 / 5, m_MinSpeedFactorSpeed, m_MaxSpeedFactorSpeed, 0, 1);
    const bool isSpinner = CGameSettings::IsBowlerSpinner;
    along *= (isSpinner ? m_SpeedFactor : m_SpeedFactorFastBowler).At(speed);
    float height = (isSpinner ? m_BounceFactor : m_BounceFactorFastBowler).At(speed);
    // With a factor of 0.5, a ball falling at 6 metres a second rises at 3 after the first bounce,
    // but at 2.4 after the second to the sixth.
    if (m_BounceCount >= 2 && m_BounceCount <= 6) height *= 0.8f;
    m_startPos = ball;
    m_initialVelocity = {along.x, -velocity.y * height, along.z};
    m_time = 0;
}

void CBowlingSimulation::StartRolling(Vec3 point) {
    m_state = Rolling;
    // As with a bounce, the elapsed time is saved before m_time is cleared, so that the stored
    // times keep rising.
    m_PreviousTimeCalculated += m_time;
    m_startPos = point;
    m_time = 0;
    // Starts from the velocity at the beginning of the last section, not from the current one,
    // which gravity has changed since.
    m_initialVelocity = m_finalVelocityPerUpdate = m_initialVelocity * Ball::IncreaseFactorSpeedForRolling;
}
void CBowlingSimulation::DecreaseVelocityWhileRolling(Vec3 velocity) {
    const float speed = glm::length(velocity) - 0.1f;
    m_initialVelocity = Normalised(velocity) * (speed < 0 ? 0.01f : speed);
}

// Either sign is enough. Without a ball state machine, the flag in the settings decides alone.
bool CBowlingSimulation::IsPreviousBallInPlay() const {
    const auto states = CBallFSM::Instance();
    return CGameSettings::isBowlingProjectileUpdating || (states && states->IsInState(CBallState_StateEvents::BowlingProjectile));
}
// Common way out for implausible launch values and for a simulation that was broken off. The ball
// is marked dead first, so the states entered afterwards already find that type.
void CBowlingSimulation::CancelBowlingBecauseOfRaceCondition() {
    const auto hub = CGameModuleHandler::Instance();
    CGameSettings::m_EBallType = CGameSettings::EBallType::DEAD_BALL;
    hub->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingCancelState);
    hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::InHand);
}

DESCRIBE(CBowlingSimulation, m_BounceFactor, m_SpeedFactor, m_SpeedFactorFastBowler, m_BounceFactorFastBowler)
