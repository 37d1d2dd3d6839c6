#pragma once
#include "platform/core/Routine.h"

class Label;

namespace tAvmo::CricketGame {
struct StartMatchSignal;
struct MatchOverSignal;
class MatchmakingController;

class GameController : public Behaviour { // from the room to the ground, and back
public:
    static constexpr const char* Stadium = "Stadium-Lucknow";
    Ref<MatchmakingController> m_Matchmaking;
    Ref<SceneObject> m_LoadingView, m_LeaveView, m_LeaveQuestion;
    Ref<SceneObject> m_OverView; // why the match was cut short
    Ref<Label> m_OverText;
    bool m_CheatStartMatchInstantly = false; // without a toss: the master bats
    void OnClick_Next();                     // back to the lobby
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
    Routine LoadStadium();
    RoutineHandle Loading;
};
} // namespace tAvmo::CricketGame
