// The goals of a week. Each kind of goal has its own type, which works out the progress after every ball or match.
#pragma once

class CMatchScoreManager;
struct CBallDataVO;

struct WeeklyGoal {
    std::string goalID, rewardID, iconName;
    int rewardGC = 0; // in coins
    bool rewardClaimed = false;
    std::string goalText;
    // the name of the player whom this goal is about, as in the list of players; "" for a goal of the whole team
    std::string playerName;
    int targetCount = 0, progressCount = 0;
    bool progressUpdated = false; // there is progress that is not saved with the account yet
    bool goalCompleted = false;

    virtual ~WeeklyGoal() = default;
    virtual void OnBallResetDone() = 0;
    virtual void OnAutoPlayBallSimulated(const CBallDataVO&) {}
    virtual void OnMatchEndedByDeclaration() {}
    virtual void Initialize() { SetTarget(0, {}); }
    std::string Text() const; // uses the name that the user has given the player

    void UpdateProgress(int amount = 1);
    // saves the progress on the device; SyncLocallySavedProgress adds it to the goal later
    void UpdateProgressLocally(int amount);
    void OnProgressUpdated() { progressUpdated = false; }
    static bool MatchEnded(const Ref<CMatchScoreManager>& score); // also true if the goal of a scripted match is decided
    static bool MatchWon(const CMatchScoreManager& score); // whether the user has won; only valid after the end of the match

protected:
    void SetTarget(int target, std::string text);
};

// A goal that is counted at the end of a match, whether a played ball, a simulated ball or a declaration ends it.
struct GoalCountedAfterMatch : WeeklyGoal {
    void OnBallResetDone() override;
    void OnMatchEndedByDeclaration() override { OnBallResetDone(); }
    void OnAutoPlayBallSimulated(const CBallDataVO&) override { OnBallResetDone(); }
    virtual int ProgressFrom(const CMatchScoreManager& score) const = 0;
};
// A goal that is counted after every ball, played or simulated.
struct GoalCountedAfterBall : WeeklyGoal {
    void OnBallResetDone() override;
    void OnAutoPlayBallSimulated(const CBallDataVO& ball) override;
    virtual int ProgressFrom(const CBallDataVO& ball) const = 0;

protected:
    virtual void AddProgress(int earned) { UpdateProgress(earned); }
};
// A goal that counts runs. They are first saved on the device, then added to the goal after an over or in the main menu.
struct RunsGoal : GoalCountedAfterBall {
protected:
    void AddProgress(int earned) override { UpdateProgressLocally(earned); }
};

// Declares a kind of goal: its parameters in the server's document, the function that returns the progress, and the record from
// which the progress is worked out.
#define GOAL_KIND(Kind, Base, Parameters, ProgressGetter, ProgressSource)                                                        \
    struct Kind : Base {                                                                                                         \
        Parameters;                                                                                                              \
        int ProgressGetter() const { return progressCount; }                                                                     \
        void Initialize() override;                                                                                              \
        int ProgressFrom(const ProgressSource&) const override;                                                                  \
    }
GOAL_KIND(General_PlayTotalMatches, GoalCountedAfterMatch, int totalMatchesToPlay = 0, matchesPlayed, CMatchScoreManager);
GOAL_KIND(General_WinTotalMatches, GoalCountedAfterMatch, int totalMatchesToWin = 0, matchesWon, CMatchScoreManager);
GOAL_KIND(General_BowlTotalOvers, GoalCountedAfterBall, int totalOversToBowl = 0, oversBowled, CBallDataVO);
GOAL_KIND(General_BatTotalOvers, GoalCountedAfterBall, int totalOversToBat = 0, oversBatted, CBallDataVO);
GOAL_KIND(General_WinByWickets, GoalCountedAfterMatch, int winByWickets = 0, remainingWickets, CMatchScoreManager);
GOAL_KIND(TeamBased_ScoreTotalRuns, RunsGoal, std::string teamName; int totalRunsToScore = 0, currentScore, CBallDataVO);
GOAL_KIND(TeamBased_TakeTotalWickets, GoalCountedAfterMatch, std::string teamName;
          int totalWicketsToTake = 0, wicketsTaken, CMatchScoreManager);
GOAL_KIND(TeamBased_HitBoundaries, GoalCountedAfterBall, std::string teamName;
          int totalBoundariesToHit = 0, boundariesHit, CBallDataVO);
GOAL_KIND(TeamBased_PlayAgainstTeam, GoalCountedAfterMatch, std::string teamName;
          int totalMatchesToPlay = 0, matchesPlayed, CMatchScoreManager);
GOAL_KIND(TeamBased_PlayAsTeam, GoalCountedAfterMatch, std::string teamName;
          int totalMatchesToPlay = 0, matchesPlayed, CMatchScoreManager);
GOAL_KIND(Individual_ScoreRuns, RunsGoal, int totalRunsToScore = 0, runsScored, CBallDataVO);
GOAL_KIND(Individual_TakeWickets, GoalCountedAfterBall, int totalWicketsToTake = 0, wicketsTaken, CBallDataVO);
GOAL_KIND(Individual_BowlTotalOvers, GoalCountedAfterBall, int totalOversToBowl = 0, oversBowled, CBallDataVO);
GOAL_KIND(Individual_HitBoundaries, GoalCountedAfterBall, int totalBoundariesToHit = 0, boundariesHit, CBallDataVO);
#undef GOAL_KIND

// The goals of one week, as they are in the server's document. A kind of goal that this week does not have is null.
struct WeeklyGoalsData {
    std::string startDateUTC, endDateUTC; // in the format "dd-MM-yyyy HH:mm:ss"
    std::shared_ptr<General_PlayTotalMatches> general_PlayTotalMatches;
    std::shared_ptr<General_WinTotalMatches> general_WinTotalMatches;
    std::shared_ptr<General_BowlTotalOvers> general_BowlTotalOvers;
    std::shared_ptr<General_BatTotalOvers> general_BatTotalOvers;
    std::shared_ptr<General_WinByWickets> general_WinByWickets;
    std::shared_ptr<TeamBased_ScoreTotalRuns> teamBased_ScoreTotalRuns;
    std::shared_ptr<TeamBased_TakeTotalWickets> teamBased_TakeTotalWickets;
    std::shared_ptr<TeamBased_HitBoundaries> teamBased_HitBoundaries;
    std::shared_ptr<TeamBased_PlayAgainstTeam> teamBased_PlayAgainstTeam;
    std::shared_ptr<TeamBased_PlayAsTeam> teamBased_PlayAsTeam;
    std::shared_ptr<Individual_ScoreRuns> individual_ScoreRuns;
    std::shared_ptr<Individual_TakeWickets> individual_TakeWickets;
    std::shared_ptr<Individual_BowlTotalOvers> individual_BowlTotalOvers;
    std::shared_ptr<Individual_HitBoundaries> individual_HitBoundaries;

    std::vector<std::shared_ptr<WeeklyGoal>> GetGoals() const; // the goals of this week, in the order of the members
};
