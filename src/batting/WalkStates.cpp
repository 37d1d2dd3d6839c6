#include "batting/WalkStates.h"
#include "batting/CBatsman.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CharacterPositionInStadium.h"
#include "officials/CinematicHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CHashId.h"
#include "presentation/ground/Grounds.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;

namespace {
void PlayCrowdCheer(CSFX_Type sound) {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlayCrowdSound(sound, false);
}
} // namespace

template <class Role> void Walk<Role>::InitializeState(CBatsmanState_StateEvents event) {
    Role::Initialize();
    this->m_stateEvent = event;
}
template <class Role> void Walk<Role>::SetPositionAndRotation(Vec3 place, Vec3 turn) {
    SceneObject& object = this->Batsman()->Object();
    object.SetPosition(place);
    object.SetRotation(FromEuler(turn));
}
template <class Role> void Walk<Role>::StartWalkAtGate(int state, Vec3 place, bool turnsByHand) {
    const auto batsman = this->Batsman();
    const auto gate = CharacterPositionInStadium::ForSelectedStadium(m_CharacterPositionInStadium);
    if (!gate)
        SetPositionAndRotation(place, {0, 180, 0});
    else
        SetPositionAndRotation(gate->m_CharacterPosition,
                               turnsByHand && batsman->IsLeftHanded() ? gate->m_CharacterRotation01 : gate->m_CharacterRotation);
    batsman->SetRootMotionInAnimator(true);
    batsman->SetAnimatorSpeed(1);
    if (batsman->m_Animator) batsman->m_Animator->Play(state, 0.1f);
}
template <class Role> void Walk<Role>::MoveToWorldOrigin() {
    if (this->Batsman()) SetPositionAndRotation(Vec3(0), Vec3(0));
}

template <class Role> void NewBatsmanEntryState<Role>::OnEnter() {
    const auto game = CGameFSM::S_FSM;
    const auto batsman = this->Batsman();
    if (!batsman) return;
    if (const auto sounds = CGameSoundManager::Instance)
        S::UseNewSfxClips ? sounds->PlayRandomBatterEntryCrowdCheer(false) : PlayCrowdCheer(CSFX_Type::CROWD_5);
    if (!Role::IsStriker && batsman->m_Hash) batsman->PlayAnimationInAnimator(batsman->m_Hash->BT_StateNSStart);
    ReplaceOutBatsman();
    if (!S::IsPlayerBatting && !game->IsMultiplayerGame()) {
        this->Run(PlayAnimationWithDelay());
        return;
    }
    WalkIn();
    PlayEntryCinematic();
}
template <class Role> Routine NewBatsmanEntryState<Role>::PlayAnimationWithDelay() {
    co_await EndOfFrame();
    co_await EndOfFrame();
    if (this->GetFSM()->GetCurrentState().Get() != this) co_return;
    WalkIn();
    // PlayEntryCinematic must come last, because WalkIn would move the batsman out of the cinematic's view.
    PlayEntryCinematic();
}
template <class Role> void NewBatsmanEntryState<Role>::WalkIn() {
    const auto batsman = this->Batsman();
    if (batsman && batsman->m_Hash) this->StartWalkAtGate(batsman->m_Hash->BT_StateEntry, {-41.25f, 0, 78.5f}, true);
}
template <class Role> void NewBatsmanEntryState<Role>::PlayEntryCinematic() {
    const auto hub = CGameModuleHandler::Instance();
    const auto cameras = hub ? hub->CameraModuleHandler() : Ref<CCameraModuleHandler>();
    // Without a cinematic, the walking clip itself continues the match at its end.
    if (!cameras || !cameras->CinematicHandler_) return;
    cameras->CinematicHandler_->PlayCinematics(CinematicScene::BattingSingleEntry, [batsman = this->Batsman()] {
        if (!batsman || !CGameFSM::S_FSM) return;
        CGameFSM::S_FSM->OnSkipButtonClick();
        batsman->AnimEventOnBatsmanEntryCompleted();
    });
}
void ReplaceOutBatsman() {
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub->GetStriker(), nonStriker = hub->GetNonStriker();
    S::m_IsStrikerOutOnLastBall = striker && std::exchange(striker->m_IsBatsmanOut, false);
    S::m_IsNonStrikerOutOnLastBall = nonStriker && std::exchange(nonStriker->m_IsBatsmanOut, false);
    S::OutBatsman = {};
    const auto next = S::m_IsStrikerOutOnLastBall ? striker : nonStriker;
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const auto side = score ? score->BattingSide() : nullptr;
    const auto player = next ? next->QBPlayer() : nullptr;
    const auto line = side && player ? side->GetPlayerByID(player->m_iID) : nullptr;
    if (!line) return;
    line->m_bStillToBat = false;
    line->m_WicketString = "NOT OUT";
}
template <class Role> void NewBatsmanEntryState<Role>::OnExit() { this->MoveToWorldOrigin(); }

template <class Role> void DismissedWalkOffState<Role>::OnEnter() {
    PlayCrowdCheer(CSFX_Type::sfx_Crowd_Cheer_Boundary_and_Wicket_Intl4);
    const auto batsman = this->Batsman();
    if (batsman && batsman->m_Hash) this->StartWalkAtGate(batsman->m_Hash->BT_StateExit, {-40, 0, 65.5f}, false);
}

template <class Role> void OpenersWalkInState<Role>::OnEnter() {
    const auto batsman = this->Batsman();
    if (!batsman) return;
    if (Role::IsStriker) {
        PlayCrowdCheer(S::UseNewSfxClips ? CSFX_Type::sfx_Stadium_India_Crowd_Cheer_Player_team_entry : CSFX_Type::CROWD_5);
        this->Invoke(&OpenersWalkInState::StartPlayAfterTimeout, this->WalkTimeout);
    }
    const auto gate = CharacterPositionInStadium::ForSelectedStadium(this->m_CharacterPositionInStadium);
    const bool looksRound = !Role::IsStriker && batsman->IsLeftHanded();
    this->SetPositionAndRotation(gate ? gate->m_CharacterPosition : Vec3(0),
                                 {0, Grounds::Turn + (looksRound ? -40.0f : 180.0f), 0});
    batsman->SetRootMotionInAnimator(true);
    this->Run(WalkIn());
}
template <class Role> Routine OpenersWalkInState<Role>::WalkIn() {
    co_await NextFrame();
    const auto batsman = this->Batsman();
    if (batsman && batsman->m_Hash && this->GetFSM()->GetCurrentState().Get() == this)
        batsman->PlayAnimationInAnimator(batsman->m_Hash->BT_StateGameEntry);
}
template <class Role> void OpenersWalkInState<Role>::StartPlayAfterTimeout() {
    if (const auto batsman = this->Batsman()) batsman->AnimEventStrikerBatsmanGameEntry();
}
template <class Role> void OpenersWalkInState<Role>::OnExit() {
    this->CancelInvoke(&OpenersWalkInState::StartPlayAfterTimeout);
    this->MoveToWorldOrigin();
    if (Role::IsStriker && CGameSoundManager::Instance) CGameSoundManager::Instance->PlayRandomBowlerRunnerUpCrowdCheer(false);
}

template <class Role, CBatsmanState_StateEvents Event, CAnimationEnums::BatsmanAnimation Animation>
void RunOutReactionState<Role, Event, Animation>::Initialize() {
    Role::Initialize();
    this->m_stateEvent = Event;
}
template <class Role, CBatsmanState_StateEvents Event, CAnimationEnums::BatsmanAnimation Animation>
void RunOutReactionState<Role, Event, Animation>::OnEnter() {
    if (const auto batsman = this->Batsman()) batsman->PlayAnimation(Animation, Role::IsStriker);
}

DESCRIBE(CStrikerEntry, m_CharacterPositionInStadium)
DESCRIBE(CStrikerExit, m_CharacterPositionInStadium)
DESCRIBE(CStrikerGameEntry, m_CharacterPositionInStadium)
DESCRIBE(CStrikerRunout)
DESCRIBE(CStrikerOtherGotRunout)
DESCRIBE(CNonStrikerEntry, m_CharacterPositionInStadium)
DESCRIBE(CNonStrikerExit, m_CharacterPositionInStadium)
DESCRIBE(CNonStrikerGameEntry, m_CharacterPositionInStadium)
DESCRIBE(CNonStrikerRunout)
DESCRIBE(CNonStrikerOtherGotRunout)
