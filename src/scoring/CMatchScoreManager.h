#pragma once
#include "foundation/CGameManager.h"
#include "scoring/CMatchDataVO.h"

class CMatchScoreManager : public QB::CQBGameManager { // the score keeper
public:
    std::shared_ptr<CMatchDataVO> m_UserMatchData, m_OpponentMatchData;
    static Ref<CMatchScoreManager> GetMatchScoreManagerInstance();
    int GetOverAllOvers() const { return 0; }   // of both sides; counted by the score keeper
    void ClearTournamentData() { NOT_BUILT(); } // of the leagues
    void ClearGroupTournamentData() { NOT_BUILT(); }
};
