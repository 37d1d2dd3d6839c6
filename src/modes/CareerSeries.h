#pragma once
#include "modes/LiveOpsChallengeManager.h"

// The scripted matches of the career. Their ends are the career's business.
class CareerSeries : public LiveOpsChallengeManager {
public:
    static constexpr const char* MatchList = "CareerMode/Matches";
    bool Begin(const std::string& match);
    void TakeUp(const std::string& match); // before the saved match goes on
    void OnLoadingComplete() override;
    void OnChallengeComplete() override;
    void OnChallengeFail() override;

private:
    void ShowGoal();
    int HearsOfBalls = 0;
};
