#pragma once
#include "platform/core/Listeners.h"

class Label;

namespace tAvmo::CricketGame {
struct CoinTossStartSignal;
struct CoinTossDoneSignal;

// The user of the master device calls heads or tails; the winner of the toss chooses to bat or to bowl.
class CoinTossController : public Behaviour {
public:
    Ref<SceneObject> m_CoinTossView, m_CoinFaceSelectRoot, m_TeamRoleSelectRoot;
    Ref<Label> m_StatusText;
    void OnClick_Heads() { OnCoinFaceSelect(true); }
    void OnClick_Tails() { OnCoinFaceSelect(false); }
    void OnClick_Batting() { OnTeamRoleSelect(true); }
    void OnClick_Bowling() { OnTeamRoleSelect(false); }

protected:
    void Awake() override;
    void Start() override;

private:
    void Open(const CoinTossStartSignal&);
    void Close(const CoinTossDoneSignal&);
    void OnCoinFaceSelect(bool isHeads);
    void OnTeamRoleSelect(bool isBatting);
    // The master device's result may arrive before this device has opened the toss. It is then shown later.
    void RPC_OnWonCoinToss(bool hasWon);
    void ShowTossResult();
    void RPC_AssignIsBatting(bool isMasterBatting);
    Routine ChooseAfterTimeout();
    static constexpr float TossChoiceTimeout = 20; // after this time, heads or batting is chosen automatically
    RoutineHandle ChoiceTimeoutRoutine;
    bool IsOpen = false, HasWonToss = false, HasTossResult = false, IsRoleChosen = false;
};
} // namespace tAvmo::CricketGame
