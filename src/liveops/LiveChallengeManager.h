#pragma once
#include "bowling/BowlingRecords.h"
#include "modes/LiveOpsChallengeManager.h"

struct CCareerModeMatchObjective;

class LiveChallengeManager : public LiveOpsChallengeManager { // a turning point of a great match, for a day
public:
    std::shared_ptr<const CCareerModeMatchObjective> m_MatchObjectives; // of the last challenge that was found
    static constexpr const char* m_SecondInningsOutcomeDataKey = "CM_SecondInningsOutcome"; // in the catalogue
    static constexpr const char* m_LiveChallengeAIBallDataKey = "LiveChallengeAIBallData_"; // and the challenge's id
    std::string m_SecondInningsOutcomeData;
    std::vector<BallData> m_BallDataList; // what the computer bowls, the next one first

    using LiveOpsChallengeManager::Initialize;
    void OnDownloadComplete() override;
    void SetupSkillMatch(std::shared_ptr<SkillMatchData> match) override;
    void TakeUpScript(const CMatchData& saved) override;
    int GetSoftCurrencyReward(const std::string& matchId) override; // once; whoever wins it again has his fee back
    bool IsWonToday(const std::string& matchId) const;
    void OweReward() override;
    bool IsOfOneDay() const override { return true; }
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void Exit() override;

    const BallData& GetChallengeModeAIBallData() const { return m_BallDataList.at(0); }
    void SetMatchObjectives();
    void ResetAIBallDataList(); // the computer's first scripted ball has been bowled
    void SetUpMatchConfigForAI(const SkillMatchData& match);
    void LoadChallengeModeAIBallData();
    // Rows of "id,row,column,spin,speed,no ball,wide,outcome" below a head. Reading ends at the first mistake, which is told.
    static std::vector<BallData> ReadBalls(const std::string& text, std::string& problem);

private:
    std::string NameOfDay(const std::string& matchId) const; // of a challenge that is not there: ""
    std::string JustWon;                                     // its reward is still on the screen
};
