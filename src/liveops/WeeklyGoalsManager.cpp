#include "liveops/WeeklyGoalsManager.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "economy/Catalog.h"
#include "economy/Owed.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "foundation/CurrentGameStatus.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/UIToast.h"
#include "liveops/WeeklyGoalsUI.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/Overs.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/storage/Storage.h"
#include "scoring/AutoPlaySim.h"
#include "scoring/CMatchScoreManager.h"
#include "services/AnalyticsController.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlatformServices.h"

namespace S = CGameSettings;
using Tavmo::Analytics::AnalyticsController;
using Mode = CGameFSM_EGameMode;

Ref<WeeklyGoalsManager> WeeklyGoalsManager::Instance;

void WeeklyGoalsManager::Awake() {
    if (Instance) return Destroy(Ref<SceneObject>(&Object()));
    Instance = this;
    if (!CGameFSM::S_FSM) return;
    CGameFSM::S_FSM->m_OnFetchDateInit.Add(
        this, [this](DateTime now) { CurrentGameStatus::Get().IsInMenu ? OnMainMenuActivated() : OnFetchDate(now); });
}

void WeeklyGoalsManager::OnFetchDate(DateTime now) {
    const auto titleData = PlatformServices::TitleData();
    // A match counts for the week in which it began.
    if (!titleData || CurrentGameStatus::Get().IsInMatch || (initialized && startDate <= now && now <= endDate)) return;
    if (initialized) SyncLocallySavedProgress();
    if (ReplaceGoals(titleData->GetData(GOALS_DATA_KEY), now)) return;
    DebugUtils::Log("WeeklyGoal initialization failed. Data for this week is not available");
    if (const auto panel = WeeklyGoalsUI::Find()) panel->HideMenuTab();
}
bool WeeklyGoalsManager::ReplaceGoals(const std::string& document, DateTime now) {
    HasPulledProgress = false;
    initialized = InitializeData(document, now);
    if (!initialized) return false;
    for (const auto& goal : weeklyGoals) {
        goal->Initialize();
        goal->rewardGC = GetRewardGC(goal->rewardID);
    }
    PullProgressFromServer();
    if (const auto panel = WeeklyGoalsUI::Find()) panel->Initialize();
    return true;
}

bool WeeklyGoalsManager::InitializeData(const std::string& document, DateTime now) {
    weeklyGoals.clear();
    std::vector<WeeklyGoalsData> weeks;
    std::string error;
    if (document.empty()) return false;
    if (!ReadJson(document, weeks, &error)) {
        DebugUtils::Error("The goals of the week cannot be read: " + error);
        return false;
    }
    const WeeklyGoalsData* current = nullptr;
    for (const auto& week : weeks) {
        const auto start = DateTime::Parse(week.startDateUTC, DatePattern), end = DateTime::Parse(week.endDateUTC, DatePattern);
        if (!start || !end || *start >= now || *end <= now) continue;
        current = &week;
        startDate = *start;
        endDate = *end;
    }
    if (!current) return false;
    for (const auto& goal : current->GetGoals()) {
        if (std::ranges::count(weeklyGoals, goal->goalID, &WeeklyGoal::goalID))
            DebugUtils::Error("duplicate goal ID: " + goal->goalID);
        else
            weeklyGoals.push_back(goal);
    }
    if (weeklyGoals.empty()) return false;
    if (std::exchange(IsListeningToSimulatedBalls, true)) return true;
    AutoPlaySim::BallSimulatedEvent.Add(this, [this](const CBallDataVO& ball) { OnAutoPlayBallSimulated(ball); });
    return true;
}

int WeeklyGoalsManager::GetRewardGC(const std::string& rewardId) {
    const auto* item = Catalog::Find(rewardId);
    return item ? item->BundledAmount(ZRTCurrency::GC) : 0;
}

void WeeklyGoalsManager::PullProgressFromServer() {
    const auto services = PlatformServices::Instance();
    if (HasPulledProgress || !services || !services->IsUserDataLoaded()) return;
    HasPulledProgress = true;
    progression.reset();
    WeeklyGoalsProgress stored;
    std::string text = services->GetUserData(PROGRESS_DATA_KEY);
    if (text.empty() || text == "\"\"") text = BackupOfThisWeek();
    if (text.empty()) return;
    std::string error;
    if (!ReadJson(text, stored, &error)) {
        DebugUtils::Error("The progress of the weekly goals cannot be read: " + error);
        return ClearProgression();
    }
    const auto end = DateTime::Parse(stored.endDate, DatePattern);
    if (!end) return ClearProgression();
    progression = std::move(stored);
    if (*end != endDate) { // the loaded progress belongs to another week
        showRewardPopUp = std::ranges::any_of(progression->goals, &GoalProgress::IsRewardUnclaimed);
        if (!showRewardPopUp) ClearProgression();
        return;
    }
    for (const auto& goal : weeklyGoals) {
        const auto entry = std::ranges::find(progression->goals, goal->goalID, &GoalProgress::goalID);
        if (entry == progression->goals.end()) continue;
        goal->rewardClaimed = entry->rewardClaimed;
        goal->progressCount = entry->rewardClaimed ? goal->targetCount : std::clamp(entry->progressCount, 0, goal->targetCount);
        goal->goalCompleted = goal->progressCount >= goal->targetCount;
    }
}
std::string WeeklyGoalsManager::BackupOfThisWeek() const {
    const std::string text = PlatformServices::Instance()->GetUserData(BACKUP_DATA_KEY);
    WeeklyGoalsProgress left;
    return !text.empty() && ReadJson(text, left) && DateTime::Parse(left.endDate, DatePattern) == endDate ? text : "";
}
void WeeklyGoalsManager::PushProgressToServer(std::function<void()> callback) {
    // Does not save while the account has unclaimed rewards of an earlier week, because these would be overwritten.
    if (!HasPulledProgress || showRewardPopUp) return;
    WeeklyGoalsProgress progress{endDate.Format(DatePattern), {}};
    for (const auto& goal : weeklyGoals)
        progress.goals.push_back(
            {goal->goalID, goal->goalCompleted ? goal->rewardID : "", goal->rewardClaimed, goal->progressCount});
    PlatformServices::Instance()->SetUserData(PROGRESS_DATA_KEY, WriteJson(progress), [callback](bool isKept) {
        if (isKept && callback) callback();
    });
}
void WeeklyGoalsManager::ClearProgression() {
    const std::string ours = BackupOfThisWeek();
    const auto services = PlatformServices::Instance();
    // This progress belongs to another week. It is kept as a backup, because that week may return when a wrong date of the
    // device is corrected.
    if (progression) services->SetUserData(BACKUP_DATA_KEY, WriteJson(*progression));
    progression.reset();
    services->SetUserData(PROGRESS_DATA_KEY, ours.empty() ? "\"\"" : ours, [](bool isKept) {
        if (!isKept) DebugUtils::Error("failed to clear progress data");
    });
    if (ours.empty()) return;
    HasPulledProgress = false;
    PullProgressFromServer();
}

void WeeklyGoalsManager::UpdateByState(UpdateState state, const CBallDataVO* ball) {
    if (!S::m_userPlayedTutorial || !CurrentMode().CountsForWeeklyGoals) return;
    const auto phases = CInGameFSM::InGameFSM();
    if (state == UpdateState::BeforeBallResetDone &&
        (S::IsLastBallStateDeadBall || (phases && phases->IsCurrentState(CInGameState_StateEvents::AutoPlay))))
        return;
    std::vector<std::shared_ptr<WeeklyGoal>> updated;
    for (const auto& goal : weeklyGoals) {
        if (goal->goalCompleted && !goal->progressUpdated) continue;
        if (!goal->goalCompleted) {
            if (state == UpdateState::AutoPlayBallSimulated)
                goal->OnAutoPlayBallSimulated(*ball);
            else if (state == UpdateState::MatchEndedByDeclaration)
                goal->OnMatchEndedByDeclaration();
            else
                goal->OnBallResetDone();
            if (goal->goalCompleted) AnnounceReachedGoal(*goal);
        }
        if (!goal->progressUpdated) continue;
        if (const auto panel = WeeklyGoalsUI::Find()) panel->DisplayProgress(*goal);
        updated.push_back(goal);
    }
    // Runs are added to the goals after each over. Waiting for the main menu could be too late: the user may not open it in this
    // week.
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    if (score && (Overs::IsBetweenOvers(score->GetTotalBalls()) || WeeklyGoal::MatchEnded(score))) SyncLocallySavedProgress();
    if (updated.empty()) return;
    PushProgressToServer([updated] {
        for (const auto& goal : updated) goal->OnProgressUpdated();
    });
}
static std::string GoalReachedText(const WeeklyGoal& goal) { return "GOAL REACHED: " + goal.Text(); }
void WeeklyGoalsManager::AnnounceReachedGoal(const WeeklyGoal& goal) {
    AnalyticsController::LogEvents("weekly_goal_completed", {{"weekly_goal_ID", goal.goalID}});
    if (m_Toast) m_Toast->OnShowToast({GoalReachedText(goal), 3});
}

void WeeklyGoalsManager::OnMainMenuActivated() {
    if (CGameFSM::S_FSM->m_IsTodayDateIntialized) OnFetchDate(CGameFSM::S_FSM->m_TodayDate);
    if (!initialized) return;
    PullProgressFromServer();
    SyncLocallySavedProgress();
    if (const auto panel = WeeklyGoalsUI::Find()) {
        panel->Initialize();
        panel->UpdateTimer();
    }
    if (showRewardPopUp)
        if (const auto popup = FindFirstInScenes<WeeklyGoalsRewardPopUp>()) popup->CreateTabs();
}
void WeeklyGoalsManager::SyncLocallySavedProgress() {
    // The account must not be changed during the tutorial, before its progress is loaded, or while it holds unclaimed rewards of
    // an earlier week.
    if (!S::m_userPlayedTutorial || !HasPulledProgress || showRewardPopUp) return;
    bool hasPending = false;
    for (const auto& goal : weeklyGoals) {
        const int pending = Preferences::Get(goal->goalID, 0);
        if (pending < 1) continue;
        hasPending = true;
        const bool wasReached = goal->goalCompleted;
        goal->UpdateProgress(pending);
        if (goal->goalCompleted && !wasReached) AnnounceReachedGoal(*goal);
        Preferences::Set(goal->goalID, 0);
    }
    if (hasPending) PushProgressToServer();
}

int WeeklyGoalsManager::CountUnclaimedRewards() const {
    return static_cast<int>(
        std::ranges::count_if(weeklyGoals, [](const auto& goal) { return goal->goalCompleted && !goal->rewardClaimed; }));
}
namespace {
// The first text is a unique name for the reward of one goal in one week. The account pays each name once, even if
// `rewardClaimed` could not be saved.
OwedReward MakeOwedWeeklyGoalReward(const std::string& week, const std::string& goal, const std::string& item) {
    return {"Week " + week + ' ' + goal, item};
}
} // namespace
void WeeklyGoalsManager::ClaimReward(const std::string& rewardId) {
    const auto goal = std::ranges::find_if(
        weeklyGoals, [&](const auto& any) { return any->rewardID == rewardId && any->goalCompleted && !any->rewardClaimed; });
    const auto* item = Catalog::Find(rewardId);
    if (goal == weeklyGoals.end() || !item) return;
    (*goal)->rewardClaimed = true;
    if (m_Toast) m_Toast->CancelPendingToasts(GoalReachedText(**goal));
    Owed::AddAndPay(MakeOwedWeeklyGoalReward(endDate.Format(DatePattern), (*goal)->goalID, rewardId))
        .Then([self = Ref<WeeklyGoalsManager>(this), item = *item](const Task<bool>& paid) {
            if (self) self->OnClaimRewarded(paid.Result(), item);
        });
    PushProgressToServer();
}
void WeeklyGoalsManager::OnClaimRewarded(bool isPaid, const CatalogItem& item) {
    const auto goal = std::ranges::find(weeklyGoals, item.ItemId, &WeeklyGoal::rewardID);
    if (!isPaid || goal == weeklyGoals.end()) return;
    const int64_t balance = S::GetUserCurrency() + (*goal)->rewardGC;
    AnalyticsController::LogEvents(
        "weekly_goal_reward_claimed",
        {{"weekly_goal_ID", (*goal)->goalID}, {"reward_gc", int64_t{(*goal)->rewardGC}}, {"blalance_gc", balance}});
    GenericAnalyticsEvents::EconomyBIeventsEntry("c_credit_gc", std::string("weekly_goal"), std::to_string((*goal)->rewardGC), {},
                                                 "source", "weekly_goal", "weekly_goal_reward_claimed", std::to_string(balance),
                                                 true);
}
void WeeklyGoalsManager::ClaimUnclaimedRewards() {
    if (!progression) return;
    // Only entries of the earlier week are claimed. This week's goals may have the same rewards, but do not change.
    for (auto& entry : progression->goals) {
        if (!entry.IsRewardUnclaimed()) continue;
        Owed::AddAndPay(MakeOwedWeeklyGoalReward(progression->endDate, entry.goalID, entry.rewardID));
        entry.rewardClaimed = true;
    }
    showRewardPopUp = false;
    ClearProgression();
    SyncLocallySavedProgress();
}

DESCRIBE(GoalProgress, goalID, rewardID, rewardClaimed, progressCount)
DESCRIBE(WeeklyGoalsProgress, endDate, goals)
DESCRIBE(WeeklyGoalsManager, m_Toast)
