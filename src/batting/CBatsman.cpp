// The batsman's attributes, the position between two balls, and the hands' inverse kinematics at the contact.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CHitRegionInUse.h"
#include "batting/ExtensionMethods_Batting.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/GameplayConstants.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CActiveObject.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CAvatarController.h"

using CUtilities::NormaliseInRange;

Ref<CGameModuleHandler> CBatsman::GameModuleHandler() const { return CGameModuleHandler::Instance(); }
Ref<CBatsmanModuleHandler> CBatsman::BatsmanModuleHandler() const {
    const auto hub = GameModuleHandler();
    return hub ? hub->BatsmanModuleHandler() : Ref<CBatsmanModuleHandler>();
}
bool CBatsman::IsLeftHanded() const {
    const auto player = QBPlayer();
    return player && player->PlayerModelDetail && player->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Left;
}
Vec3 CBatsman::FeetPosition() const { return (m_FootSteps ? *m_FootSteps : Object()).Position(); }

void CBatsman::OnStart() {
    CQBPlayer::OnStart();
    if (!m_Animator) m_Animator = Object().Get<::Animator>();
    CreateControllerAndAvatar();
}
void CBatsman::CreateControllerAndAvatar() {
    if (const auto rigs = FindByTag(Batsman_Constants::Tags::AvatarController); !rigs.empty())
        AvatarController = rigs.front()->Get<CAvatarController>();
    if (CGameFSM::S_FSM) m_Hash = &CGameFSM::S_FSM->AnimationHashIDs();
}

void CBatsman::SetBasicValues() { CHitRegionInUse::Instance().BatsmanStats(m_PlataueValue, m_DropAngle); }

// The difficulty changes the attributes of the AI's batsmen by some per cent; the user's batsmen keep theirs.
void CBatsman::SetDefaultResourceForBatsman() {
    const auto player = QBPlayer();
    if (!player) return;
    using Limits = GameplayConstants::Config::Batting;
    const auto level = CGameSettings::IsPlayerBatting && !AIControl::AppliesDifficultyToBothTeams
                           ? nullptr
                           : CGameFSM::S_FSM->m_DifficultyConfig;
    const auto& skills = player->m_PlayerAttributes.m_Batting;
    const auto map = [](int skill, int percent, float weakest, float strongest) {
        const float more = static_cast<float>(percent);
        return NormaliseInRange(skill, 30, 100 + more, weakest, strongest * (1 + more / 100));
    };
    const int power = level ? level->Power : 0, elevation = level ? level->Elevation : 0;
    const auto& loft = Limits::LoftShotElevationAngle;
    const auto& ground = Limits::GroundShotElevationAngle;
    m_Power.NormalizedPowerLoftShot = map(skills.Power, power, Limits::LoftShotPower.Min, Limits::LoftShotPower.Max);
    m_Power.NormalizedPowerGroundShot = map(skills.Power, power, Limits::GroundShotPower.Min, Limits::GroundShotPower.Max);
    m_Elevation.NormalizedElevation = map(skills.Elevation, elevation, ground.Min, loft.Max);
    m_Elevation.NormalizedElevationLoftShot = map(skills.Elevation, elevation, loft.Min, loft.Max);
    m_Elevation.NormalizedElevationGroundShot = map(skills.Elevation, elevation, ground.Min, ground.Max);
    NormalizedTiming = NormaliseInRange(skills.Timing, 30, 100, 30, 100);
    NormalizedRunningSpeed = player->m_PlayerAttributes.NormalizedRunningSpeedWhileBatting();
    _timingZonePercentages = ExtensionMethods::CreateBattingTimingZonePercentages(NormalizedTiming);
}
float CBatsman::GetStrikerRange() const {
    const auto player = QBPlayer();
    return player ? player->m_PlayerAttributes.m_Batting.Range : 0;
}
float CBatsman::GetStrikerTiming() const {
    const auto player = QBPlayer();
    return player ? player->m_PlayerAttributes.m_Batting.Timing : 0;
}
// Cuts and glances keep the ball low, even if the batsman's elevation is high.
float CBatsman::GetStrikerElevationAngle() {
    using enum BatsmanAnimation;
    const auto isPlayedDown = [](BatsmanAnimation stroke) {
        return stroke == H3_ThirdMan || stroke == H3_LegGlance || stroke == H2_LateCut || stroke == H2_BackfootLegGlance ||
               stroke == H1_Uppercut || stroke == H1_Uppercut_2;
    };
    float& angle = m_Elevation.NormalizedElevation;
    if (m_currentShotData && !CGameSettings::ReplayMode && angle > 7 && isPlayedDown(m_currentShotData->m_Animation))
        angle = GameplayConstants::Config::Batting::NormalizedElevationForSpecificShotAnimations;
    return angle;
}

void CBatsman::ResetStriker() {
    using Place = Batsman_Constants::Config::Striker;
    ShotPlayed = false;
    m_ExpectedContactTime = m_ShotPlayedTime = 0;
    Object().SetPosition(IsLeftHanded() ? Place::LeftHanded_Position : Place::RightHanded_Position);
    Object().SetRotation(FromEuler({0, 180, 0}));
    ERunningStatus = m_eRunningStatus::Idle;
    const auto hub = GameModuleHandler();
    if (!hub) return;
    const auto keepers = hub->WicketKeeperModuleHandler();
    if (keepers && keepers->m_WicketKeeperInstance) keepers->m_WicketKeeperInstance->SetDefaultPosition();
    if (const auto umpires = hub->UmpireModuleHandler()) umpires->ResetUmpirePosition();
}
void CBatsman::ResetNonStriker() {
    Object().SetPosition(Batsman_Constants::Config::NonStriker::RoundTheWicket_Position);
    Object().SetRotation(Quat(1, 0, 0, 0));
    ERunningStatus = m_eRunningStatus::Idle;
    if (const auto hub = GameModuleHandler()) hub->SetNonStrikerPositionOppositeToBowlerBowlingSide();
}

static void SetCollidersEnabled(const CBatsman& batsman, bool isOn) {
    for (const Ref<Collider> part :
         std::initializer_list<Ref<Collider>>{batsman.m_Box1, batsman.m_Box2, batsman.m_Box3, batsman.m_Box4, batsman.m_Box5,
                                              batsman.m_capsule1, batsman.m_capsule2})
        if (part) part->SetEnabled(isOn);
}
void CBatsman::EnableAllColliders() { SetCollidersEnabled(*this, true); }
void CBatsman::DisableAllColliders() { SetCollidersEnabled(*this, false); }

void CBatsman::SetIKLerpTime(float a_BallTravelTime) { m_LerpTime = std::max(0.0f, 0.1f * a_BallTravelTime); }
void CBatsman::ActivateIK(float a_BallTravelTime) {
    SetIKLerpTime(a_BallTravelTime);
    Invoke(&CBatsman::InvokeActivateIKNow, std::max(0.0f, a_BallTravelTime - m_LerpTime));
}
void CBatsman::ResetIKParameters() { m_TimerForLerp = m_TimerForReverseLerp = m_BatsmanHandWeight = 0; }
void CBatsman::DeActivakeIK() {
    m_IsActiveIK = false;
    ResetIKParameters();
}
void CBatsman::OnFixGameUpdate(float a_fDeltaTime) {
    CQBPlayer::OnFixGameUpdate(a_fDeltaTime);
    if (!m_IsActiveIK) return;
    if (m_TimerForLerp <= m_LerpTime) {
        m_BatsmanHandWeight = m_LerpTime > 0 ? std::clamp(m_TimerForLerp / m_LerpTime, 0.0f, 1.0f) : 1;
        m_TimerForLerp += a_fDeltaTime;
    } else if (m_TimerForReverseLerp <= m_ReverseLerpTime) {
        m_BatsmanHandWeight = 1 - m_TimerForReverseLerp / m_ReverseLerpTime;
        m_TimerForReverseLerp += a_fDeltaTime;
    } else
        DeActivakeIK();
}
void CBatsman::OnPose(Animator&) {
    if (!m_IsActiveIK) return;
    SetIKPositionWeightInAnimator(Limb::RightHand, m_BatsmanHandWeight);
    SetIKPositionWeightInAnimator(Limb::LeftHand, m_BatsmanHandWeight);
}

DESCRIBE(CBatsman, m_FootSteps, m_RightHandBone, m_LeftHandBone, m_Box1, m_Box2, m_Box3, m_Box4, m_Box5, m_capsule1, m_capsule2)
