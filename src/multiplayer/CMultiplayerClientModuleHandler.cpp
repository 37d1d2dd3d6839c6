#include "multiplayer/CMultiplayerClientModuleHandler.h"

#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeperFSM.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/WaitingCover.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "multiplayer/BallBatHitRPCModel.h"
#include "multiplayer/BatsmanInputRPCModel.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/LBWDecisionRPCModel.h"
#include "multiplayer/MatchMakingController.h"
#include "multiplayer/RelayFields.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/services/Relay.h"
#include "presentation/CGameSoundManager.h"

void CMultiplayerClientModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    m_lbwData.reset();
    m_ballHitData.reset();
    if (!std::exchange(IsListeningForPositions, true)) PlayerPositions.Listen(this);
    Run(RegisterAllRPCs());
}
void CMultiplayerClientModuleHandler::RevokeAllInvokes() {
    CBaseModuleHandler::RevokeAllInvokes();
    UnconfirmedResult.reset(); // the match has been left, so nobody awaits it any more
}
void CMultiplayerClientModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnLateGameUpdate(a_fDeltaTime);
    PlayerPositions.SendPositions(*GameModuleHandler(), a_fDeltaTime);
    EndBallAfterTimeout(a_fDeltaTime);
    const auto phases = CInGameFSM::InGameFSM();
    const bool isBatting =
        phases && phases->m_currentInGameState && phases->IsCurrentState(CInGameState_StateEvents::BattingControlState);
    SecondsInBattingState = isBatting ? SecondsInBattingState + a_fDeltaTime : 0;
    IsBatsmanReady = IsBatsmanReady && isBatting;
}
void CMultiplayerClientModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnFixGameUpdate(a_fDeltaTime);
    PlayerPositions.CorrectPositions(*GameModuleHandler(), a_fDeltaTime);
}
// A safeguard: ends a ball that has been in play for much too long, because both users would otherwise wait for ever.
void CMultiplayerClientModuleHandler::EndBallAfterTimeout(float frameSeconds) {
    constexpr float Longest = 20;
    const auto phases = CInGameFSM::InGameFSM();
    const auto ball = CBallFSM::Instance();
    const bool isInPlay = CGameFSM::S_FSM->IsMultiplayerMasterGame() && phases && phases->m_currentInGameState && ball &&
                          ball->CurrentState() && phases->IsCurrentState(CInGameState_StateEvents::BattingControlState) &&
                          !ball->IsInState(CBallState_StateEvents::Idle) && !ball->IsInState(CBallState_StateEvents::InHand);
    SecondsBallInPlay = isInPlay ? SecondsBallInPlay + frameSeconds : 0;
    if (SecondsBallInPlay < Longest) return;
    SecondsBallInPlay = 0;
    const auto nameOf = [](const auto& machine) {
        return machine && machine->m_currentState ? NameOf(machine->m_currentState->m_stateEvent) : "none";
    };
    namespace S = CGameSettings;
    DebugUtils::Error("Nobody ended the ball: ball " + nameOf(ball) + ", keeper " + nameOf(CWicketKeeperFSM::Instance()) +
                      ", fielders " + nameOf(GameModuleHandler()->FieldingModuleHandler()->m_FieldingFSM) + ", " +
                      NameOf(S::WicketType) + ", " + NameOf(S::m_EBallType) + (S::m_bBallHit ? ", hit" : "") +
                      (S::m_bBallBodyHit ? ", body" : "") + (S::BallCanBeHit ? ", can be hit" : "") +
                      (S::m_bWicketkeeperMissTheBall ? ", past the keeper" : ""));
    GameModuleHandler()->SetGameReadyForReset(false);
}
Routine CMultiplayerClientModuleHandler::RegisterAllRPCs() {
    co_await Until([] { return static_cast<bool>(CRPCManager::Instance); });
    CRPCManager::Listen(this, BatsmanInputRPCModel::RpcName,
                        &CMultiplayerClientModuleHandler::RPC_InitiateBattingInputForMultiplayerClient);
    CRPCManager::Listen(this, BallBatHitRPCModel::RpcName, &CMultiplayerClientModuleHandler::RPC_ChangeStateToBallHit);
    CRPCManager::Listen(this, "RPC_SetContact", &CMultiplayerClientModuleHandler::RPC_SetBatContact);
    CRPCManager::Listen(this, "RPC_GivingUpCounts", &CMultiplayerClientModuleHandler::DeclarePendingWinner);
    CRPCManager::Listen(this, "RPC_SetThrowEnd", &CMultiplayerClientModuleHandler::RPC_SetThrowEnd);
    CRPCManager::Listen(this, LBWDecisionRPCModel::RpcName, &CMultiplayerClientModuleHandler::RPC_SetLBWParameters);
}

void CMultiplayerClientModuleHandler::SendData_Others(const IPhotonRPCModel& rpcModel) {
    if (!CGameFSM::S_FSM->IsMultiplayerOnlineGame() || !CRPCManager::Instance) return;
    CRPCManager::Instance->PushRPCWithPriority(rpcModel.RpcFunctionName(), RelayTarget::Others, rpcModel.GetParameters());
}

Routine CMultiplayerClientModuleHandler::ConfirmResultAfterTimeout(float seconds) {
    co_await RealSeconds(seconds);
    if (MatchMakingController::IsResultDecided()) UnconfirmedResult.reset(); // the last ball came first
    DeclarePendingWinner();
}
void CMultiplayerClientModuleHandler::AwaitResultConfirmation(bool isWonByA, const std::string& reason) {
    // A user who has pressed the quit button waits only 1.5 seconds for the other device's confirmation. Meanwhile he cannot
    // resume.
    const bool hasPressedQuit = reason == "win_opponent_quit_game";
    UnconfirmedResult = {isWonByA, reason, hasPressedQuit ? WaitingCover::Hold() : nullptr};
    Run(ConfirmResultAfterTimeout(hasPressedQuit ? 1.5f : 12));
}
void CMultiplayerClientModuleHandler::DeclarePendingWinner() {
    if (const auto said = std::exchange(UnconfirmedResult, {}))
        GameModuleHandler()->ProcessForceDeclareWinnerOnMultiplayerDisconnection(std::get<bool>(*said),
                                                                                 std::get<std::string>(*said));
}

void CMultiplayerClientModuleHandler::SendBatContactToPeer() {
    if (!CGameFSM::S_FSM->IsMultiplayerOnlineGame() || !CRPCManager::Instance) return;
    namespace S = CGameSettings;
    const int luck = Random::Shared().Between(0, 1 << 30);
    CRPCManager::Send("RPC_SetContact", RelayTarget::Others, luck, S::BallCanBeHit, S::BallAndShotInSameRegion,
                      S::ShotTrajectoryCategory, S::TimingFeedback, S::m_eEdgeParam, S::m_edgeCategory, S::EdgeAngle,
                      S::IsLateEdge);
    Random::Shared().Seed(static_cast<uint64_t>(luck));
}
// The master's device can only hit a ball that this one bowls. Otherwise it could take the ball out of the bowler's hand.
bool CMultiplayerClientModuleHandler::CanBallBeHit() const {
    const auto bowler = CBowlingFSM::Instance();
    return GameModuleHandler()->GetStriker() && bowler && bowler->m_currentState &&
           !bowler->IsInState(CBowlingState_EStateEvents::BowlingIdleState);
}
// The bowler's run-up may have begun later on this device. If he still holds the ball when it reaches the bat on the master
// device, he releases it at once.
void CMultiplayerClientModuleHandler::ReleaseBallIfStillInHand() {
    const auto bowler = GameModuleHandler()->BowlingModuleHandler()->Bowler();
    if (bowler && CBallFSM::Instance()->IsInState(CBallState_StateEvents::InHand)) bowler->AnimEventDetachBall();
}
void CMultiplayerClientModuleHandler::RPC_SetBatContact(const RelayValues& values) {
    namespace S = CGameSettings;
    int luck = 0;
    float angle = 0;
    if (!CanBallBeHit() ||
        !RelayFields::ReadAll(values, luck, S::BallCanBeHit, S::BallAndShotInSameRegion, S::ShotTrajectoryCategory,
                              S::TimingFeedback, S::m_eEdgeParam, S::m_edgeCategory, angle, S::IsLateEdge))
        return DebugUtils::Error("The other device meets the ball as nobody can");
    ReleaseBallIfStillInHand();
    ThrowEndOnMaster.reset();
    S::EdgeAngle = std::clamp(angle, -360.0f, 360.0f);
    Random::Shared().Seed(static_cast<uint64_t>(luck));
}

void CMultiplayerClientModuleHandler::SynchroniseThrowEnd() {
    if (CGameFSM::S_FSM->IsMultiplayerMasterGame())
        CRPCManager::Send("RPC_SetThrowEnd", RelayTarget::Others, CGameSettings::m_eThrowAt);
    else if (ThrowEndOnMaster)
        CGameSettings::m_eThrowAt = *ThrowEndOnMaster;
}
// Also stores the end in `ThrowEndOnMaster`, because this message may arrive before the fielder has picked up the ball on this
// device.
void CMultiplayerClientModuleHandler::RPC_SetThrowEnd(CGameSettings_EFielderThrowAtEnd end) {
    ThrowEndOnMaster = CGameSettings::m_eThrowAt = end;
}

Vec3 CMultiplayerClientModuleHandler::m_ClientBallPos() const {
    return GameModuleHandler()->BallModuleHandler()->Ball()->Object().Position();
}
void CMultiplayerClientModuleHandler::SetBallPositionFromPeer(Vec3 place) {
    GameModuleHandler()->ResetBallParent(); // the wicketkeeper may already hold the ball on this device: take it from him
    GameModuleHandler()->BallModuleHandler()->Ball()->Object().SetPosition(place);
}

void CMultiplayerClientModuleHandler::RPC_InitiateBattingInputForMultiplayerClient(const RelayValues& values) {
    m_BatsmanInputData = std::make_shared<BatsmanInputRPCModel>();
    if (!m_BatsmanInputData->SetParameters(values)) return DebugUtils::Error("The other device plays a shot that cannot be");
    GameModuleHandler()->ProcessBatsmanInputData_Client(*m_BatsmanInputData);
}
void CMultiplayerClientModuleHandler::RPC_ChangeStateToBallHit(const RelayValues& values) {
    m_ballHitData = std::make_shared<BallBatHitRPCModel>();
    if (!CanBallBeHit() || !m_ballHitData->SetParameters(values))
        return DebugUtils::Error("The other device hits the ball as nobody can");
    const auto& hit = *m_ballHitData;
    const auto hub = GameModuleHandler();
    if (const auto striker = hub->GetStriker()) {
        if (hub->GetStrikerStrength() != hit.m_StrikerStrength) striker->m_Power.NormalizedPower = hit.m_StrikerStrength;
        if (hub->GetStrikerElevationAngle() != hit.m_ElevationAngle)
            striker->m_Elevation.NormalizedElevation = hit.m_ElevationAngle;
        // Starts the hit without waiting for the batsman's animation, which may still show his backswing on this device.
        striker->AnimEventBallInBatZone();
    }
    SetBallPositionFromPeer(hit.m_BallPos);
    CGameSettings::m_ShotModelData = m_ballHitData;
    hub->BallModuleHandler()->ProcessBallInBatZone(hit.m_bIsBallInBowlingState, hit.m_BallPos, hit.m_BatsmanPos,
                                                   hit.m_BallPosAtStumps);
}
void CMultiplayerClientModuleHandler::RPC_SetLBWParameters(const RelayValues& values) {
    m_lbwData = std::make_shared<LBWDecisionRPCModel>();
    if (!CanBallBeHit() || !m_lbwData->SetParameters(values))
        return DebugUtils::Error("The other device decides what nobody can");
    ReleaseBallIfStillInHand();
    SetBallPositionFromPeer(m_lbwData->m_BallPos);
    CGameSettings::BallCanBeHit = m_lbwData->m_bBallCanBeHit;
    CGameSettings::m_bBallHit = m_lbwData->m_bBallHit;
    GameModuleHandler()->DecideLBW(m_lbwData->m_eLBWState);
    const auto sounds = CGameSoundManager::Instance;
    if (const auto striker = GameModuleHandler()->GetStriker(); striker && sounds)
        sounds->PlaySound(CSFX_Type::sfx_cricket_inGame_ball_hit_batsman_pad, striker->Object().Position());
}
DESCRIBE(CMultiplayerClientModuleHandler)
