// Goals that everybody has for a week: they count while one plays and bring coins. The week comes as a document of the backend,
// the player's progress lies with his account.
#pragma once
#include "liveops/WeeklyGoal.h"
#include "platform/core/Listeners.h"
#include "platform/core/Time.h"

class UIToast;
struct CatalogItem;

struct GoalProgress {
    std::string goalID, rewardID; // the reward only of a goal that was reached
    bool rewardClaimed = false;
    int progressCount = 0;
    bool IsOwed() const { return !rewardID.empty() && !rewardClaimed; }
};
struct WeeklyGoalsProgress {
    std::string endDate; // of its week
    std::vector<GoalProgress> goals;
};

class WeeklyGoalsManager : public Behaviour {
public:
    enum class UpdateState { BeforeBallResetDone, AutoPlayBallSimulated, Declared };
    static constexpr const char *GOALS_DATA_KEY = "weekly_goals_data", *PROGRESS_DATA_KEY = "WeeklyGoalProgress",
                                *LEFT_DATA_KEY = "WeeklyGoalProgressLeft";
    static constexpr const char* DatePattern = "dd-MM-yyyy HH:mm:ss";
    static Ref<WeeklyGoalsManager> Instance;

    DateTime startDate, endDate;
    std::vector<std::shared_ptr<WeeklyGoal>> weeklyGoals;
    std::optional<WeeklyGoalsProgress> progression; // as last read
    bool showRewardPopUp = false;                   // an earlier week still owes something
    bool initialized = false;
    Ref<UIToast> m_Toast;

    void OnFetchDate(DateTime now);
    bool InitializeData(const std::string& document, DateTime now);
    bool Take(const std::string& document); // another one, from now on; false where no week of it runs
    static int GetRewardGC(const std::string& rewardId);
    void PullProgressFromServer();
    void PushProgressToServer(std::function<void()> callback = {});
    void ClearProgression();
    void OnBallResetDone() { UpdateByState(UpdateState::BeforeBallResetDone, nullptr); }
    void OnAutoPlayBallSimulated(const CBallDataVO& ball) { UpdateByState(UpdateState::AutoPlayBallSimulated, &ball); }
    void OnDeclared() { UpdateByState(UpdateState::Declared, nullptr); } // and the match ends with it, not with a ball
    void OnMainMenuActivated();
    void ClaimReward(const std::string& rewardId);
    void OnClaimRewarded(bool isPaid, const CatalogItem& item);
    void ClaimUnclaimedRewards();
    int ToClaim() const; // goals that are reached and not paid

protected:
    void Awake() override;

private:
    std::string LeftOfThisWeek() const; // "" but where the device showed a later week meanwhile
    void UpdateByState(UpdateState state, const CBallDataVO* ball);
    void SyncLocallySavedProgress();
    void Reached(const WeeklyGoal& goal);
    void SetUp();
    bool IsListening = false;
    bool HasPulled = false; // before, what is stored is not known and must not be written over
};
