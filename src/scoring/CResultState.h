#pragma once
#include "match/CInGameFSM.h"

class CResultState : public CInGameState { // the match is over: decides it and shows the result
public:
    bool m_UpdateProfile = false;

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void SetUpdateProfileAtWorldTour(bool update) { m_UpdateProfile = update; }
    Routine PrepareResultScreen();
    void ShowResult();
    Routine ForgetMatch(std::string file, std::string once);
    Routine ForgetTournamentMatch();
    void setUpUI();
    void destroyUI();
};
