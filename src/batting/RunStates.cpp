#include "batting/RunStates.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingAIData.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "modes/ChaptersConfig.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/StepInterpolation.h"
#include "platform/core/Time.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/FirstSteps.h"

using Animation = CAnimationEnums::BatsmanAnimation;
using Status = CBatsman::m_eRunningStatus;

namespace {
constexpr float TurnsPerSecond = 720, LongestWait = 2.5f;

void Tell(void (CBatsmenRunningModuleHandler::*what)(bool), bool isStriker) {
    const auto hub = CGameModuleHandler::Instance();
    if (const auto running = hub ? hub->BatsmenRunningModuleHandler() : Ref<CBatsmenRunningModuleHandler>())
        (running.Get()->*what)(isStriker);
}
} // namespace

template <class Role> void Runner<Role>::Join(CBatsmanState_StateEvents event) {
    Role::Initialize();
    this->m_stateEvent = event;
}
template <class Role> void Runner<Role>::Head(bool strikerEnd) {
    m_TargetPosition = strikerEnd ? this->m_StrikerEndPosition : this->m_NonStrikerEndPosition;
    this->Batsman()->ERunningStatus = strikerEnd ? Status::RunningForStrikerEnd : Status::RunningForNonStrikerEnd;
}
template <class Role> void Runner<Role>::SetRunningDirection() {
    const Vec3 way = VectorUtils::OnGround(m_TargetPosition - this->Batsman()->Feet());
    m_vecDirection = glm::length(way) > 0.01f ? glm::normalize(way) : Vec3(0);
}
template <class Role> void Runner<Role>::StartToRun() {
    m_RunningSpeed = this->Batsman()->NormalizedRunningSpeed;
    m_Whole = 0;
    SetRunningDirection();
}
template <class Role> void Runner<Role>::BeginRun(float stands) {
    // metres from the middle of the pitch; from there the clip moves the batsman into the crease
    constexpr float nearCrease = 6;
    const float way = std::abs(this->Batsman()->Feet().z - std::copysign(nearCrease, m_TargetPosition.z));
    m_Ran = 0;
    m_Stands = stands;
    m_Whole = way / std::max(m_RunningSpeed, 1.0f);
}
template <class Role> void Runner<Role>::Face(float a_fDeltaTime) {
    SceneObject& object = this->Batsman()->Object();
    if (m_vecDirection == Vec3(0)) return;
    const Quat wanted = LookRotation(m_vecDirection);
    const float left = Angle(object.Rotation() * Vec3(0, 0, 1), m_vecDirection), most = TurnsPerSecond * a_fDeltaTime;
    object.SetRotation(left <= most ? wanted : Slerp(object.Rotation(), wanted, most / left));
}
// The batsman turns at once, because the position of the bat decides run-outs. On the screen he turns smoothly, beginning with
// the direction in which the clip shows the body.
template <class Role> void Runner<Role>::TurnRound() {
    const auto batsman = this->Batsman();
    SceneObject& object = batsman->Object();
    const float before = ToEuler(object.Rotation()).y;
    const float body = batsman->m_PlayerBody ? ToEuler(batsman->m_PlayerBody->Rotation()).y - before : 0;
    Face(1);
    const float by = ToEuler(object.Rotation()).y - before;
    DrawTurning(object, std::remainder(body - by, 360.0f) - std::remainder(body, 360.0f));
}
template <class Role> bool Runner<Role>::MoveOn(float a_fDeltaTime) {
    SceneObject& object = this->Batsman()->Object();
    const float share = m_Whole > 0 ? FirstSteps::Share(m_Ran, m_Whole, m_Stands) : 1;
    m_Ran += a_fDeltaTime;
    object.SetPosition(object.Position() + m_vecDirection * (m_RunningSpeed * share * a_fDeltaTime));
    return this->IsBatsmanNearTheCrease();
}
template <class Role> void Runner<Role>::Arrive() {
    Status& status = this->Batsman()->ERunningStatus;
    if (status == Status::RunningForNonStrikerEnd) status = Status::ReachedNonStrikerEnd;
    if (status == Status::RunningForStrikerEnd) status = Status::ReachedStrikerEnd;
}
template <class Role> bool Runner<Role>::IsHome(float a_fDeltaTime) {
    if (this->IsBatReachedInsideCrease()) return true;
    m_Waited += a_fDeltaTime;
    if (m_Waited < LongestWait) return false;
    const Status status = this->Batsman()->ERunningStatus;
    // the batsman has no end to run to
    if (status != Status::RunningForStrikerEnd && status != Status::RunningForNonStrikerEnd) return true;
    Head(status == Status::RunningForStrikerEnd);
    StartToRun();
    if (m_vecDirection == Vec3(0)) return true;
    MoveOn(a_fDeltaTime);
    return false;
}

template <class Role> void RunState<Role>::OnEnter() {
    const auto batsman = this->Batsman();
    if (!batsman) return;
    this->isBatsmanNearTheCrease = false;
    const bool isBackAtHisEnd = batsman->m_ProvisionalRuns % 2 == 0;
    this->Head(isBackAtHisEnd != Role::IsStriker);
    this->StartToRun();
    constexpr float swing = 0.25f; // seconds after the contact until the striker begins to run
    const float since = static_cast<float>(Time::Now() - batsman->m_MetAt);
    m_SwingsOn = Role::IsStriker ? std::clamp(swing - since, 0.0f, swing) : 0;
    this->BeginRun(m_SwingsOn);
    if (m_SwingsOn <= 0) batsman->PlayAnimation(Animation::Run, Role::IsStriker);
}
template <class Role> void RunState<Role>::FixGameUpdate(float a_fDeltaTime) {
    if (this->isBatsmanNearTheCrease || !this->Batsman()) return;
    if (m_SwingsOn <= 0)
        this->Face(a_fDeltaTime);
    else if ((m_SwingsOn -= a_fDeltaTime) <= 0)
        this->Batsman()->PlayAnimation(Animation::Run, Role::IsStriker);
    if (!this->MoveOn(a_fDeltaTime)) return;
    this->isBatsmanNearTheCrease = true;
    Tell(&CBatsmenRunningModuleHandler::CheckForConsecutiveOrCompleteRun, Role::IsStriker);
}
// The striker's call to run is not heard once the ball is dead. A call for a second run is not heard either if the ball is flying
// to the boundary or to a catch.
static bool MayCall(bool isFirstRun) {
    const auto phases = CInGameFSM::InGameFSM();
    using enum CGameSettings_EWicketType;
    if (CGameSettings::m_bBoundaryHit || CGameSettings::WicketType != NOT_OUT || CGameSettings::TempWicketType != NOT_OUT ||
        (phases && phases->IsCurrentState(CInGameState_StateEvents::BeforeResetForNextBall)))
        return false;
    const auto decision = CGameModuleHandler::Instance()->GetFieldingAIData();
    return isFirstRun || !decision || !(decision->IsFour || decision->IsSix || decision->IsGonnaCatchAfterProbability);
}
void CNewStrikerRunState::OnEnter() {
    RunState::OnEnter();
    const auto sounds = CGameSoundManager::Instance;
    const int runs = Batsman() ? Batsman()->m_ProvisionalRuns : 0;
    if (!sounds || !Batsman() || runs > 1 || !MayCall(runs == 0) || CGameSoundManager::random.Between(0, 10) >= 4) return;
    sounds->PlayPlayerVocal(runs == 0 ? CGameSoundManager::GetRandomBatterVocalAfterBallHit()
                                      : CSFX_Type::sfx_player_vo_batter_two_run,
                            Batsman()->Object().Position());
}

template <class Role> void CompleteRunState<Role>::OnEnter() {
    isRunCompleted = false;
    this->m_Waited = 0;
    const auto batsman = this->Batsman();
    HasGrounded = batsman && this->IsBatReachedInsideCrease();
    if (batsman) batsman->PlayAnimation(Animation::CompleteRun, Role::IsStriker);
}
template <class Role> void CompleteRunState<Role>::FixGameUpdate(float a_fDeltaTime) {
    if (isRunCompleted || !this->Batsman() || !(HasGrounded || this->IsHome(a_fDeltaTime))) return;
    this->Arrive();
    isRunCompleted = true;
    Tell(&CBatsmenRunningModuleHandler::OnRunCompleteAnimComplete, Role::IsStriker);
}

template <class Role> void ConsecutiveRunState<Role>::OnEnter() {
    isConsicutiveRunCompleted = false;
    this->m_Waited = 0;
    if (const auto batsman = this->Batsman()) batsman->PlayAnimation(Animation::ConsecutiveRun, Role::IsStriker);
}
template <class Role> void ConsecutiveRunState<Role>::FixGameUpdate(float a_fDeltaTime) {
    if (isConsicutiveRunCompleted || !this->Batsman() || !this->IsHome(a_fDeltaTime)) return;
    isConsicutiveRunCompleted = true;
    Tell(&CBatsmenRunningModuleHandler::AboutToConsecutiveRunOrComplete, Role::IsStriker);
}

template <class Role> void CancelRunState<Role>::OnEnter() {
    const auto batsman = this->Batsman();
    if (!batsman) return;
    this->isBatsmanNearTheCrease = false;
    if (batsman->ERunningStatus == Status::RunningForNonStrikerEnd)
        this->Head(true);
    else if (batsman->ERunningStatus == Status::RunningForStrikerEnd)
        this->Head(false);
    this->StartToRun();
    if (this->IsBatsmanNearTheCrease()) return StartRunAnimation();
    isCancelAnimCompleted = false;
    batsman->PlayAnimation(Animation::CancelRun, Role::IsStriker);
    this->Invoke(&CancelRunState::StartRunAnimation, batsman->GetAnimationClipLength());
}
template <class Role> void CancelRunState<Role>::StartRunAnimation() {
    isCancelAnimCompleted = true;
    if (!this->Batsman()) return;
    this->TurnRound();
    this->Batsman()->PlayAnimation(Animation::Run, Role::IsStriker);
}
template <class Role> void CancelRunState<Role>::FixGameUpdate(float a_fDeltaTime) {
    const auto batsman = this->Batsman();
    if (!batsman) return;
    if (this->IsBatReachedInsideCrease()) this->Arrive();
    if (this->isBatsmanNearTheCrease || !isCancelAnimCompleted) return;
    this->Face(a_fDeltaTime);
    if (!this->MoveOn(a_fDeltaTime)) return;
    this->isBatsmanNearTheCrease = true;
    batsman->PlayAnimation(Animation::CompleteRun, Role::IsStriker);
    Tell(&CBatsmenRunningModuleHandler::OnCancelAnimComplete, Role::IsStriker);
}
template <class Role> void CancelRunState<Role>::OnExit() {
    isCancelAnimCompleted = false;
    this->CancelInvoke(&CancelRunState::StartRunAnimation);
}

template <class Role> void DiveState<Role>::OnEnter() {
    const auto batsman = this->Batsman();
    if (!batsman) return;
    isRunCompleted = false;
    this->m_Waited = 0;
    this->isBatsmanNearTheCrease = this->IsBatsmanNearTheCrease();
    if (batsman->ERunningStatus == Status::RunningForStrikerEnd) this->Head(true);
    if (batsman->ERunningStatus == Status::RunningForNonStrikerEnd) this->Head(false);
    this->StartToRun();
    if (this->isBatsmanNearTheCrease) return Slide();
    batsman->PlayAnimation(Animation::Run, Role::IsStriker);
}
template <class Role> void DiveState<Role>::Slide() {
    this->Batsman()->PlayAnimation(Animation::RunSlide, Role::IsStriker);
    this->Batsman()->SetRootMotionInAnimator(true);
}
template <class Role> void DiveState<Role>::FixGameUpdate(float a_fDeltaTime) {
    if (isRunCompleted || !this->Batsman()) return;
    if (this->isBatsmanNearTheCrease ? this->IsHome(a_fDeltaTime) : this->IsBatReachedInsideCrease()) {
        isRunCompleted = true;
        Tell(&CBatsmenRunningModuleHandler::OnDiveAnimComplete, Role::IsStriker);
    }
    if (this->isBatsmanNearTheCrease) return;
    this->Face(a_fDeltaTime);
    if (!this->MoveOn(a_fDeltaTime)) return;
    this->isBatsmanNearTheCrease = true;
    Slide();
}

DESCRIBE(CNewStrikerRunState)
DESCRIBE(CNewStrikerCompleteRunState)
DESCRIBE(CNewStrikerConsecutiveRunState)
DESCRIBE(CNewStrikerCancelRunState)
DESCRIBE(CNewStrikerDiveState)
DESCRIBE(CNewNonStrikerRunState)
DESCRIBE(CNewNonStrikerCompleteRunState)
DESCRIBE(CNewNonStrikerConsecutiveRunState)
DESCRIBE(CNewNonStrikerCancelRunState)
DESCRIBE(CNewNonStrikerDiveState)
