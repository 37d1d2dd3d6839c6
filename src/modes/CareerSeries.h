#pragma once
#include "modes/LiveOpsChallengeManager.h"

// The scripted matches of the career. `CCareerModeManager` records their results.
class CareerSeries : public LiveOpsChallengeManager {
public:
    static constexpr const char* MatchListAsset = "CareerMode/Matches";
    void StartMatch(const std::string& match);
    void PrepareResume(const std::string& match); // loads the match list, which a saved match needs when it is resumed
    void OnLoadingComplete() override;
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void ClearLiveOpsChallengeProgressMatchData() override {} // the manager deletes the save, after it has recorded the result

private:
    void LoadMatchList();
    void ShowGoal();
    int BallResetSubscription = 0;
};
