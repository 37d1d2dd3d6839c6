// The striker's shot, from the user's swipe until bat and ball meet.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBattingAI.h"
#include "batting/CHitRegionInUse.h"
#include "batting/ExtensionMethods_Batting.h"
#include "bowling/BallPath.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModelEnums.h"
#include "data/GameplayConstants.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using CUtilities::NormaliseInRange;

void CBatsmanModuleHandler::SetShotDirection(Vec3 a_vDirectionalSwipe) {
    if (m_Striker) m_Striker->ReceiveShotDirection(a_vDirectionalSwipe);
}
// Degrees: 0 and 360 are straight down the pitch, 90 is square on the off side, for left-handers too.
float CBatsmanModuleHandler::GetShotAngleInDegree(Vec3 m_ShotDirection) {
    const float x = m_Striker && m_Striker->IsLeftHanded() ? -m_ShotDirection.x : m_ShotDirection.x;
    return std::atan2(x, m_ShotDirection.z) * 57.29578f + 180;
}
int CBatsmanModuleHandler::GetRegionNumber(float m_ShotAngleInDegree) {
    int found = 0;
    for (const auto& region : m_BattingRegionData)
        if (region.m_MinAngle <= m_ShotAngleInDegree && m_ShotAngleInDegree <= region.m_MaxAngle) found = region.m_RegionId;
    return found;
}
int CBatsmanModuleHandler::GetRegionNumber(Vec3 shotDirection, CPlayerModel_EPlayerHandness batsmanHandness) {
    const bool isLeft = batsmanHandness == CPlayerModel_EPlayerHandness::Left;
    const float angle = std::atan2(isLeft ? -shotDirection.x : shotDirection.x, shotDirection.z) * 57.29578f + 180;
    for (const auto& region : m_BattingRegionData)
        if ((isLeft ? 360 - region.m_MaxAngle : region.m_MinAngle) <= angle &&
            angle <= (isLeft ? 360 - region.m_MinAngle : region.m_MaxAngle))
            return region.m_RegionId;
    return 0;
}
std::string CBatsmanModuleHandler::GridToHit() { return m_Striker ? m_Striker->m_Grid : ""; }
std::string CBatsmanModuleHandler::GridHeight() { return m_Striker ? m_Striker->m_Height : ""; }
Vec3 CBatsmanModuleHandler::GetBallTargetPosition() { return m_Striker ? m_Striker->m_BallTargetPosition : Vec3(0); }
void CBatsmanModuleHandler::SetBallTargetPosition(Vec3 position) {
    if (m_Striker) m_Striker->SetBallTargetPosition(position);
}
void CBatsmanModuleHandler::SetGroundShot(bool a_isGrounded) {
    CGameSettings::ShotType = a_isGrounded ? CGameSettings::EShotType::Grounded : CGameSettings::EShotType::Lofted;
}
void CBatsmanModuleHandler::InitiateBattingAIShots() { m_Striker->InitiateBattingAIShots(); }

// The range of angles to which a ball in this cell of the grid can be hit without an edge. The functions below widen it for
// better batsmen.
const CBatsmanModuleHandler::GridData* CBatsmanModuleHandler::GetGridData(const std::string& m_SelectedGrid) {
    if (m_BatsmanRangeData)
        for (const auto& cell : m_BatsmanRangeData->m_GridData)
            if (NameOf(cell.m_GridName) == m_SelectedGrid) return &cell;
    return nullptr;
}
float CBatsmanModuleHandler::GetNormalisedClampedMaxAngle(float m_Angle) {
    const auto range = m_Striker->GetStrikerRange();
    if (!AIControl::IsBatting()) return NormaliseInRange(range, 30, 100, m_Angle, m_Angle + m_InlineOffset);
    const auto& level = CGameFSM::S_FSM->m_DifficultyConfig;
    const float difficulty = level ? static_cast<float>(level->Range) : 0;
    return NormaliseInRange(range, 30, 100 + difficulty, m_Angle,
                            m_Angle + m_InlineOffset + (m_InlineOffset * difficulty + m_Angle) / 100);
}
float CBatsmanModuleHandler::GetNormalisedClampedMinAngle(float m_Angle) {
    const auto range = m_Striker->GetStrikerRange();
    if (!AIControl::IsBatting()) return NormaliseInRange(range, 30, 100, m_Angle, m_Angle - m_InlineOffset);
    const auto& level = CGameFSM::S_FSM->m_DifficultyConfig;
    const float difficulty = level ? static_cast<float>(level->Range) : 0;
    return NormaliseInRange(range, 30, 100 + difficulty, m_Angle,
                            m_Angle - m_InlineOffset + (m_Angle - m_InlineOffset * difficulty) / 100);
}
CGameSettings_EConnectedBallType CBatsmanModuleHandler::GetConnectedBallType(const std::string& m_SelectedGrid, float m_Angle,
                                                                             float& m_ShotAffectPercentage) {
    using Limits = GameplayConstants::Config::Batting;
    const float most =
        AIControl::IsBatting() ? Limits::m_MaxShotAffectingPercentageforAI : Limits::m_MaxShotAffectingPercentageforPlayer;
    const auto cell = GetGridData(m_SelectedGrid);
    if (!cell) {
        m_ShotAffectPercentage = most;
        return EConnectedBallType::Miss;
    }
    const float from = GetNormalisedClampedMinAngle(cell->m_InLineShotAngleLimit.m_MinAngle);
    const float to = GetNormalisedClampedMaxAngle(cell->m_InLineShotAngleLimit.m_MaxAngle);
    const float angle = std::fmod(m_Angle - from, 360.0f), width = std::fmod(to - from, 360.0f);
    m_ShotAffectPercentage = 0;
    if (angle >= 0 && angle <= width) return EConnectedBallType::InLine;
    // Angles are compared around the full circle: a shot just outside the range loses little power, one opposite to it the most.
    const float onwards = angle < 0 ? angle + 360 : angle;
    if (onwards <= width) return EConnectedBallType::InLine;
    m_ShotAffectPercentage = most * std::min(onwards - width, 360 - onwards) / ((360 - width) / 2);
    return EConnectedBallType::Edge;
}
void CBatsmanModuleHandler::ChangeBatsmanAttributes() {
    ExtensionMethods::ProcessBattingPowerAndElevation(m_Striker->TimingZonePercentages(), CGameSettings::m_shotData,
                                                      m_Striker->m_Power, m_Striker->m_Elevation, *m_Striker);
    if (CGameSettings::ShotType == CGameSettings::EShotType::Grounded)
        m_Striker->m_Power.NormalizedPower *= (1 + StaminaOf(*m_Striker)) / 2;
}

// Chooses the speed of the stroke's clip so that the bat comes down when the ball arrives.
void CBatsmanModuleHandler::CalculateAndHitTheShot(Vec3 a_BalltapPoint) {
    m_BallTravelTime = 0;
    const auto hub = GameModuleHandler();
    if (CGameSettings::ReplayMode) {
        if (const auto ball = hub->m_matchdata ? hub->m_matchdata->GetLastBallData() : nullptr) {
            m_BallTravelTime = ball->batsamn_shotDepthTime - ball->batsamn_ballTime;
            CGameSettings::m_BatsmanAnimationTargetSpeed = ball->m_BatsmanAnimationTargetSpeed;
        }
    } else {
        const float now = CGameSettings::ballTime = hub->GetBallPointInTrajectoryForZ(a_BalltapPoint.z).m_time;
        const float contact = CGameSettings::shotDepthTime =
            hub->GetBallPointInTrajectoryForZ(CGameSettings::m_ShotWorldContactPoint.z).m_time;
        DebugUtils::Log("ball point on click time " + std::to_string(now));
        DebugUtils::Log("shot depth time " + std::to_string(contact));
        m_BallTravelTime = contact - now;
        const float hit = static_cast<float>(CGameFSM::S_FSM->GetUpdatedBatsmanHitFrameNumber()) / 30;
        DebugUtils::Log("ball travel time " + std::to_string(m_BallTravelTime));
        DebugUtils::Log("shot animation Hit Frame " + std::to_string(hit));
        constexpr float slowest = 0.6f;
        auto& speed = CGameSettings::m_BatsmanAnimationTargetSpeed;
        speed = m_BallTravelTime > 0 && hit > 0
                    ? std::clamp(hit / m_BallTravelTime, slowest, ExtensionMethods::MaxStrokeAnimationSpeed())
                    : 1;
        DebugUtils::Log("batsman anim time " + std::to_string(speed));
    }
    if (!m_Striker) return;
    m_Striker->m_ExpectedContactTime = Time::Now() + m_BallTravelTime;
    m_Striker->ActivateIK(m_BallTravelTime);
}
float CBatsmanModuleHandler::GetAIBatsmanShotTiming() {
    // In the tutorial the AI always strikes too late, so that a new user can hit the stumps.
    if (!CGameSettings::m_userPlayedTutorial)
        return CHitRegionInUse::Instance().GetHitTimeByRegion(CGameSettings::BattingShotTimingRegion::LateMiss);
    return CHitRegionInUse::Instance().GetHitTimeByRegion(m_BattingAI().GetBattingShotTimingRegion());
}
void CBatsmanModuleHandler::SlideBatsmanTillXContactPosition(float a_BallTravelTime) {
    m_Striker->SlideBatsmanTillXContactPosition(a_BallTravelTime);
}
void CBatsmanModuleHandler::StrikeNotPlayedTheShotAndMissed() {
    using Feedback = CGameSettings::ETimingFeedback;
    if (CGameSettings::TimingFeedback != Feedback::None && CGameSettings::TimingFeedback != Feedback::Missed) return;
    // A bye can be called just before the ball has passed the stumps. The striker must run then, or his partner runs alone.
    if (!m_Striker || m_Striker->CurrentAction() == BatsmenInputEnum::None)
        GameModuleHandler()->StrikerChangeStateTo(StateEvents::MissedOrDeadBallState);
    if (const auto pages = VQ_UIManager::Instance()) pages->HidePage(VQ_UIPage_EUIPageId::BATTING_CONTROL_PAGE);
}
