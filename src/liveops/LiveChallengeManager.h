#pragma once
#include "bowling/BowlingRecords.h"
#include "modes/LiveOpsChallengeManager.h"

enum class MatchReport;
struct CCareerModeMatchObjective;

// the daily challenge: the user plays on from the turning point of a famous match
class LiveChallengeManager : public LiveOpsChallengeManager {
public:
    // Set by `SetMatchObjectives`. While there is no challenge, the objectives of the last challenge stay here.
    std::shared_ptr<const CCareerModeMatchObjective> m_MatchObjectives;
    // the name of the asset whose text is loaded into m_SecondInningsOutcomeData
    static constexpr const char* m_SecondInningsOutcomeDataKey = "CM_SecondInningsOutcome";
    // The challenge's id is appended to this key.
    static constexpr const char* m_LiveChallengeAIBallDataKey = "LiveChallengeAIBallData_";
    std::string m_SecondInningsOutcomeData;
    std::vector<BallData> m_BallDataList; // the balls that the AI is going to bowl, the next one first

    using LiveOpsChallengeManager::Initialize;
    void OnDownloadComplete() override;
    void SetupSkillMatch(std::shared_ptr<SkillMatchData> match) override;
    void RestoreScriptedMatch(const CMatchData& saved) override;
    // The reward is paid once a day. A user who wins the same challenge again only gets the fee back.
    int GetSoftCurrencyReward(const std::string& matchId) override;
    bool IsWonToday(const std::string& matchId) const;
    void PayRewardOnce() override;
    bool HasNewMatchEveryDay() const override { return true; }
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void Exit() override;

    static GoOnObstacle GoOn(const UnfinishedMatch& match);
    static bool IsStillPlayable(const CMatchData& saved); // only while it is the current challenge
    const BallData& GetChallengeModeAIBallData() const { return m_BallDataList.at(0); }
    void SetMatchObjectives();
    static void ReportToAnalytics(MatchReport what);
    void ResetAIBallDataList(); // removes the scripted ball that the AI has just bowled
    void SetUpMatchConfigForAI(const SkillMatchData& match);
    void LoadChallengeModeAIBallData();
    // Reads lines with the columns id, row, column, spin, speed, no ball, wide and outcome, after a header line. Stops at the
    // first mistake and describes it in `problem`.
    static std::vector<BallData> ReadBalls(const std::string& text, std::string& problem);

private:
    // the name under which today's reward of this challenge is paid; "" if the match is unknown
    std::string RewardIdWithEndTime(const std::string& matchId) const;
    // the match that was just won: its full reward is still shown, although it is already saved as won
    std::string JustWonMatchId;
};
