// Conditions that can decide a scripted match before all its overs are bowled. Each one is checked after every ball, and
// describes what the user still has to do.
#pragma once

class CMatchData;
class CPartnership;
enum class CBallDataVO_eBallBoundryType;
enum class CWorldTourTeam_EMatchStatus;
enum class CutSceneState;
struct SkillMatchData;

class ICheckSkillMatchCondition {
public:
    virtual ~ICheckSkillMatchCondition() = default;
    virtual void OnBallResetDone() = 0; // called after each ball, once the score includes that ball
    virtual std::string GetGoalText() const = 0;
};

class CheckCondition : public ICheckSkillMatchCondition {
public:
    std::function<void(CWorldTourTeam_EMatchStatus)> m_MatchendCallback;
    std::function<void(CutSceneState)> m_Setcutscenewinningteamcallback;
    void SetCallbacks(std::function<void(CWorldTourTeam_EMatchStatus)> onEnd, std::function<void(CutSceneState)> onWinner);
    virtual std::vector<int*> SavedCounters() { return {}; } // counters of this condition, which are saved with the match
    // returns the word, with a plural "s" if `count` is above 1
    static std::string GetStringBasedOnCount(const std::string& word, int count);

protected:
    void EndMatch(bool hasUserWon, bool isUserBatting) const;
};

class CheckPartnership : public CheckCondition { // the two batsmen at the crease must score a number of runs together
public:
    CheckPartnership(const SkillMatchData& match, const CMatchData& scenario);
    void OnBallResetDone() override;
    std::string GetGoalText() const override;
    std::vector<int*> SavedCounters() override { return {&m_RunsLeftForPartenrship}; }
    int m_TargetScoreForPartnership, m_BallsLimitForPartnership, m_BatsmanId1, m_BatsmanId2, m_RunsLeftForPartenrship;

private:
    std::shared_ptr<CPartnership>
    FindPartnershipOfScenarioPair() const; // the pair's partnership; null until they have faced a ball
};
// the batsman who starts as striker must add a number of runs within a number of balls, before any wicket falls
class CheckBatsmanTargetScore : public CheckCondition {
public:
    CheckBatsmanTargetScore(const SkillMatchData& match, const CMatchData& scenario);
    void OnBallResetDone() override;
    std::string GetGoalText() const override;
    std::vector<int*> SavedCounters() override { return {&m_BallsCount}; }
    int m_StrikerTargetScore, m_BallsLimit, m_BatsmanId = 0, m_StrikerStartingScore, m_BallsCount = 0;
};
// the user's team must win the match, and must lose fewer than `m_WicketsNotToLoose` wickets
class CheckUserBattingWickets : public CheckCondition {
public:
    CheckUserBattingWickets(const SkillMatchData& match, const CMatchData& scenario);
    void OnBallResetDone() override;
    std::string GetGoalText() const override;
    int m_StartingWickets, m_WicketsNotToLoose;
};
class CheckUserBoundry : public CheckCondition { // the user must hit a number of fours or sixes
public:
    using eBallBoundryType = CBallDataVO_eBallBoundryType;
    CheckUserBoundry(eBallBoundryType type, int boundaries, int balls, const CMatchData& scenario);
    void OnBallResetDone() override;
    std::string GetGoalText() const override;
    std::vector<int*> SavedCounters() override { return {&m_BallCount, &m_CurrentBoundryCount}; }
    eBallBoundryType m_BoundryTypeToCheck;
    int m_NumberOfBoundriesToCheck, m_BallsLimit, m_BallCount = 0, m_CurrentBoundryCount = 0;
};
class CheckWideBallDelivery : public CheckCondition { // the user must bowl fewer than `m_WideBallsToCheck` wides
public:
    CheckWideBallDelivery(const SkillMatchData& match, const CMatchData& scenario);
    void OnBallResetDone() override;
    std::string GetGoalText() const override;
    std::vector<int*> SavedCounters() override { return {&m_BallsCount, &m_CurrentWideBallsCount}; }
    int m_WideBallsToCheck;
    std::optional<int> m_BallsLimit;
    int m_BallsCount = 0, m_CurrentWideBallsCount = 0;
};
class CheckUserBattingRunsToScore : public CheckCondition { // the user's team must add a number of runs within a number of balls
public:
    CheckUserBattingRunsToScore(const SkillMatchData& match, const CMatchData& scenario);
    void OnBallResetDone() override;
    std::string GetGoalText() const override;
    std::vector<int*> SavedCounters() override { return {&m_TotalScore, &m_BallsCount}; }
    int m_RunsToScore, m_BallsLimit, m_StartingRuns, m_TotalScore, m_BallsCount = 0;
};
class CheckOpponentPredifendBatsmanWicket : public CheckCondition { // the user must get one particular batsman out
public:
    CheckOpponentPredifendBatsmanWicket(const SkillMatchData& match, const CMatchData& scenario);
    void OnBallResetDone() override;
    std::string GetGoalText() const override;
    std::vector<int*> SavedCounters() override { return {&m_BallCount}; }
    int m_StartingWickets;
    std::optional<int> m_BallsLimit;
    int m_OpponentPlayerIDToCheckWicket, m_BallCount = 0;
    std::string m_BatsmanName;
};
// the user must take a number of wickets, sometimes within a number of balls
class CheckOpponentBattingWickets : public CheckCondition {
public:
    CheckOpponentBattingWickets(const SkillMatchData& match, const CMatchData& scenario);
    void OnBallResetDone() override;
    std::string GetGoalText() const override;
    std::vector<int*> SavedCounters() override { return {&m_BallCount, &m_Wicketstaken}; }
    int m_StartingWickets, m_WicketsToTake;
    std::optional<int> m_BallLimitForCheckingWickets;
    int m_BallCount = 0, m_Wicketstaken = 0;
};
class CheckRunRate : public CheckCondition { // at the end of every over, the user's team must have kept the target run rate
public:
    CheckRunRate(const SkillMatchData& match, const CMatchData& scenario);
    void OnBallResetDone() override;
    std::string GetGoalText() const override;
    std::vector<int*> SavedCounters() override { return {&m_BallsCount, &m_OversCompleted}; }
    int m_UserTargetRunRate;
    std::optional<int> m_UserTargetRunRateOverLimit;
    int m_StartingRuns, m_BallsCount = 0, m_OversCompleted = 0;

private:
    int RunsStillNeededForTargetRate(int overs) const; // runs still needed to have the target run rate after `overs` overs
};
