#pragma once
#include "platform/core/Listeners.h"

class Label;

namespace tAvmo::CricketGame {
struct CoinTossStartSignal;
struct CoinTossDoneSignal;

// The master calls, the winner chooses to bat or to bowl.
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
    void RPC_OnWonCoinToss(bool hasWon); // perhaps before this device has opened the toss
    void ShowDraw();
    void RPC_AssignIsBatting(bool isMasterBatting);
    Routine ChooseInTime();
    static constexpr float SecondsToChoose = 20; // then heads, and the bat
    RoutineHandle Choosing;
    bool IsOpen = false, HasWon = false, IsDrawn = false, IsChosen = false;
};
} // namespace tAvmo::CricketGame
