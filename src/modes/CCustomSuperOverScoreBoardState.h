#pragma once
#include "flow/CGameState.h"

class SuperOverAutoPlaySim;
class SuperOverScorecardPage;
enum class EAutoPlayType;
struct CMatchDataVO;

// Entered after the toss of a custom super over: simulates the match before it, which always ends in a tie.
class CCustomSuperOverScoreBoardState : public CGameState {
public:
    std::shared_ptr<SuperOverAutoPlaySim> _autoPlaySim; // the innings that was simulated last
    Ref<SuperOverScorecardPage> _scoreCardPage;

    void OnEnter() override;
    void OnExit() override;
    static int16_t GetTotalNumOfOvers();
    void SimulateAutoPlayForUser(EAutoPlayType type, int overs);
    void SimulateAutoPlayForOpponent(EAutoPlayType type, int overs);
    void SimulateAutoPlayCoroutine();
    static void BalanceScore();
    static void ReviseTotalScore(CMatchDataVO& low, const CMatchDataVO& high);
    static void ReviseTotalBalls(CMatchDataVO& low, CMatchDataVO& high);

protected:
    void Initialize() override;

private:
    Routine SimulateTiedMatch();
};
