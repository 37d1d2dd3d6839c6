// Starts, updates and stops the batting module with the state machines of striker and non-striker.
#include "batting/CBatsmanModuleHandler.h"

#include "batting/CBatsman.h"
#include "batting/CBattingAI.h"
#include "batting/CNonStrikerFSM.h"
#include "batting/CStrikerFSM.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "modes/CCareerModeManager.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/SkinPainter.h"
#include "platform/core/Describe.h"
#include "platform/services/Relay.h"
#include "presentation/CAnimationEnums.h"

using enum CAnimationEnums::BatsmanAnimation;

void CBatsmanModuleHandler::Initialize() {
    m_eModuleHandler = EModuleHandler::BatsmanModule;
    Run(RegisterAllRPCCallbacks());
}
// In practice with a career manager, the module is valid only if the node is BattingTraining or
// batting is enabled. Every other case is left to the base class.
bool CBatsmanModuleHandler::IsValid() {
    const auto career = CCareerModeManager::Instance;
    if (CurrentMode().IsPractice && career && career->CurrentNodeType != NodeType::BattingTraining && !career->IsBattingEnabled)
        return false;
    return CBaseModuleHandler::IsValid();
}

// The batsmen are started and given their controllers before the state machines move, since
// entering a state may already act on them. Either batsman may be absent here.
void CBatsmanModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    for (const auto& batsman : {m_Striker, m_NonStriker})
        if (batsman) batsman->DoStart();
    if (m_Striker) m_Striker->AssignControllerAndAvatar(true);
    if (m_NonStriker) m_NonStriker->AssignControllerAndAvatar(false);

    const bool isFirstInnings = CGameSettings::ECurrentInning == CGameSettings::EMatchInnings::FirstInning;
    // Initialising a machine empties its registered states and its current state, and the tables
    // are loaded along with it. A later innings of the same match therefore keeps both, while a
    // resumed match needs them afresh whatever its innings.
    if (isFirstInnings || CGameSettings::ResumeMatch) {
        m_StrikerFSM->Init();
        m_NonStrikerFSM->Init();
        LoadBattingAIData();
        LoadBattingRegionData();
        LoadBattingPerfectRegionData();
        LoadBattingDifficultyData();
        LoadBattingRegionWiseDifficultyData();
        LoadAnimationsData();
        LoadBattingAIHitRegionData();
    }
    // Must follow the Init calls above, because a machine that has not been initialised drops the
    // transition.
    StrikerChangeStateTo(StateEvents::None);
    if (m_NonStriker) NonStrikerChangeStateTo(StateEvents::None);
    // From the second innings on, the avatars are also posed and reset here; in the first innings,
    // even a resumed one, the method ends before that.
    if (isFirstInnings) return;
    OnStrikerNoneStateInitialization();
    if (m_NonStriker) OnNonStrikerNoneStateInitialization();
}
void CBatsmanModuleHandler::OnStop() {
    CleanupBatsmanModule();
    CBaseModuleHandler::OnStop();
}
// Pending invokes belong to the object that scheduled them, so each listed state of both machines
// is cancelled as well as the module itself.
void CBatsmanModuleHandler::RevokeAllInvokes() {
    for (const Ref<CBatsmanFSM> machine : {Ref<CBatsmanFSM>(m_StrikerFSM), Ref<CBatsmanFSM>(m_NonStrikerFSM)})
        for (const auto& state : machine->ListOfBastmanState())
            if (state) state->CancelInvokes();
    CancelInvokes();
}
void CBatsmanModuleHandler::CleanupBatsmanModule() {
    for (const auto& batsman : {m_Striker, m_NonStriker})
        if (batsman) {
            // The controllers go first, while the avatar that they belong to still exists.
            batsman->DetroyAnimationControllers(false);
            Destroy(&batsman->Object());
        }
}
void CBatsmanModuleHandler::SetPathsInList() { PlayerAssetPathsList = {"batsman_multiplayer_generic", "MainCharacters/bat"}; }

// Offline this is always false, so practice with a single batsman still gets its updates. That is
// why the update methods check each batsman for null.
bool CBatsmanModuleHandler::IsWaitingForAvatars() const {
    const auto machine = CGameFSM::S_FSM;
    return machine && machine->IsMultiplayerGame() && !(m_Striker && m_NonStriker);
}
// Both machines are updated before either avatar, so an avatar already sees a state change that a
// machine made in this frame.
void CBatsmanModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnGameUpdate(a_fDeltaTime);
    if (IsWaitingForAvatars()) return;
    m_StrikerFSM->GameUpdate(a_fDeltaTime);
    m_NonStrikerFSM->GameUpdate(a_fDeltaTime);
    if (m_Striker) m_Striker->GameUpdate(a_fDeltaTime);
    if (m_NonStriker) m_NonStriker->GameUpdate(a_fDeltaTime);
}
// Unlike in OnGameUpdate, the striker's machine and avatar are both finished before the
// non-striker's machine runs.
void CBatsmanModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnFixGameUpdate(a_fDeltaTime);
    if (IsWaitingForAvatars()) return;
    m_StrikerFSM->FixGameUpdate(a_fDeltaTime);
    if (m_Striker) m_Striker->FixGameUpdate(a_fDeltaTime);
    m_NonStrikerFSM->FixGameUpdate(a_fDeltaTime);
    if (m_NonStriker) m_NonStriker->FixGameUpdate(a_fDeltaTime);
}

// Created on first use and then kept, so every caller shares one object and whatever it holds.
CBattingAI& CBatsmanModuleHandler::m_BattingAI() {
    if (!battingAI) battingAI = std::make_shared<CBattingAI>();
    return *battingAI;
}

void CBatsmanModuleHandler::StrikerChangeStateTo(StateEvents a_event) { m_StrikerFSM->TransitionTo(a_event); }
void CBatsmanModuleHandler::NonStrikerChangeStateTo(StateEvents a_event) { m_NonStrikerFSM->TransitionTo(a_event); }
// In bowling practice there may be no batsman; then the state machine has no current state.
static CBatsmanState_StateEvents StateOf(const CBatsmanFSM& machine) {
    return machine.m_currentState ? machine.m_currentState->m_stateEvent : CBatsmanState_StateEvents::None;
}
CBatsmanState_StateEvents CBatsmanModuleHandler::GetStrikerState() const { return StateOf(*m_StrikerFSM); }
CBatsmanState_StateEvents CBatsmanModuleHandler::GetNonStrikerState() const { return StateOf(*m_NonStrikerFSM); }
void CBatsmanModuleHandler::ChangeState(StateEvents a_event, StrikerAnimationForStateCompleted aCallbackOnAnimationCompleted) {
    // Stored before the transition, so that it is in place if entering the state already reports
    // completion. An empty callback leaves the earlier one active, and without a striker the
    // callback is stored but no state changes.
    if (aCallbackOnAnimationCompleted) CallBack = std::move(aCallbackOnAnimationCompleted);
    if (m_Striker) StrikerChangeStateTo(a_event);
}
void CBatsmanModuleHandler::BatsmanDanceAnimationCompleted(StateEvents a_event) {
    if (const auto call = CallBack) call(a_event); // copied first, because the callback may replace CallBack
}

// The dismissed batsman has walked off. The new batsman walks in with the same avatar.
void CBatsmanModuleHandler::OnBatsmanEntry() {
    // The striker's flag alone decides: if he is not out, the non-striker is taken to be the
    // dismissed one. m_Striker must exist, as it is not checked here or in OnBatsmanExit.
    m_Striker->m_IsBatsmanOut ? StrikerChangeStateTo(StateEvents::Entry) : NonStrikerChangeStateTo(StateEvents::Entry);
}
void CBatsmanModuleHandler::OnBatsmanExit() {
    m_Striker->m_IsBatsmanOut ? StrikerChangeStateTo(StateEvents::Exit) : NonStrikerChangeStateTo(StateEvents::Exit);
}
void CBatsmanModuleHandler::OnNonStrikerEntry() { NonStrikerChangeStateTo(StateEvents::Entry); }

// The striker is reset twice: at once, so that he stands right in this frame, and again a frame
// later through the routine. His bat is attached only in that second pass.
void CBatsmanModuleHandler::OnStrikerNoneStateInitialization() {
    if (!m_Striker) return;
    m_Striker->PlayAnimation(batsman_alert_1, true);
    Run(ResetStrikerAfterOneFrame());
    m_Striker->ResetStriker();
    m_Striker->SetBasicValues();
}
void CBatsmanModuleHandler::OnNonStrikerNoneStateInitialization() {
    if (!m_NonStriker) return;
    m_NonStriker->PlayAnimation(batsman_non_striker_idle, false);
    Run(ResetNonStrikerAfterOneFrame());
    m_NonStriker->ResetNonStriker();
    // The non-striker gets his bat at once and again in the delayed routine, while the striker
    // waits for the routine.
    AttachBat(m_NonStriker);
}
// A batsman is reset one frame late, because the old clip still moves him once. By then he may be walking in or off, or act in
// a cut-scene, and must not be moved.
static bool ShouldSkipBatsmanReset(const CBatsman& batsman, CBatsmanState_StateEvents state, const Ref<SceneObject>& holder) {
    using enum CBatsmanState_StateEvents;
    // For example, a batsman in Alert under the holder is reset, but one in Alert whose avatar has
    // been moved under another parent is left alone.
    return state == Entry || state == Exit || state == GameEntry || batsman.Object().Parent() != holder;
}
Routine CBatsmanModuleHandler::ResetStrikerAfterOneFrame() {
    co_await NextFrame();
    // The avatar and the state are read after the wait, not before, because the batsman may have
    // been destroyed, replaced or sent to another state in that frame.
    if (!m_Striker || ShouldSkipBatsmanReset(*m_Striker, GetStrikerState(), m_BatsmanHolder)) co_return;
    m_Striker->ResetStriker();
    m_Striker->SetBasicValues();
    AttachBat(m_Striker);
}
Routine CBatsmanModuleHandler::ResetNonStrikerAfterOneFrame() {
    co_await NextFrame();
    // The non-striker is judged by his own machine, so one batsman can be reset while the other is
    // walking in.
    if (!m_NonStriker || ShouldSkipBatsmanReset(*m_NonStriker, GetNonStrikerState(), m_BatsmanHolder)) co_return;
    m_NonStriker->ResetNonStriker();
    AttachBat(m_NonStriker);
}
void CBatsmanModuleHandler::OnNonStrikerIdleStateInitialization() {
    if (m_NonStriker) m_NonStriker->SetBasicValues();
}
void CBatsmanModuleHandler::OnNonStrikerRunAlertStateInitialization() {
    if (m_NonStriker) m_NonStriker->PlayAnimation(batsman_non_striker_alert, false);
}
void CBatsmanModuleHandler::OnNonStrikerRunReadyToRunStateInitialization() {
    if (m_NonStriker) m_NonStriker->PlayAnimation(batsman_non_striker_alert_ready_to_walk, false);
}
void CBatsmanModuleHandler::OnNonStrikerRunReturnToCreaseStateInitialization() {
    if (m_NonStriker) m_NonStriker->PlayAnimation(batsman_non_striker_return_to_crease, false);
}

Routine CBatsmanModuleHandler::RegisterAllRPCCallbacks() {
    // The manager may not exist yet when the module initialises, so registration waits for it
    // instead of failing or holding up Initialize.
    co_await Until([] { return static_cast<bool>(CRPCManager::Instance); });
    CRPCManager::Listen(this, "RPC_SetBatsmanInAlertState", &CBatsmanModuleHandler::RPC_SetBatsmanInAlertState);
    SkinPainter::Listen();
}
void CBatsmanModuleHandler::SetStrikerStateToAlert() { CRPCManager::Send("RPC_SetBatsmanInAlertState", RelayTarget::Others); }
// Runs on the receiving device and changes the state only locally; sending from here would bounce
// the message between the devices.
void CBatsmanModuleHandler::RPC_SetBatsmanInAlertState() { StrikerChangeStateTo(StateEvents::Alert); }

DESCRIBE(CBatsmanModuleHandler, m_StrikerFSM, m_NonStrikerFSM, m_BatsmanHolder, TweakValuesForTiming, m_EdgeStrength,
         m_EdgeElevation, m_EnableBattingEdge, m_BattingHitRegionXMLFile, m_BattingDifficultyXMLFile, itemXMLFile,
         m_BattingRegionXMLFile, m_BattingAIHitRegionXMLFile, m_BatsmanRangeData, m_batsmanIdleAnimRandomRange)
