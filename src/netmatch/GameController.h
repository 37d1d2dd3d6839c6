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
    Ref<SceneObject> m_OverView, m_LoadingView; // why the match was cut short
    Ref<Label> m_OverText;
    void OnClick_Next(); // back to the lobby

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
