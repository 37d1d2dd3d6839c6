#pragma once
#include "match_screens/CInningsCard.h"

// the score card opened from the pause menu; also shows the progress of an innings that is being simulated
class CScoreCardPage : public CInningsCard {
public:
    Ref<SceneObject> backButton, skipSimulationButton, continueAfterAutoplayButton, autoplayInProgressBanner;

    void DeInit() override;
    void onBackClick();
    void ShowSkipSimulationRelatedUI();
    void ShowContinueAfterSimulationRelatedUI();
    void SkipAutoplaySimulation();
    void ContinueAfterAutoplay();
    void UpdateScoreCardData();   // called after each simulated ball
    void Refresh() { SetData(); } // called after each ball of an online match, which goes on behind this page
};
