#pragma once
#include "match_screens/CInningsCard.h"

class CScoreCardPage : public CInningsCard { // opened from the pause; tells how far a simulated innings has come, too
public:
    Ref<SceneObject> backButton, skipSimulationButton, continueAfterAutoplayButton, autoplayInProgressBanner;

    void DeInit() override;
    void onBackClick();
    void ShowSkipSimulationRelatedUI();
    void ShowContinueAfterSimulationRelatedUI();
    void SkipAutoplaySimulation();
    void ContinueAfterAutoplay();
    void UpdateScoreCardData(); // after a simulated ball
};
