#pragma once
#include "foundation/CGameManager.h"

struct CMatchDataVO { // one side's record of the running match
    int16_t m_TotalScore = 0;
};

class CMatchScoreManager : public QB::CQBGameManager { // the score keeper
public:
    std::shared_ptr<CMatchDataVO> m_UserMatchData, m_OpponentMatchData;
    int GetOverAllOvers() const { return 0; }   // of both sides; counted by the score keeper
    void ClearTournamentData() { NOT_BUILT(); } // of the leagues
    void ClearGroupTournamentData() { NOT_BUILT(); }
};
