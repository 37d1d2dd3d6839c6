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
#include "presentation/RunAcceleration.h"

using Animation = CAnimationEnums::BatsmanAnimation;
using Status = CBatsman::m_eRunningStatus;

namespace {
constexpr float TurnDegreesPerSecond = 720, MaxWaitForBatOverCrease = 2.5f;

void NotifyRunningModule(void (CBatsmenRunningModuleHandler::*what)(bool), bool isStriker) {
    const auto hub = CGameModuleHandler::Instance();
    if (const auto running = hub ? hub->BatsmenRunningModuleHandler() : Ref<CBatsmenRunningModuleHandler>())
        (running.Get()->*what)(isStriker);
}
} // namespace

template <class Role> void Runner<Role>::InitializeState(CBatsmanState_StateEvents event) {
    Role::Initialize();
    this->m_stateEvent = event;
}
template <class Role> void Runner<Role>::SetTargetEnd(bool strikerEnd) {
    m_TargetPosition = strikerEnd ? this->m_StrikerEndPosition : this->m_NonStrikerEndPosition;
    this->Batsman()->ERunningStatus = strikerEnd ? Status::RunningForStrikerEnd : Status::RunningForNonStrikerEnd;
}
template <class Role> void Runner<Role>::SetRunningDirection() {
    const Vec3 way = VectorUtils::OnGround(m_TargetPosition - this->Batsman()->FeetPosition());
    m_vecDirection = glm::length(way) > 0.01f ? glm::normalize(way) : Vec3(0);
}
template <class Role> void Runner<Role>::SetSpeedAndDirection() {
    m_RunningSpeed = this->Batsman()->NormalizedRunningSpeed;
    m_RunDuration = 0;
    SetRunningDirection();
}
template <class Role> void Runner<Role>::StartAcceleration(float startDelay) {
    // metres from the middle of the pitch; from there the clip moves the batsman into the crease
    constexpr float nearCrease = 6;
    const float way = std::abs(this->Batsman()->FeetPosition().z - std::copysign(nearCrease, m_TargetPosition.z));
    m_TimeSinceRunStart = 0;
    m_StartDelay = startDelay;
    m_RunDuration = way / std::max(m_RunningSpeed, 1.0f);
}
template <class Role> void Runner<Role>::TurnTowardsRunDirection(float a_fDeltaTime) {
    SceneObject& object = this->Batsman()->Object();
    if (m_vecDirection == Vec3(0)) return;
    const Quat wanted = LookRotation(m_vecDirection);
    const float left = Angle(object.Rotation() * Vec3(0, 0, 1), m_vecDirection), most = TurnDegreesPerSecond * a_fDeltaTime;
    object.SetRotation(left <= most ? wanted : Slerp(object.Rotation(), wanted, most / left));
}
// The batsman turns at once, because the position of the bat decides run-outs. On the screen he still turns smoothly, from the
// direction that the clip has shown so far.
template <class Role> void Runner<Role>::TurnAtOnce() {
    const auto batsman = this->Batsman();
    SceneObject& object = batsman->Object();
    const float before = ToEuler(object.Rotation()).y;
    const float body = batsman->m_PlayerBody ? ToEuler(batsman->m_PlayerBody->Rotation()).y - before : 0;
    TurnTowardsRunDirection(1);
    const float by = ToEuler(object.Rotation()).y - before;
    SmoothSuddenTurn(object, std::remainder(body - by, 360.0f) - std::remainder(body, 360.0f));
}
template <class Role> bool Runner<Role>::MoveOneStep(float a_fDeltaTime) {
    SceneObject& object = this->Batsman()->Object();
    const float share = m_RunDuration > 0 ? RunAcceleration::SpeedFactor(m_TimeSinceRunStart, m_RunDuration, m_StartDelay) : 1;
    m_TimeSinceRunStart += a_fDeltaTime;
    object.SetPosition(object.Position() + m_vecDirection * (m_RunningSpeed * share * a_fDeltaTime));
    return this->IsBatsmanNearTheCrease();
}
template <class Role> void Runner<Role>::MarkEndReached() {
    Status& status = this->Batsman()->ERunningStatus;
    if (status == Status::RunningForNonStrikerEnd) status = Status::ReachedNonStrikerEnd;
    if (status == Status::RunningForStrikerEnd) status = Status::ReachedStrikerEnd;
}
template <class Role> bool Runner<Role>::HasReachedCreaseOrTimedOut(float a_fDeltaTime) {
    if (this->IsBatReachedInsideCrease()) return true;
    m_SecondsWaitedAtCrease += a_fDeltaTime;
    if (m_SecondsWaitedAtCrease < MaxWaitForBatOverCrease) return false;
    const Status status = this->Batsman()->ERunningStatus;
    // the batsman has no end to run to
    if (status != Status::RunningForStrikerEnd && status != Status::RunningForNonStrikerEnd) return true;
    SetTargetEnd(status == Status::RunningForStrikerEnd);
    SetSpeedAndDirection();
    if (m_vecDirection == Vec3(0)) return true;
    MoveOneStep(a_fDeltaTime);
    return false;
}

template <class Role> void RunState<Role>::OnEnter() {
    const auto batsman = this->Batsman();
    if (!batsman) return;
    this->isBatsmanNearTheCrease = false;
    const bool isBackAtHisEnd = batsman->m_ProvisionalRuns % 2 == 0;
    this->SetTargetEnd(isBackAtHisEnd != Role::IsStriker);
    this->SetSpeedAndDirection();
    constexpr float swing = 0.25f; // seconds after the contact until the striker begins to run
    const float since = static_cast<float>(Time::Now() - batsman->m_ShotPlayedTime);
    m_SecondsUntilStrokeFinished = Role::IsStriker ? std::clamp(swing - since, 0.0f, swing) : 0;
    this->StartAcceleration(m_SecondsUntilStrokeFinished);
    if (m_SecondsUntilStrokeFinished <= 0) batsman->PlayAnimation(Animation::Run, Role::IsStriker);
}
template <class Role> void RunState<Role>::FixGameUpdate(float a_fDeltaTime) {
    if (this->isBatsmanNearTheCrease || !this->Batsman()) return;
    if (m_SecondsUntilStrokeFinished <= 0)
        this->TurnTowardsRunDirection(a_fDeltaTime);
    else if ((m_SecondsUntilStrokeFinished -= a_fDeltaTime) <= 0)
        this->Batsman()->PlayAnimation(Animation::Run, Role::IsStriker);
    if (!this->MoveOneStep(a_fDeltaTime)) return;
    this->isBatsmanNearTheCrease = true;
    NotifyRunningModule(&CBatsmenRunningModuleHandler::CheckForConsecutiveOrCompleteRun, Role::IsStriker);
}
// Batsmen do not call for a run once the ball is dead. They do not call for a second run either if the ball is flying to the
// boundary or to a catch.
static bool CanShoutForRun(bool isFirstRun) {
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
    if (!sounds || !Batsman() || runs > 1 || !CanShoutForRun(runs == 0) || CGameSoundManager::random.Between(0, 10) >= 4) return;
    sounds->PlayPlayerVocal(runs == 0 ? CGameSoundManager::GetRandomBatterVocalAfterBallHit()
                                      : CSFX_Type::sfx_player_vo_batter_two_run,
                            Batsman()->Object().Position());
}

template <class Role> void CompleteRunState<Role>::OnEnter() {
    isRunCompleted = false;
    this->m_SecondsWaitedAtCrease = 0;
    const auto batsman = this->Batsman();
    WasBatInCreaseOnEnter = batsman && this->IsBatReachedInsideCrease();
    if (batsman) batsman->PlayAnimation(Animation::CompleteRun, Role::IsStriker);
}
template <class Role> void CompleteRunState<Role>::FixGameUpdate(float a_fDeltaTime) {
    if (isRunCompleted || !this->Batsman() || !(WasBatInCreaseOnEnter || this->HasReachedCreaseOrTimedOut(a_fDeltaTime))) return;
    this->MarkEndReached();
    isRunCompleted = true;
    NotifyRunningModule(&CBatsmenRunningModuleHandler::OnRunCompleteAnimComplete, Role::IsStriker);
}

template <class Role> void TurnForNextRunState<Role>::OnEnter() {
    isConsicutiveRunCompleted = false;
    this->m_SecondsWaitedAtCrease = 0;
    if (const auto batsman = this->Batsman()) batsman->PlayAnimation(Animation::ConsecutiveRun, Role::IsStriker);
}
template <class Role> void TurnForNextRunState<Role>::FixGameUpdate(float a_fDeltaTime) {
    if (isConsicutiveRunCompleted || !this->Batsman() || !this->HasReachedCreaseOrTimedOut(a_fDeltaTime)) return;
    isConsicutiveRunCompleted = true;
    NotifyRunningModule(&CBatsmenRunningModuleHandler::AboutToConsecutiveRunOrComplete, Role::IsStriker);
}

template <class Role> void CancelRunState<Role>::OnEnter() {
    const auto batsman = this->Batsman();
    if (!batsman) return;
    this->isBatsmanNearTheCrease = false;
    if (batsman->ERunningStatus == Status::RunningForNonStrikerEnd)
        this->SetTargetEnd(true);
    else if (batsman->ERunningStatus == Status::RunningForStrikerEnd)
        this->SetTargetEnd(false);
    this->SetSpeedAndDirection();
    if (this->IsBatsmanNearTheCrease()) return StartRunAnimation();
    isCancelAnimCompleted = false;
    batsman->PlayAnimation(Animation::CancelRun, Role::IsStriker);
    this->Invoke(&CancelRunState::StartRunAnimation, batsman->GetAnimationClipLength());
}
template <class Role> void CancelRunState<Role>::StartRunAnimation() {
    isCancelAnimCompleted = true;
    if (!this->Batsman()) return;
    this->TurnAtOnce();
    this->Batsman()->PlayAnimation(Animation::Run, Role::IsStriker);
}
template <class Role> void CancelRunState<Role>::FixGameUpdate(float a_fDeltaTime) {
    const auto batsman = this->Batsman();
    if (!batsman) return;
    if (this->IsBatReachedInsideCrease()) this->MarkEndReached();
    if (this->isBatsmanNearTheCrease || !isCancelAnimCompleted) return;
    this->TurnTowardsRunDirection(a_fDeltaTime);
    if (!this->MoveOneStep(a_fDeltaTime)) return;
    this->isBatsmanNearTheCrease = true;
    batsman->PlayAnimation(Animation::CompleteRun, Role::IsStriker);
    NotifyRunningModule(&CBatsmenRunningModuleHandler::OnCancelAnimComplete, Role::IsStriker);
}
template <class Role> void CancelRunState<Role>::OnExit() {
    isCancelAnimCompleted = false;
    this->CancelInvoke(&CancelRunState::StartRunAnimation);
}

template <class Role> void BatsmanDiveState<Role>::OnEnter() {
    const auto batsman = this->Batsman();
    if (!batsman) return;
    isRunCompleted = false;
    this->m_SecondsWaitedAtCrease = 0;
    this->isBatsmanNearTheCrease = this->IsBatsmanNearTheCrease();
    if (batsman->ERunningStatus == Status::RunningForStrikerEnd) this->SetTargetEnd(true);
    if (batsman->ERunningStatus == Status::RunningForNonStrikerEnd) this->SetTargetEnd(false);
    this->SetSpeedAndDirection();
    if (this->isBatsmanNearTheCrease) return SlideOverCrease();
    batsman->PlayAnimation(Animation::Run, Role::IsStriker);
}
template <class Role> void BatsmanDiveState<Role>::SlideOverCrease() {
    // A batsman who has just been sent back still faces the other way, and would slide away from his crease.
    if (!this->IsBatReachedInsideCrease()) this->TurnAtOnce();
    this->Batsman()->PlayAnimation(Animation::RunSlide, Role::IsStriker);
    this->Batsman()->SetRootMotionInAnimator(true);
}
template <class Role> void BatsmanDiveState<Role>::FixGameUpdate(float a_fDeltaTime) {
    if (isRunCompleted || !this->Batsman()) return;
    if (this->isBatsmanNearTheCrease ? this->HasReachedCreaseOrTimedOut(a_fDeltaTime) : this->IsBatReachedInsideCrease()) {
        isRunCompleted = true;
        NotifyRunningModule(&CBatsmenRunningModuleHandler::OnDiveAnimComplete, Role::IsStriker);
    }
    if (this->isBatsmanNearTheCrease) return;
    this->TurnTowardsRunDirection(a_fDeltaTime);
    if (!this->MoveOneStep(a_fDeltaTime)) return;
    this->isBatsmanNearTheCrease = true;
    SlideOverCrease();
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
