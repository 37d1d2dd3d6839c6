// Between the two devices of an online match.
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/CRPCManager.h"
#include "services/AnalyticsParameters.h"

Routine CGameModuleHandler::RegisterAllRPCs() {
    co_await Until([] { return static_cast<bool>(CRPCManager::Instance); }); // it comes with the first room
    NOT_BUILT();
}
void CGameModuleHandler::InitiateBowlingDataSetupForMultiplayerMaster(Vec3, bool) { NOT_BUILT(); }
void CGameModuleHandler::InitiateBattingInput(bool isGroundShot, Vec3 swipe) {
    auto& game = *CGameFSM::S_FSM;
    if (!game.HasAuthority()) return;
    const Vec3 ball = BallModuleHandler()->Ball()->Object().Position();
    CGameSettings::m_IsGroundShot = isGroundShot;
    game.SetGroundShot(isGroundShot);
    UpdateBallPositionInBattingGrid();
    if (game.IsMultiplayerOnlineGame()) NOT_BUILT(); // the other device hears of it
    game.OnShotTappedForBatting(ball, swipe, false);
}
void CGameModuleHandler::ProcessBatsmanInputData_Client(const BatsmanInputRPCModel&) { NOT_BUILT(); }
void CGameModuleHandler::CancelBall() { NOT_BUILT(); }
void CGameModuleHandler::NoBall() { NOT_BUILT(); }
void CGameModuleHandler::EnableCustomFieldingForMP() { NOT_BUILT(); }
void CGameModuleHandler::TimerEnded_DisableCustomFielidng() { NOT_BUILT(); }
void CGameModuleHandler::SetWaitingForBowlerTextAtBatsmanEnd(const std::string&) { NOT_BUILT(); }
Routine CGameModuleHandler::CallBowlerRunupAtBowlingTeam(bool, float) {
    NOT_BUILT();
    co_return;
}
void CGameModuleHandler::ForceDeclareWinnerOnMultiplayerDisconnection(AnalyticsParameters::EMultiplayerMatchDisconnectionReasons,
                                                                      bool, bool) {
    NOT_BUILT();
}
void CGameModuleHandler::ProcessForceDeclareWinnerOnMultiplayerDisconnection(bool, const std::string&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_SetClientRunOutBool(const Message&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_ForceDeclareWinnerOnMultiplayerDisconnection(const Message&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_OnBatsmanReady(const Message&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_InitiateBowlingDataSetupForMultiplayerMaster(const Message&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_InitiateBowlerRunForClient(const Message&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_EnableAllSyncTransforms(const Message&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_CancelBall(const Message&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_NoBall(const Message&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_SetBatsmanRunOut(const Message&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_EnableCustomFieldingTimer(const Message&) { NOT_BUILT(); }
void CGameModuleHandler::RPC_SetWaitingForBowlerText(const Message&) { NOT_BUILT(); }
