// Weekly goals are the same for all users. Progress is made in matches, and a reached goal brings coins. The goals come from the
// server as a document; the user's progress is saved with the account.
#pragma once
#include "liveops/WeeklyGoal.h"
#include "platform/core/Listeners.h"
#include "platform/core/Time.h"

class UIToast;
struct CatalogItem;

struct GoalProgress {
    std::string goalID, rewardID; // rewardID is "" until the goal is reached
    bool rewardClaimed = false;
    int progressCount = 0;
    bool IsRewardUnclaimed() const { return !rewardID.empty() && !rewardClaimed; }
};
struct WeeklyGoalsProgress {
    std::string endDate; // the end of the week to which this progress belongs
    std::vector<GoalProgress> goals;
};

class WeeklyGoalsManager : public Behaviour {
public:
    enum class UpdateState { BeforeBallResetDone, AutoPlayBallSimulated, MatchEndedByDeclaration };
    static constexpr const char *GOALS_DATA_KEY = "weekly_goals_data", *PROGRESS_DATA_KEY = "WeeklyGoalProgress",
                                *BACKUP_DATA_KEY = "WeeklyGoalProgressLeft";
    static constexpr const char* DatePattern = "dd-MM-yyyy HH:mm:ss";
    static Ref<WeeklyGoalsManager> Instance;

    DateTime startDate, endDate;
    std::vector<std::shared_ptr<WeeklyGoal>> weeklyGoals;
    std::optional<WeeklyGoalsProgress> progression; // the user's progress, as it was last loaded from the account
    bool showRewardPopUp = false;                   // rewards of an earlier week are not claimed yet
    bool initialized = false;
    Ref<UIToast> m_Toast;

    void OnFetchDate(DateTime now);
    bool InitializeData(const std::string& document, DateTime now);
    // Replaces the goals by those of another document. Returns false if none of its weeks includes `now`.
    bool ReplaceGoals(const std::string& document, DateTime now = DateTime::Utc());
    static int GetRewardGC(const std::string& rewardId);
    void PullProgressFromServer();
    void PushProgressToServer(std::function<void()> callback = {});
    void ClearProgression();
    void OnBallResetDone() { UpdateByState(UpdateState::BeforeBallResetDone, nullptr); }
    void OnAutoPlayBallSimulated(const CBallDataVO& ball) { UpdateByState(UpdateState::AutoPlayBallSimulated, &ball); }
    // A declaration ends a match without a last ball, so OnBallResetDone is not called then.
    void OnMatchEndedByDeclaration() { UpdateByState(UpdateState::MatchEndedByDeclaration, nullptr); }
    void OnMainMenuActivated();
    void ClaimReward(const std::string& rewardId);
    void OnClaimRewarded(bool isPaid, const CatalogItem& item);
    void ClaimUnclaimedRewards();
    int CountUnclaimedRewards() const;

protected:
    void Awake() override;

private:
    // The backup of this week's progress that ClearProgression has saved, or "".
    std::string BackupOfThisWeek() const;
    void UpdateByState(UpdateState state, const CBallDataVO* ball);
    void SyncLocallySavedProgress();
    void AnnounceReachedGoal(const WeeklyGoal& goal);
    bool IsListeningToSimulatedBalls = false;
    // False until the account's progress has been loaded. Saving before that would overwrite it.
    bool HasPulledProgress = false;
};
