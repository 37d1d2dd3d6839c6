#include "officials/CUmpireModuleHandler.h"
#include "batting/CBatsman.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpire.h"
#include "officials/CUmpireFSM.h"
#include "officials/OfficialsEnums.h"
#include "officials/UmpireSignals.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CHashId.h"
#include "presentation/GroundShadow.h"
#include "scoring/CMatchScoreManager.h"

using Config = Umpire_Constants::Config;

bool CUmpireModuleHandler::HasUmpiresAlready() const {
    return CGameSettings::ECurrentInning != CGameSettings::EMatchInnings::FirstInning && !CGameSettings::ResumeMatch;
}

Ref<CUmpire> CUmpireModuleHandler::CreateUmpire(const std::string& character, Vec3 place, int material) const {
    const auto original = Load<SceneObject>(character);
    const auto umpire = original ? Instantiate(*original)->Get<CUmpire>() : Ref<CUmpire>();
    if (!umpire) return {};
    umpire->Object().SetPosition(place);
    ApplyShadowBasedOnTheStadiumMode(*umpire);
    if (umpire->m_BodyModel.m_ModelSkinMeshRenderer)
        SetMaterialForTeamIdMode(CGameSettings::m_CurrentTeamIdMode, *umpire->m_BodyModel.m_ModelSkinMeshRenderer, material);
    return umpire;
}
Routine CUmpireModuleHandler::SetupAvatar() {
    if (HasUmpiresAlready()) co_return;
    _umpire1 = _umpire2 = {};
    CGameSettings::LoadingText = "Creating Umpire";
    _umpire1 = CreateUmpire("MainCharacters/umpire_01", Config::Reset_Position, 0);
    co_await NextFrame();
    _umpire2 = CreateUmpire("MainCharacters/umpire_02", Config::Leg_Umpire_Reset_Position1, 1);
}

void CUmpireModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    if (HasUmpiresAlready()) return;
    CGameSettings::LoadingText = "Umpire Checking Lights";
    if (!_umpire1) return;
    for (const auto& umpire : {_umpire1, _umpire2}) {
        if (!umpire) continue;
        umpire->DoStart();
        m_listOfUmpire.push_back(umpire);
    }
    m_UmpireFSM->Init();
    m_UmpireFSM->ChangeStateTo(StateEvents::Alert);
}
void CUmpireModuleHandler::OnStop() {
    CBaseModuleHandler::OnStop();
    m_listOfUmpire.clear();
}
void CUmpireModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnGameUpdate(a_fDeltaTime);
    if (m_UmpireFSM) m_UmpireFSM->GameUpdate(a_fDeltaTime);
    for (const auto& umpire : m_listOfUmpire)
        if (umpire) umpire->GameUpdate(a_fDeltaTime);
    EndUnreportedSignal(a_fDeltaTime);
}
// Some clips do not report the end of their signal. Such a signal ends once the umpire is standing still again, so that the match
// can continue.
void CUmpireModuleHandler::EndUnreportedSignal(float seconds) {
    constexpr float longEnough = 0.2f; // seconds to wait, so that a report at the very end of the clip still arrives first
    const auto umpire = IsUmpireSignalAwaited ? GetUmpire() : Ref<CUmpire>();
    const auto* moves = umpire && umpire->m_Animator ? umpire->m_Animator->State() : nullptr;
    const bool isAtRest = moves && moves->Name == "umpire_alert";
    HasUmpireSignalStarted = HasUmpireSignalStarted || !isAtRest;
    SecondsUmpireStoodStill = isAtRest ? SecondsUmpireStoodStill + seconds : 0;
    if (SecondsUmpireStoodStill < longEnough) return;
    const auto signal = m_UmpireFSM->m_currentState->m_stateEvent;
    if (!HasUmpireSignalStarted) DebugUtils::Error("UmpireAnimationController has no move for the signal " + NameOf(signal));
    AnimationCompleted(signal);
}
void CUmpireModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnLateGameUpdate(a_fDeltaTime);
    if (m_UmpireFSM) m_UmpireFSM->LateGameUpdate(a_fDeltaTime);
}
void CUmpireModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnFixGameUpdate(a_fDeltaTime);
    if (m_UmpireFSM) m_UmpireFSM->FixGameUpdate(a_fDeltaTime);
}

void CUmpireModuleHandler::ChangeState(StateEvents a_event, UmpireAnimationForStateCompleted aCallbackOnAnimationCompleted) {
    // No umpire moves aside while the match waits for a signal, or if an umpire has already moved for this ball.
    if (a_event == StateEvents::Move && (IsUmpireSignalAwaited || !UmpiresMovedAside.empty())) return;
    const bool isAwaited = static_cast<bool>(aCallbackOnAnimationCompleted);
    if (isAwaited) CallBack = std::move(aCallbackOnAnimationCompleted);
    IsUmpireSignalAwaited = isAwaited;
    SecondsUmpireStoodStill = 0;
    HasUmpireSignalStarted = false;
    if (!_umpire1) return;
    // A repeated signal must be shown again, because the caller waits for its end. TransitionTo would ignore it.
    if (const auto current = m_UmpireFSM->m_currentState; isAwaited && current && current->m_stateEvent == a_event)
        current->OnEnter();
    else
        m_UmpireFSM->TransitionTo(a_event);
}
void CUmpireModuleHandler::AnimationCompleted(StateEvents stateEvents) {
    IsUmpireSignalAwaited = false;
    if (const auto callback = CallBack) callback(stateEvents);
}

void CUmpireModuleHandler::PlaceBehindStumps(CUmpire& umpire) {
    umpire.isMainUmp = true;
    umpire.Object().SetPosition(Config::Reset_Position);
    umpire.Object().SetRotation(FromEuler({0, 0, 0}));
}
bool CUmpireModuleHandler::PlaceAtSquareLeg(CUmpire& umpire) const {
    umpire.isMainUmp = false;
    const auto striker = GameModuleHandler()->GetStriker();
    const auto player = striker ? striker->QBPlayer() : nullptr;
    if (!player || !player->PlayerModelDetail) return false;
    const bool isLeftHanded = player->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Left;
    umpire.Object().SetPosition(isLeftHanded ? Config::Leg_Umpire_Reset_Position1 : Config::Leg_Umpire_Reset_Position2);
    umpire.Object().SetRotation(FromEuler({0, isLeftHanded ? 90.0f : 270.0f, 0}));
    return true;
}
void CUmpireModuleHandler::MoveUmpiresAside(Vec3 pathStart, Vec3 pathEnd) {
    constexpr float width = 0.6f; // an umpire who stands closer to the path than this (metres) moves aside
    using VectorUtils::OnGround;
    const Vec3 way = OnGround(pathEnd - pathStart);
    for (const auto& umpire : m_listOfUmpire) {
        if (!umpire || std::ranges::count(UmpiresMovedAside, umpire)) continue;
        const Vec3 place = OnGround(umpire->Object().Position() - pathStart);
        const float along = std::clamp(glm::dot(place, way) / std::max(glm::dot(way, way), 0.0001f), 0.0f, 1.0f);
        const Vec3 off = place - way * along;
        if (glm::length(off) > width) continue;
        const Vec3 right = umpire->Object().Rotation() * Vec3(1, 0, 0), across(way.z, 0, -way.x);
        const bool isRightOfIt = glm::dot(place, across) >= 0, isHisRight = glm::dot(right, across) >= 0;
        UmpiresMovedAside.push_back(umpire);
        umpire->PlayAnimation(isRightOfIt == isHisRight ? CAnimationEnums::UmpireAnimation::UM_tumpire_move_right
                                                        : CAnimationEnums::UmpireAnimation::UM_tumpire_move_left);
    }
}
void CUmpireModuleHandler::ResetUmpirePosition() {
    UmpiresMovedAside.clear();
    if (!_umpire1) return;
    // lets the umpire stand still, because a signal may have been interrupted
    const auto rest = [this](const Ref<CUmpire>& umpire) {
        PlayInAnimatiorUmpire(CGameFSM::S_FSM->AnimationHashIDs().UM_Umpire_State_Alert, {umpire});
    };
    rest(_umpire1);
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    const bool haveSwapped = _umpire2 && scores && scores->GetOverAllOvers() % 2 == 1;
    if (!haveSwapped)
        PlaceBehindStumps(*_umpire1);
    else if (!PlaceAtSquareLeg(*_umpire1))
        return;
    if (!_umpire2) return;
    rest(_umpire2);
    if (haveSwapped)
        PlaceBehindStumps(*_umpire2);
    else
        PlaceAtSquareLeg(*_umpire2);
}
void CUmpireModuleHandler::SetUmpireToCutSceneCamera() { ResetUmpirePosition(); }

void CUmpireModuleHandler::PlayUmpireAnimation(CAnimationEnums::UmpireAnimation a_UmpireAnimation,
                                               const std::vector<Ref<CUmpire>>& a_Umpires) {
    for (const auto& umpire : a_Umpires)
        if (umpire) umpire->PlayAnimation(a_UmpireAnimation);
}
void CUmpireModuleHandler::PlayInAnimatiorUmpire(int a_hashvalue) {
    IsUmpireSignalAwaited = false; // this animation replaces the signal, so its end is no longer awaited
    if (m_UmpireFSM && m_UmpireFSM->m_currentState)
        PlayInAnimatiorUmpire(a_hashvalue, m_UmpireFSM->m_currentState->m_lstOfUmpire);
}
void CUmpireModuleHandler::PlayInAnimatiorUmpire(int a_hashvalue, const std::vector<Ref<CUmpire>>& a_Umpires) {
    for (const auto& umpire : a_Umpires)
        if (umpire && umpire->m_Animator) umpire->m_Animator->FadeTo(a_hashvalue);
}
void CUmpireModuleHandler::UmpiresVisibility(bool isVisible) {
    for (const auto& umpire : m_listOfUmpire)
        if (umpire && umpire->SkinnedMesh) umpire->SkinnedMesh->SetActive(isVisible);
}
void CUmpireModuleHandler::DestroyInstance() {
    for (auto* umpire : {&_umpire1, &_umpire2}) {
        if (*umpire) {
            (*umpire)->DoStop();
            Destroy(&(*umpire)->Object());
        }
        *umpire = {};
    }
}
Ref<CUmpire> CUmpireModuleHandler::GetUmpire() const { return _umpire1 && _umpire1->isMainUmp ? _umpire1 : _umpire2; }

void CUmpireModuleHandler::SetMaterialForTeamIdMode(CGameSettings_TeamIdMode teamIdMode, Renderer& skinnedMeshRenderer,
                                                    int materialIndex) const {
    const auto outfit =
        std::ranges::find(m_UmpireSkinTypeForTeamIdModes, teamIdMode, &UmpireSkinTypeForTeamIdModes::m_TeamIdMode);
    const auto index = static_cast<size_t>(materialIndex);
    if (outfit != m_UmpireSkinTypeForTeamIdModes.end() && index < outfit->m_Material.size())
        skinnedMeshRenderer.Materials = {outfit->m_Material[index]};
}
void CUmpireModuleHandler::ApplyShadowBasedOnTheStadiumMode(CUmpire& a_Umpire) { KeepNightOrDayShadow(a_Umpire); }

DESCRIBE(UmpireSkinTypeForTeamIdModes, m_TeamIdMode, m_Material)
DESCRIBE(CUmpireModuleHandler, m_UmpireFSM, m_UmpireSkinTypeForTeamIdModes)
