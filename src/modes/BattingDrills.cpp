#include "modes/BattingDrills.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CThirdProjectileState.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Running.h"
#include "data/CPlayerModelEnums.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/physics/Physics.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/SoundEnums.h"
#include "scoring/CBallDataVO.h"
#include "scoring/ScoringEnums.h"

namespace S = CGameSettings;
using Boundary = CBallDataVO_eBallBoundryType;
using Handedness = CPlayerModel_EPlayerHandness;

void BattingTrainingManager::StartDrill(const BasicBattingTrainingData& record, int target) {
    BallsInDrill = record.m_BallsCount;
    Target = target;
    ballsBowled = successes = 0;
    S::NetsModeBoundryType = Boundary::none;
    ResetCounters(BallsInDrill, Target);
    RegisterEvents();
}
void BattingTrainingManager::OnBallResetDone() {
    auto& career = Career();
    const auto ball = LastBall();
    const int done = ball ? SuccessesOfBall(*ball) : 0;
    S::NetsModeBoundryType = Boundary::none;
    // a wide is bowled again, because the batsman cannot reach it
    if (done == 0 && ball && ball->m_BallType == S::EBallType::WIDE_BALL) return;
    S::IsLastBallStateWideBallNetsMode = false; // this wide counts, so the score must not say that it does not
    career.ballCount = ++ballsBowled;
    successes = static_cast<int16_t>(std::min(successes + done, Target));
    career.taskDone = successes;
    if (successes >= Target) return OnTrainingComplete();
    const int left = BallsInDrill - ballsBowled;
    if (left <= 0 || (CanDrillFailEarly() && left * MaxSuccessesPerBall() < Target - successes)) OnTrainingFailed();
}

void BoundryTrainingManager::InitializeTrainingData(const BoundryTrainingData& record) {
    boundryTrainingData = record;
    StartDrill(record, record.m_TargetBoundryCount);
}
int BoundryTrainingManager::SuccessesOfBall(const CBallDataVO& ball) {
    return ball.m_BallType == S::EBallType::NORMAL_BALL && S::NetsModeBoundryType == boundryTrainingData.m_BoundryType;
}
int BallStrikeTrainingManager::SuccessesOfBall(const CBallDataVO& ball) { return ball.BallCanBeHit; }
// The batsman may leave the ball alone: this drill only judges where he stands when the ball reaches him.
void MoveBatsManTrainingManager::Update() {
    const auto flight = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    if (!striker || !flight || flight->m_stateEvent != CBallState_StateEvents::BowlingProjectile) return;
    const Vec3 feet = striker->Object().Position();
    constexpr float FeetToBat = 0.375f; // sideways distance in metres from the feet to the middle of the bat
    if (flight->GetBall()->Object().Position().z <= feet.z)
        BatXAtBallArrival = feet.x + (striker->IsLeftHanded() ? FeetToBat : -FeetToBat);
}
int MoveBatsManTrainingManager::SuccessesOfBall(const CBallDataVO& ball) {
    const auto bat = std::exchange(BatXAtBallArrival, {});
    if (!bat || !ball.m_bouncePos) return 0;
    const float away = std::abs(*bat - ball.m_bouncePos->m_Position_X);
    DebugUtils::Log("Away from the ball's line: " + std::to_string(away));
    return away <= MaxDistanceFromBatToBallLine;
}
std::string MoveBatsManTrainingManager::GetHintAfterFailedBall() const {
    const float bounce = CGameModuleHandler::Instance()->BowlingData()->BouncePosition().x;
    const bool isMissed = BatXAtBallArrival && std::abs(*BatXAtBallArrival - bounce) > MaxDistanceFromBatToBallLine &&
                          S::m_EBallType != S::EBallType::WIDE_BALL;
    return isMissed ? "MOVE UNTIL YOUR BAT IS BEHIND THE RED SPOT" : "";
}
void MoveBatsManTrainingManager::OnBallResetDone() {
    // the next ball pitches to the left or to the right of the stumps, at random
    auto& place = Career().TrainingModeAIPitchPosition.x;
    if (Random::Shared().Between(0, 2)) place = -place;
    BattingTrainingManager::OnBallResetDone();
}

std::vector<int16_t> RegionTrainingManager::RegionIdsOf(const RegionType& regions, Handedness hand) {
    const bool flags[] = {regions.R0, regions.R1, regions.R2, regions.R3, regions.R4,  regions.R5,
                          regions.R6, regions.R7, regions.R8, regions.R9, regions.R10, regions.R11};
    std::vector<int16_t> ids;
    for (int16_t i = 0; i < 12; ++i)
        if (flags[i]) ids.push_back(hand == Handedness::Right ? i : static_cast<int16_t>(11 - i));
    return ids;
}
void RegionTrainingManager::SetRegionIdList(const RegionType& regions, Handedness hand) {
    BatsmanHand = hand;
    regionidList = RegionIdsOf(regions, hand);
    RegionMiddleAngles.clear();
    // each of the 12 regions covers 30 degrees; `turn` points to the middle of the region
    for (const int16_t id : regionidList) {
        const float turn = static_cast<float>(hand == Handedness::Right ? id : 11 - id) * 30 + 15 - 180;
        RegionMiddleAngles.push_back(hand == Handedness::Right ? turn : -turn);
    }
    const auto flag = Load<SceneObject>("CareerMode/Trainings/Direction");
    if (!flag) return;
    for (const float turn : RegionMiddleAngles) {
        const auto way = Instantiate(*flag, &Object());
        way->SetPosition(StrikerPosition);
        way->SetRotation(FromEuler({0, turn, 0}));
    }
}
bool RegionTrainingManager::IsHitIntoRegion(const CBallDataVO& ball) const {
    const auto batting = CGameModuleHandler::Instance()->BatsmanModuleHandler();
    if (!ball.BallCanBeHit || !ball.m_vecDirection || !batting) return false;
    const float angle = batting->GetShotAngleInDegree(
        {ball.m_vecDirection->m_Position_X, ball.m_vecDirection->m_Position_Y, ball.m_vecDirection->m_Position_Z});
    const bool isRight = BatsmanHand == Handedness::Right;
    for (const auto& region : batting->m_BattingRegionData) {
        const float from = isRight ? region.m_MinAngle : 360 - region.m_MaxAngle,
                    to = isRight ? region.m_MaxAngle : 360 - region.m_MinAngle;
        if (angle >= from && angle <= to) return std::ranges::find(regionidList, region.m_RegionId) != regionidList.end();
    }
    return false;
}
void RegionShotTrainingManager::InitializeTrainingData(const RegionShotTrainingData& record) {
    m_RegionShotTrainingData = record;
    SetRegionIdList(record.m_RegionsToCheck, record.m_BatsmanHanded);
    StartDrill(record, record.m_TargetStrikeCount);
}
int RegionShotTrainingManager::SuccessesOfBall(const CBallDataVO& ball) {
    const Boundary wanted = m_RegionShotTrainingData.m_BoundryType;
    return IsHitIntoRegion(ball) &&
           (wanted == Boundary::none || (ball.m_BallType == S::EBallType::NORMAL_BALL && S::NetsModeBoundryType == wanted));
}

int BaseRunningTrainingManager::CountCancelledRuns(const CBallDataVO& ball) {
    return ball.m_ListOfRunningAction ? static_cast<int>(std::ranges::count(*ball.m_ListOfRunningAction,
                                                                            BatsmenInputEnum::CancelRun, &BatsmenInput::action))
                                      : 0;
}
int CancelRunTrainingManager::SuccessesOfBall(const CBallDataVO& ball) { return CountCancelledRuns(ball) > 0; }
int RunnningTrainingmanager::SuccessesOfBall(const CBallDataVO& ball) {
    return CountCancelledRuns(ball) == 0 && ball.m_RunsScored >= RequiredRunsPerBall;
}
void CollectRunsInRegionTrainingManager::InitializeTrainingData(const ColectRunsInRegionData& record) {
    SetRegionIdList(record.m_RegionsToCheck, record.m_BatsmanHanded);
    StartDrill(record, record.m_RunsToCollect);
}
int CollectRunsInRegionTrainingManager::SuccessesOfBall(const CBallDataVO& ball) {
    if (!IsHitIntoRegion(ball)) return 0;
    return S::NetsModeBoundryType == Boundary::six ? 6 : S::NetsModeBoundryType == Boundary::four ? 4 : ball.m_RunsScored;
}
void RunnningTrainingmanager::InitializeTrainingData(const RunningTrainingData& record) {
    RequiredRunsPerBall = record.m_RunsOnOneBall;
    StartDrill(record, record.m_GoalCount);
}

void ObjectHitTrainingManager::InitializeTrainingData(const ObjectHitTrainingData& record) {
    objectHitTrainingData = record;
    ResetCounters(record.m_BallsCount, static_cast<int>(record.m_HitObjectData.size()));
    GenerateHitObjects();
    RegisterEvents(); // a drill without targets needs these events, too: it ends after the first ball
}
void ObjectHitTrainingManager::GenerateHitObjects() {
    Availableballs = objectHitTrainingData.m_BallsCount;
    m_HitObjectsList.clear();
    for (const auto& data : objectHitTrainingData.m_HitObjectData) {
        const auto original = Load<SceneObject>("CareerMode/Trainings/HitObject");
        if (!original) return DebugUtils::Error("There is no target to set up");
        const auto target = Instantiate(*original)->Get<CHitObject>();
        target->SetData(this, data);
        m_HitObjectsList.push_back(target);
    }
}
void ObjectHitTrainingManager::OnBallResetDone() {
    auto& career = Career();
    if (const auto ball = LastBall(); ball && ball->m_BallType == S::EBallType::WIDE_BALL) return; // bowled again
    --Availableballs;
    ++career.ballCount;
    for (const auto& target : std::vector(m_HitObjectsList)) {
        if (target->hit >= target->hitLimit && Availableballs >= target->ballLimit) {
            std::erase(m_HitObjectsList, target);
            Destroy(Ref<SceneObject>(&target->Object()));
            ++career.taskDone;
        } else if (Availableballs < target->ballLimit) {
            DebugUtils::Log(":: On " + target->Object().Name + " You Unable To Hit: " + std::to_string(target->hitLimit) +
                            " Within: " + std::to_string(target->ballLimit) + " Ball");
            return OnTrainingFailed();
        }
    }
    if (m_HitObjectsList.empty()) {
        DebugUtils::Log(":: Success :: All Target Hit.");
        return OnTrainingComplete();
    }
    // Each target needs a ball of its own. Checked after the targets, because the last ball may still hit the last of them.
    if (Availableballs < std::ssize(m_HitObjectsList)) OnTrainingFailed();
}
void ObjectHitTrainingManager::OnDestroy() {
    BaseTrainingManager::OnDestroy();
    for (const auto& target : m_HitObjectsList)
        if (target) Destroy(Ref<SceneObject>(&target->Object()));
    m_HitObjectsList.clear();
}

void CHitObject::SetData(Ref<ObjectHitTrainingManager> drill, const HitObjectData& data) {
    auto& object = Object();
    object.Name = data.m_ObjectToHit;
    hitLimit = data.m_HitCount;
    ballLimit = data.m_BallsCount;
    object.SetParent(&drill->Object());
    object.SetPosition(data.m_Position);
    object.SetActive(true);
}
void CHitObject::CountHit(const std::string& ball) {
    if (std::exchange(IsHitCounted, true)) return;
    ++hit;
    DebugUtils::Log(": " + ball + " >> Hit >> " + Object().Name);
}
void CHitObject::OnTriggerEnter(Collider& other) {
    if (other.Object().Layer == ballLayerID) CountHit(other.Object().Name);
}
// `side` is the ball's z in the target's own space: its sign tells whether the front or the back was hit
void CHitObject::BounceBall(Vec3 place, float side) {
    if (std::exchange(HasBallBouncedOffTarget, true)) return;
    const auto ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball();
    CountHit(ball->Object().Name);
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(CSFX_Type::sfx_cricket_inGame_ball_wicket_direct_hit);
    const auto states = CBallFSM::Instance();
    if (!states || !states->IsInState(CBallState_StateEvents::ThirdProjectile)) return;
    if (const auto flight = states->GetStateByTransitionEvent<CThirdProjectileState>(CBallState_StateEvents::ThirdProjectile))
        flight->BounceOff(place, Object().Rotation() * Vec3(0, 0, side < 0 ? -1 : 1));
    PreviousBallPosition = place;
}
// Checks the ball's whole path since the last frame, because a hit ball moves in steps that are longer than the target is thick.
void CHitObject::Update() {
    const auto hub = CGameModuleHandler::Instance();
    const auto balls = hub ? hub->BallModuleHandler() : Ref<CBallModuleHandler>();
    const auto ball = balls ? balls->Ball() : Ref<CBall>();
    if (!ball || !S::m_bBallHit) {
        PreviousBallPosition.reset();
        IsHitCounted = HasBallBouncedOffTarget = false;
        return;
    }
    const auto box = Object().Get<BoxCollider>();
    const Vec3 now = ball->Object().Position(), before = std::exchange(PreviousBallPosition, now).value_or(now);
    if (!box) return;
    const int steps = std::max(1, static_cast<int>(glm::distance(now, before) / 0.2f));
    const Mat4 inside = glm::inverse(Object().LocalToWorld());
    for (int i = 0; i <= steps; ++i) {
        const Vec3 place = glm::mix(before, now, static_cast<float>(i) / static_cast<float>(steps));
        const Vec3 point = Vec3(inside * glm::vec4(place, 1)) - box->Centre;
        if (std::abs(point.x) <= box->Size.x / 2 + 0.1f && std::abs(point.y) <= box->Size.y / 2 + 0.1f &&
            std::abs(point.z) <= box->Size.z / 2 + 0.1f)
            return BounceBall(place, point.z);
    }
}

DESCRIBE(BoundryTrainingManager)
DESCRIBE(BallStrikeTrainingManager)
DESCRIBE(MoveBatsManTrainingManager)
DESCRIBE(RegionShotTrainingManager)
DESCRIBE(CollectRunsInRegionTrainingManager)
DESCRIBE(CancelRunTrainingManager)
DESCRIBE(RunnningTrainingmanager)
DESCRIBE(ObjectHitTrainingManager)
DESCRIBE(CHitObject)
