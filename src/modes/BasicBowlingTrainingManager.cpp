#include "modes/BasicBowlingTrainingManager.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "scoring/CBallDataVO.h"

namespace S = CGameSettings;

void BasicBowlingTrainingManager::InitializeTrainingData(const BasicBowlingTrainingData& record) {
    basicBowlingTrainingData = record;
    ballsCount = 0;
    m_CurrentBowlingSideIndex = m_BowlingSideCount = 0;
    m_CurrentBowlingSideToCheck.reset();
    deliveredPitchRegionCount.clear();
    deliveredSpinTypeCount.clear();
    if (!record.m_BowlingSidesToCheck.empty()) {
        m_CurrentBowlingSideToCheck = record.m_BowlingSidesToCheck.front();
        SetBatsmanHand(m_CurrentBowlingSideToCheck->m_BatsmanHandness);
    }
    for (const auto& region : record.m_PitchRegionsToCheck) deliveredPitchRegionCount[region.m_PitchRegion] = 0;
    for (const auto& spin : record.m_SpinTypesToCheck) deliveredSpinTypeCount[spin.m_SpinType] = 0;
    ResetCounters(record.m_BallsCount, record.m_TaskCount);
    m_TotalTaskCountForProperBowl = GetTotalTaskCountForProperBowl();
    RegisterEvents();
}
void BasicBowlingTrainingManager::SetBatsmanHand(CPlayerModel_EPlayerHandness hand) {
    CGameFSM::S_FSM->m_NetsBatsmanHanded = static_cast<int>(hand);
    basicBowlingTrainingData.m_BatsmanHanded = hand;
}
int16_t BasicBowlingTrainingManager::GetTotalTaskCountForProperBowl() const {
    const auto& record = basicBowlingTrainingData;
    return static_cast<int16_t>(record.m_CheckWicket + !record.m_PitchRegionsToCheck.empty() +
                                !record.m_BowlingSidesToCheck.empty() + !record.m_SpinTypesToCheck.empty() +
                                record.m_CheckFieldingBehavior);
}

void BasicBowlingTrainingManager::Update() {
    const auto hub = CGameModuleHandler::Instance();
    const auto bowling = hub ? hub->BowlingModuleHandler() : Ref<CBowlingModuleHandler>();
    // The required lengths depend on the bowler's action, so they are marked as soon as its animation is known.
    if (bowling && bowling->CurrentBowlingAnimData && !std::exchange(AreRequiredLengthsMarked, true)) MarkRequiredPitchLengths();
}
void BasicBowlingTrainingManager::MarkRequiredPitchLengths() {
    for (const auto& mark : std::exchange(PitchLengthMarkers, {})) Destroy(mark);
    LengthRangesLeftToBowl.clear();
    const auto original = Load<SceneObject>("CareerMode/Trainings/Length");
    if (!original) return;
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    for (const auto& asked : deliveredPitchRegionCount) {
        const auto part = bowling->FindPitchRange(
            [&](Vec3 landing) { return GetPitchRegion(basicBowlingTrainingData.m_BowlerType, landing) == asked.first; });
        if (!part) continue;
        const auto& [from, to] = LengthRangesLeftToBowl.emplace_back(*part);
        const auto& mark = PitchLengthMarkers.emplace_back(Instantiate(*original, &Object()));
        mark->SetPosition({0, 0, (from + to) / 2});
        mark->SetLocalScale({1, 1, to - from});
    }
}

void BasicBowlingTrainingManager::OnBallResetDone() {
    AreRequiredLengthsMarked = false;
    const auto ball = LastBall();
    // a no-ball or wide does not count for the drill, because it is bowled again
    if (!ball || ball->m_BallType != S::EBallType::NORMAL_BALL) return;
    auto& career = Career();
    career.ballCount = ++ballsCount;
    if (CountPassedChecks(*ball) >= m_TotalTaskCountForProperBowl) ++career.taskDone;
    if (IsTrainingSuccess() || IsTrainingFailed()) return;
    if (basicBowlingTrainingData.m_BallsCount - ballsCount < career.totalTaskToDo - career.taskDone) OnTrainingFailed();
}
bool BasicBowlingTrainingManager::IsTrainingFailed() {
    const bool hasFailed = IsOutOfBowl() && Career().taskDone < basicBowlingTrainingData.m_TaskCount;
    if (hasFailed) OnTrainingFailed();
    return hasFailed;
}
bool BasicBowlingTrainingManager::IsTrainingSuccess() {
    const bool isDone = Career().taskDone >= basicBowlingTrainingData.m_TaskCount;
    if (isDone) OnTrainingComplete();
    return isDone;
}

namespace {
// Counts a delivery towards the quota of its kind. Returns 0 if this kind has no quota, or its quota is already met.
template <class Kind, class List, class Of>
int CountDeliveryTowardsQuota(std::map<Kind, int>& counts, const List& list, Kind kind, Of of) {
    const auto count = counts.find(kind);
    if (count == counts.end()) return 0;
    const auto entry = std::ranges::find(list, kind, of);
    if (++count->second >= entry->m_TargetCount) counts.erase(count);
    return 1;
}
} // namespace
int BasicBowlingTrainingManager::CountPassedChecks(const CBallDataVO& ball) {
    const auto& record = basicBowlingTrainingData;
    int points = CountDeliveryTowardsSideQuota(ball);
    if (record.m_CheckWicket) points += ball.m_Wicket == record.m_WicketType;
    if (!deliveredPitchRegionCount.empty() && ball.m_bouncePos) {
        const Vec3 bounce(ball.m_bouncePos->m_Position_X, ball.m_bouncePos->m_Position_Y, ball.m_bouncePos->m_Position_Z);
        points += CountDeliveryTowardsQuota(deliveredPitchRegionCount, record.m_PitchRegionsToCheck,
                                            GetPitchRegion(record.m_BowlerType, bounce), &PitchRegionToCheck::m_PitchRegion);
    }
    if (!record.m_SpinTypesToCheck.empty()) {
        const bool isRight = CGameFSM::S_FSM->m_NetsBowlerHanded == 0;
        points += CountDeliveryTowardsQuota(deliveredSpinTypeCount, record.m_SpinTypesToCheck,
                                            isRight == (ball.BowlingData_SpinAngle >= 0) ? Spin::OffSpin : Spin::LegSpin,
                                            &SpinTypeToCheck::m_SpinType);
    }
    if (record.m_CheckFieldingBehavior) {
        const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
        const auto fields = fielding && fielding->m_fieldSetting ? fielding->m_fieldSetting->GetListOfPresetFromGameMode()
                                                                 : std::vector<CFieldingPreset>();
        const auto place = static_cast<size_t>(ball.m_ifieldsetID);
        const bool isProper = place < fields.size() && fields[place].m_FieldingBehavior == record.m_FieldingBehavior;
        DebugUtils::Log(isProper ? "Proper fielding set" : "Proper fielding not set");
        points += isProper;
    }
    return points;
}
int BasicBowlingTrainingManager::CountDeliveryTowardsSideQuota(const CBallDataVO& ball) {
    const auto& sides = basicBowlingTrainingData.m_BowlingSidesToCheck;
    if (sides.empty()) return 0;
    if (!m_CurrentBowlingSideToCheck) return 1;
    if (ball.BowlingData_BowlingSide != m_CurrentBowlingSideToCheck->m_BowlingSide) return 0;
    if (++m_BowlingSideCount < m_CurrentBowlingSideToCheck->m_TargetCount) return 1;
    m_BowlingSideCount = 0;
    if (++m_CurrentBowlingSideIndex >= std::ssize(sides)) {
        m_CurrentBowlingSideToCheck.reset();
        return 1;
    }
    m_CurrentBowlingSideToCheck = sides[static_cast<size_t>(m_CurrentBowlingSideIndex)];
    SetBatsmanHand(m_CurrentBowlingSideToCheck->m_BatsmanHandness);
    const auto batting = CGameModuleHandler::Instance()->BatsmanModuleHandler();
    if (!basicBowlingTrainingData.m_EnableBatsman || !batting) return 1;
    batting->DoStop();
    StrikerCreatedSubscription = batting->OnStrikerCreated.Add(this, [this] { OnStrikerCreated(); });
    Run(batting->SetupAvatarForNets()); // replaces the striker, because the next check may ask for a left-hander
    return 1;
}
void BasicBowlingTrainingManager::OnStrikerCreated() {
    const auto batting = CGameModuleHandler::Instance()->BatsmanModuleHandler();
    batting->OnStrikerCreated.Remove(std::exchange(StrikerCreatedSubscription, 0));
    batting->DoStart();
}
void BasicBowlingTrainingManager::OnDestroy() {
    BaseTrainingManager::OnDestroy();
    const auto hub = CGameModuleHandler::Instance();
    if (hub && StrikerCreatedSubscription) hub->BatsmanModuleHandler()->OnStrikerCreated.Remove(StrikerCreatedSubscription);
}

BasicBowlingTrainingManager::Region BasicBowlingTrainingManager::GetPitchRegion(CQWBowlerType, Vec3 bounce) {
    // The regions depend on the current bowler, as in a match. The first parameter is not used.
    return CGameModuleHandler::Instance()->BowlingModuleHandler()->GetPitchRegionForCurrentBowler(bounce);
}

DESCRIBE(BasicBowlingTrainingManager)
