#pragma once
#include "modes/LiveOpsChallengeManager.h"

// The scripted matches of the career. `CCareerModeManager` records their results.
class CareerSeries : public LiveOpsChallengeManager {
public:
    static constexpr const char* MatchList = "CareerMode/Matches";
    bool Begin(const std::string& match);
    void TakeUp(const std::string& match); // prepares the conditions of a saved match before it is resumed
    void OnLoadingComplete() override;
    void OnChallengeComplete() override;
    void OnChallengeFail() override;

private:
    void ShowGoal();
    int HearsOfBalls = 0;
};
