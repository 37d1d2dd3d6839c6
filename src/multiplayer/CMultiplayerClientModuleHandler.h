#pragma once
#include "match/CBaseModuleHandler.h"
#include "multiplayer/PlayerPositionSync.h"

enum class CGameSettings_EFielderThrowAtEnd;
class BallBatHitRPCModel;
class BatsmanInputRPCModel;
class IPhotonRPCModel;
class LBWDecisionRPCModel;

// Keeps the current ball the same on both devices: the master device sends the batsman's swipe, how the bat meets the ball, and
// decisions on leg before wicket.
class CMultiplayerClientModuleHandler : public CBaseModuleHandler {
public:
    // The last message of each kind that the master device has sent.
    std::shared_ptr<LBWDecisionRPCModel> m_lbwData;
    std::shared_ptr<BallBatHitRPCModel> m_ballHitData;
    std::shared_ptr<BatsmanInputRPCModel> m_BatsmanInputData;
    Vec3 m_ClientBallPos() const;
    void SetBallPositionFromPeer(Vec3 place);

    void SendData_Others(const IPhotonRPCModel& rpcModel); // sends the message to the other device, but only in an online match
    // Sends how the bat meets the ball, and a common seed for random numbers, so that both devices compute the same flight.
    void SendBatContactToPeer();
    // Makes both devices throw the ball at the same end. The master device decides, because the running batsmen may be at
    // slightly different positions on the other device.
    void SynchroniseThrowEnd();
    // Called when the user gives up, but the other device decides. The match only ends after that device has confirmed this,
    // because it may have given up, too, or have entered the last ball. Without an answer, the match ends after some seconds.
    void AwaitResultConfirmation(bool isWonByA, const std::string& reason);
    // The bowler starts his run-up when the batsman is ready, or after 3 seconds. If the batsman got ready after the ball's
    // release, he could not play it, and the ball would never end.
    void SetBatsmanReady() { IsBatsmanReady = true; }
    bool CanBowlerStart() const { return IsBatsmanReady || SecondsInBattingState > 3; }
    const PlayerPositionSync& Positions() const { return PlayerPositions; }
    void OnStart() override;
    void RevokeAllInvokes() override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;

    void RPC_InitiateBattingInputForMultiplayerClient(const std::vector<RelayValue>& values);
    void RPC_ChangeStateToBallHit(const std::vector<RelayValue>& values);
    void RPC_SetLBWParameters(const std::vector<RelayValue>& values);
    void DeclarePendingWinner();
    void RPC_SetBatContact(const std::vector<RelayValue>& values);
    void RPC_SetThrowEnd(CGameSettings_EFielderThrowAtEnd end);

private:
    PlayerPositionSync PlayerPositions;
    bool IsListeningForPositions = false, IsBatsmanReady = false;
    float SecondsBallInPlay = 0, SecondsInBattingState = 0;
    // The result that the other device has not confirmed yet: whether player A wins, the reason, and what covers the screen.
    std::optional<std::tuple<bool, std::string, std::shared_ptr<void>>> UnconfirmedResult;
    // The end at which the fielder throws the current ball, as received from the master device.
    std::optional<CGameSettings_EFielderThrowAtEnd> ThrowEndOnMaster;
    Routine ConfirmResultAfterTimeout(float seconds);
    void EndBallAfterTimeout(float frameSeconds);
    bool CanBallBeHit() const;
    void ReleaseBallIfStillInHand();
    Routine RegisterAllRPCs();
};
