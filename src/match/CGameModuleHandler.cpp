// Registers the match's module handlers, and starts, updates and stops them.
#include "match/CGameModuleHandler.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "bowling/BallPath.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Files.h"
#include "data/PlayerAssetLoader.h"
#include "data/SerializedSave.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CState.h"
#include "foundation/CUIPage.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/VQ_UIPage.h"
#include "match/CInGameModuleHandler.h"
#include "modes/CGameAssistModuleHandler.h"
#include "multiplayer/CMultiplayerClientModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"

Ref<CGameModuleHandler> CGameModuleHandler::m_ModuleHandler;
Ref<CLevelingModule> CGameModuleHandler::m_LevelModule;
CProjectileDataWithDirectionElevation CGameModuleHandler::m_shot;

void CGameModuleHandler::Awake() {
    m_ModuleHandler = this;
    m_shot = {};
}
void CGameModuleHandler::SetBallBatHitdata(const CProjectileDataWithDirectionElevation& shot) { m_shot = shot; }
CProjectileDataWithDirectionElevation CGameModuleHandler::GetBallBatHitdata() const { return m_shot; }

Ref<CGameModuleHandler> CBaseModuleHandler::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }
Ref<CGameModuleHandler> CState::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }
Ref<CGameModuleHandler> CUIPage::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }
Ref<CGameModuleHandler> VQ_UIPage::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }
void CBaseModuleHandler::RevokeAllInvokes() {
    CancelTweens(&Object());
    for (const auto& component : Object().InChildren<Behaviour>()) {
        component->CancelInvokes();
        component->StopRoutines();
    }
}
void CBaseModuleHandler::OnDestroy() {
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->RemoveModuleHandlerFromList(this);
}

void CGameModuleHandler::LogModuleHandlerNotFound() { DebugUtils::Error("Module Handler not Found!"); }
Ref<CInGameModuleHandler> CGameModuleHandler::InGameModuleHandler() { return GetCachedModuleHandler(m_InGameModuleHandler); }
Ref<CCameraModuleHandler> CGameModuleHandler::CameraModuleHandler() { return GetCachedModuleHandler(m_CameraModuleHandler); }
Ref<CUmpireModuleHandler> CGameModuleHandler::UmpireModuleHandler() { return GetCachedModuleHandler(m_UmpireModuleHandler); }
Ref<CFieldingModuleHandler> CGameModuleHandler::FieldingModuleHandler() {
    return GetCachedModuleHandler(m_FieldingModuleHandler);
}
Ref<CWicketKeeperModuleHandler> CGameModuleHandler::WicketKeeperModuleHandler() {
    return GetCachedModuleHandler(m_WicketKeeperModuleHandler);
}
Ref<CBowlingModuleHandler> CGameModuleHandler::BowlingModuleHandler() { return GetCachedModuleHandler(m_bowlingModuleHandler); }
Ref<CBallModuleHandler> CGameModuleHandler::BallModuleHandler() { return GetCachedModuleHandler(m_ballModuleHandler); }
Ref<CBatsmanModuleHandler> CGameModuleHandler::BatsmanModuleHandler() { return GetCachedModuleHandler(m_batsmanModuleHandler); }
Ref<CBatsmenRunningModuleHandler> CGameModuleHandler::BatsmenRunningModuleHandler() {
    return GetCachedModuleHandler(m_batsmenRunningModuleHandler);
}
Ref<CStumpsModuleHandler> CGameModuleHandler::StumpsModuleHandler() { return GetCachedModuleHandler(m_stumpsModuleHandler); }
Ref<CGameAssistModuleHandler> CGameModuleHandler::GameAssistModuleHandler() {
    return GetCachedModuleHandler(m_GameAssistModuleHandler);
}
Ref<CMultiplayerClientModuleHandler> CGameModuleHandler::MultiplayerClientModuleHandler() {
    return GetCachedModuleHandler(m_MultiplayerClientModuleHandler);
}

std::function<bool(const Ref<CBaseModuleHandler>&)> CGameModuleHandler::ByModuleType(const CBaseModuleHandler& example) {
    return [&type = typeid(example)](const Ref<CBaseModuleHandler>& handler) { return handler && typeid(*handler) == type; };
}
void CGameModuleHandler::DestroyModuleHandler(EModuleHandler kind) {
    if (const auto handler = GetModuleHandlerFromList(kind)) handler->DoStop();
}
std::shared_ptr<CBowlingData> CGameModuleHandler::BowlingData() {
    if (!m_bowlingData) m_bowlingData = std::make_shared<CBowlingData>();
    return m_bowlingData;
}

void CGameModuleHandler::OnStart() {
    CObjectBehaviour::OnStart();
    Run(RegisterAllRPCs());
}
void CGameModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    for (const auto& handler : std::vector(m_listOfModuleHandlers))
        if (handler) handler->GameUpdate(a_fDeltaTime);
}
void CGameModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    for (const auto& handler : std::vector(m_listOfModuleHandlers))
        if (handler) handler->LateGameUpdate(a_fDeltaTime);
}
void CGameModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    for (const auto& handler : std::vector(m_listOfModuleHandlers))
        if (handler) handler->FixGameUpdate(a_fDeltaTime);
}
void CGameModuleHandler::OnStop() {
    CObjectBehaviour::OnStop();
    // the handlers still use each other while they stop, so the list is cleared only afterwards
    for (const auto& handler : std::vector(m_listOfModuleHandlers))
        if (handler) handler->DoStop();
    m_listOfModuleHandlers.clear();
}

Routine CGameModuleHandler::SetupAllModuleHandler() {
    for (const auto& handler : std::vector(m_listOfModuleHandlers)) {
        if (handler) handler->DoStart();
        co_await NextFrame();
    }
}
Routine CGameModuleHandler::SetupAllAvatar() {
    for (const auto& handler : std::vector(m_listOfModuleHandlers)) {
        if (handler) co_await handler->SetupAvatar();
        if (handler && CGameFSM::S_FSM && CGameFSM::S_FSM->IsMultiplayerOnlineGame())
            co_await Until([handler] { return !handler || handler->IsAvatarSetUpCompletedForMultiplayer(); });
    }
}
Routine CGameModuleHandler::Resume_SetupAllAvatar() {
    for (const auto& handler : std::vector(m_listOfModuleHandlers)) {
        if (handler) co_await handler->Resume_SetupAvatar();
        co_await NextFrame();
    }
}
Routine CGameModuleHandler::SetupAllAvatarForNets() {
    for (const auto& handler : std::vector(m_listOfModuleHandlers)) {
        if (handler) co_await handler->SetupAvatarForNets();
        co_await NextFrame();
    }
}
void CGameModuleHandler::SetAllPlayerInitialState() {
    BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
    FieldingModuleHandler()->ChangeStateTo(CFieldingState_StateEvents::FielderIdleState);
    BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
    WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperIdleState);
}
void CGameModuleHandler::LoadAllAssetsAsync() {
    for (const auto& handler : std::vector(m_listOfModuleHandlers))
        if (handler) {
            handler->SetPathsInList();
            PlayerAssetLoader::loadAllAsset(handler->GetPathListForMultiplayer());
        }
}
bool CGameModuleHandler::checkIfAnyMatchIsIncomplete() {
    return SerializedSave::FileExist(CGameSettings::GetMatchFileNameFromGameMode(CGameFSM::EGameMode::QuickMatch));
}

DESCRIBE(CBaseModuleHandler, m_eModuleHandler)
DESCRIBE(CGameModuleHandler, m_listOfModuleHandlers)
DESCRIBE_ENUM(CBaseModuleHandler::EModuleHandler, None, InGameModule, CameraModule, FieldingModule, WicketKeeperModule,
              UmpireModule, BatsmanModule, StumpsModule, GameAssistModule)
