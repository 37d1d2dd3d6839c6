#pragma once
#include "match/CInGameFSM.h"

// The match is over: this state decides the result, books it and shows it.
class CResultState : public CInGameState {
public:
    bool m_UpdateProfile = false;

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void SetUpdateProfileAtWorldTour(bool update) { m_UpdateProfile = update; }
    Routine PrepareResultScreen();
    void ShowResult();
    void setUpUI();
    void destroyUI();

private:
    static void DeleteSavedMatch();
    static Routine DeleteSavedMatchAfterRewards(std::string file, std::string rewardKey);
};
