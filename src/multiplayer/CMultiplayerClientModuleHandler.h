#pragma once
#include "match/CBaseModuleHandler.h"
#include "multiplayer/FieldMirror.h"

enum class CGameSettings_EFielderThrowAtEnd;
class BallBatHitRPCModel;
class BatsmanInputRPCModel;
class IPhotonRPCModel;
class LBWDecisionRPCModel;

// Keeps both devices on the same ball: the master tells of a swipe, of bat meeting ball and of a leg-before verdict.
class CMultiplayerClientModuleHandler : public CBaseModuleHandler {
public:
    std::shared_ptr<LBWDecisionRPCModel> m_lbwData; // the last of each kind that came
    std::shared_ptr<BallBatHitRPCModel> m_ballHitData;
    std::shared_ptr<BatsmanInputRPCModel> m_BatsmanInputData;
    Vec3 m_ClientBallPos() const;
    void SetClientBallPos(Vec3 place);

    void SendData_Others(const IPhotonRPCModel& rpcModel); // to the other device, in an online match
    void TellContact();  // how the bat meets the ball, and the luck from there on: the same on both devices
    void AgreeOnThrow(); // to which end; the batsmen may be a step farther there
    // This player gives up; so may the other one at the same time. One device has heard who was first.
    void AwaitWinner(bool isWonByA, const std::string& reason);
    // Whoever got ready after the ball has left the hand would not take it any more, and it would never end.
    void NoteBatsmanReady() { IsBatsmanReady = true; }
    bool IsReadyForBall() const { return IsBatsmanReady || SinceControls > 3; }
    const FieldMirror& Field() const { return Mirror; }
    void OnStart() override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;

    void RPC_InitiateBattingInputForMultiplayerClient(const std::vector<RelayValue>& values);
    void RPC_ChangeStateToBallHit(const std::vector<RelayValue>& values);
    void RPC_SetLBWParameters(const std::vector<RelayValue>& values);
    void RPC_GivingUpCounts();
    void RPC_SetContact(const std::vector<RelayValue>& values);
    void RPC_SetThrowEnd(const std::vector<RelayValue>& values);

private:
    FieldMirror Mirror;
    bool IsListening = false, IsBatsmanReady = false;
    float SinceRelease = 0, SinceControls = 0;
    std::optional<std::pair<bool, std::string>> GivenUp;      // not answered yet: who has won then, and why
    std::optional<CGameSettings_EFielderThrowAtEnd> ThrowEnd; // of this ball, as the master has told it
    Routine GiveUpUnheard(float patience);
    void EndForgottenBall(float seconds);
    void CatchUp();
    Routine RegisterAllRPCs();
};
