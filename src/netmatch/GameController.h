#pragma once
#include "platform/core/Routine.h"

class Label;

namespace tAvmo::CricketGame {
struct StartMatchSignal;
struct MatchOverSignal;
class MatchmakingController;

// Leads the user from the room to the ground, and back to the lobby after the match.
class GameController : public Behaviour {
public:
    static constexpr const char* Stadium = "Stadium-Lucknow";
    Ref<MatchmakingController> m_Matchmaking;
    Ref<SceneObject> m_LoadingView, m_LeaveView, m_LeaveQuestion; // `m_LeaveView` has the button for leaving a running match
    Ref<SceneObject> m_OverView; // shown when a match is over early; `m_OverText` gives the reason
    Ref<Label> m_OverText;
    // For tests: starts without a toss, and the user of the master device bats.
    bool m_CheatStartMatchInstantly = false;
    void OnClick_Next(); // returns to the lobby
    void OnClick_AskToLeave() { m_LeaveQuestion->SetActive(true); }
    void OnClick_Stay() { m_LeaveQuestion->SetActive(false); }
    void OnClick_Leave();

protected:
    void Awake() override;
    void Start() override;

private:
    void OnStartMatch(const StartMatchSignal&);
    void OnMatchOver(const MatchOverSignal& signal);
    void RPC_StartMatch();
    Routine LoadStadiumAndOpenToss();
    RoutineHandle StadiumLoadingRoutine;
};
} // namespace tAvmo::CricketGame
