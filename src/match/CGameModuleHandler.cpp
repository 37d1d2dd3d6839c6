#include "match/CGameModuleHandler.h"
#include "batting/CBatsman.h"
#include "bowling/CBowlingData.h"
#include "data/CGameSettings.h"
#include "data/SerializedSave.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CInGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "presentation/CStadiumControl.h"

Ref<CGameModuleHandler> CGameModuleHandler::m_ModuleHandler;
Ref<CLevelingModule> CGameModuleHandler::m_LevelModule;

Ref<CGameModuleHandler> CBaseModuleHandler::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }
void CBaseModuleHandler::OnDestroy() {
    if (CGameModuleHandler::m_ModuleHandler) CGameModuleHandler::m_ModuleHandler->RemoveModuleHandlerFromList(this);
}

void CGameModuleHandler::NotFound() { DebugUtils::Error("Module Handler not Found!"); }
Ref<CInGameModuleHandler> CGameModuleHandler::InGameModuleHandler() const { return GetInstance<CInGameModuleHandler>(); }
Ref<CFieldingModuleHandler> CGameModuleHandler::FieldingModuleHandler() const { return GetInstance<CFieldingModuleHandler>(); }
Ref<CBatsman> CGameModuleHandler::GetStriker() const {
    NOT_BUILT();
    return {};
}
Ref<CBaseModuleHandler> CGameModuleHandler::GetModuleHandlerFromList(EModuleHandler kind) const {
    for (const auto& handler : m_listOfModuleHandlers)
        if (handler && handler->m_eModuleHandler == kind) return handler;
    return {};
}
void CGameModuleHandler::InitModuleHandler(EModuleHandler kind) {
    if (const auto handler = GetModuleHandlerFromList(kind)) handler->DoStart();
}
void CGameModuleHandler::DestroyModuleHandler(EModuleHandler kind) {
    if (const auto handler = GetModuleHandlerFromList(kind)) handler->DoStop();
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
    for (const auto& handler : std::exchange(m_listOfModuleHandlers, {}))
        if (handler) handler->DoStop();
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

void CGameModuleHandler::SetStadium(Ref<CStadiumControl> stadium) {
    if (const auto handler = InGameModuleHandler()) handler->m_stadium = stadium;
}
void CGameModuleHandler::InGameChangeStateTo(CInGameState_StateEvents a_event) { InGameModuleHandler()->ChangeStateTo(a_event); }
bool CGameModuleHandler::checkIfAnyMatchIsIncomplete() {
    return SerializedSave::FileExist(CGameSettings::GetMatchFileNameFromGameMode(CGameFSM::EGameMode::QuickMatch));
}

DESCRIBE(CGameModuleHandler, m_listOfModuleHandlers)
DESCRIBE_ENUM(CBaseModuleHandler::EModuleHandler, None, InGameModule, CameraModule, FieldingModule, WicketKeeperModule,
              UmpireModule, BatsmanModule, StumpsModule, GameAssistModule)

std::shared_ptr<CBowlingData> CGameModuleHandler::BowlingData() {
    if (!m_bowlingData) m_bowlingData = std::make_shared<CBowlingData>();
    return m_bowlingData;
}
