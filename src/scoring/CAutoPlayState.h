#pragma once
#include "match/CInGameFSM.h"

class AutoPlaySim;
class CScoreCardPage;
enum class CNewIngameEventPopups_eInGamePopUp;

// Simulates five overs, or the rest of the innings or of the day, while the scorecard shows each ball. Afterwards the user plays
// on.
class CAutoPlayState : public CInGameState {
public:
    Ref<CScoreCardPage> _scoreCardPage;
    std::shared_ptr<AutoPlaySim> _autoPlaySim;

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void SendGameplayBIEvent();
    void UpdateScorecardUI();
    Routine SimulateAutoPlayCoroutine();
    void OnVFXCompletedCallBack(CNewIngameEventPopups_eInGamePopUp);
    void OnNextStepExecuteCallBack(CNewIngameEventPopups_eInGamePopUp);

private:
    RoutineHandle MatchSimulationRoutine;
    static void StopAllPlayers();
    void ContinueMatch();
};
