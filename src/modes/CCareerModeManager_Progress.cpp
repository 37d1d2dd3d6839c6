// The user's progress in the career: loading, saving, and unlocking the next steps.
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Progress.h"
#include "foundation/CDebugSettings.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CRewardPopupPage.h"
#include "modes/CCareerModeManager.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"

namespace S = CGameSettings;
using Career::Status;

// The active chapter and step are zero-based and live in Preferences, apart from the progress
// JSON. A change to one store therefore does not change the other, and code that unlocks something
// has to update both. Keys that were never written read as 0, the first step of the first chapter.
int CCareerModeManager::ActiveChapterIndex() { return Preferences::Get("ActiveChapterKey", 0); }
int CCareerModeManager::ActiveStepIndex() { return Preferences::Get("ActiveMatchIdKey", 0); }
void CCareerModeManager::SetActiveStep(int chapter, int match) {
    Preferences::Set("ActiveChapterKey", chapter);
    Preferences::Set("ActiveMatchIdKey", match);
}
const CMProgressData& CCareerModeManager::GetProgressData() {
    // Builds the progress on first use, and once more when the account data arrives after a
    // provisional progress was made without it. InitializeProgressData clears the flag, so the
    // later build happens once.
    if (!m_ProgressData || (IsProgressNotYetLoaded && IsAccountDataLoaded())) InitializeProgressData();
    return *m_ProgressData;
}
bool CCareerModeManager::IsAccountDataLoaded() { return PlatformServices::HasLoadedUserData(); }
void CCareerModeManager::InitializeProgressData() {
    progressJson = S::GetCareermodeProgressData();
    IsProgressNotYetLoaded = false;
    CMProgressData progress;
    std::string error;
    // Reads into a local variable, so that a failed read cannot leave half-filled data in
    // m_ProgressData. Empty text means that nothing was saved and is not reported as an error.
    if (!progressJson.empty() && ReadJson(progressJson, progress, &error)) {
        m_ProgressData = std::move(progress);
        return;
    }
    if (!progressJson.empty()) {
        DebugUtils::Error("ERROR: " + error);
        // Saved under another key, so that the unreadable progress can still be repaired by hand.
        Preferences::Set("UnreadableCareerProgress", progressJson);
    }
    m_ProgressData = CMProgressData::CreateForNewUser();
    // the account is not loaded yet, so the user may already have progress
    IsProgressNotYetLoaded = progressJson.empty() && !IsAccountDataLoaded();
    // A provisional progress stays in memory only, because saving it would put a new user's data
    // where the account's own progress may still arrive. Unreadable progress is replaced here at
    // once, which is why it is copied to the other key first.
    if (!IsProgressNotYetLoaded) SaveProgress();
}
void CCareerModeManager::SaveProgress() {
    // Needs m_ProgressData to be filled already, so callers go through GetProgressData or
    // InitializeProgressData first.
    progressJson = WriteJson(*m_ProgressData);
    S::SetCareermodeProgressData(progressJson);
}
bool CCareerModeManager::IsLastNodeOfCurrentChapter() const {
    // `ActiveStepIndex` cannot be used here: winning a step has already moved it to the next one.
    const int chapter = m_CurrentChapterIndex;
    // An index outside the configured chapters gives false instead of reaching
    // GetNodeCountInChapter. In a chapter of 5 steps, only index 4 passes, since 4 + 1 = 5.
    return m_ChaptersConfig && chapter >= 0 && chapter < m_ChaptersConfig->GetChapterCount() &&
           m_CurrentMatchIndex + 1 == m_ChaptersConfig->GetNodeCountInChapter(chapter);
}

// Unlocks a step that was won before the account data was there. UnlockNextStepAndPayReward takes
// its step from the two current indices, so they are set to the won step for the call and restored
// afterwards. Keep co_await out of that stretch, or other code could see the borrowed indices.
Routine CCareerModeManager::UnlockNextStepOnceLoaded(int chapter, int match) {
    co_await Until(IsAccountDataLoaded);
    // Called for its effect: it replaces a provisional progress with the account's before the
    // unlocking code changes and saves it.
    GetProgressData();
    const std::pair now(m_CurrentChapterIndex, m_CurrentMatchIndex); // the user may be playing another step by now
    std::tie(m_CurrentChapterIndex, m_CurrentMatchIndex) = std::pair(chapter, match);
    UnlockNextStepAndPayReward();
    std::tie(m_CurrentChapterIndex, m_CurrentMatchIndex) = now;
}

std::string CCareerModeManager::RewardText(const MatchInformation& step) const {
    const auto page = VQ_UIManager::Instance()->GetPage<CRewardPopupPage>(VQ_UIPage_EUIPageId::REWARD_POPUP_PAGE);
    const bool isLast = step.m_Match + 1 == m_ChaptersConfig->GetNodeCountInChapter(step.m_Chapter);
    const int coins = S::m_UsePlayerUpgradeSystem && page
                          ? page->m_Config.MinCoinReward(isLast ? eMatchCompletionMode::AcademyChapterComplete
                                                                : eMatchCompletionMode::AcademyNodeComplete)
                          : 0;
    std::string text = m_ChaptersConfig->GetNodeFromChapter(step).m_RewardDescription;
    // Fills in the first "{}" only; with 50 coins, "Win {} coins" becomes "Win 50 coins". A
    // description without the placeholder is returned unchanged.
    if (const auto at = text.find("{}"); at != text.npos) text.replace(at, 2, std::to_string(coins));
    return text;
}
bool CCareerModeManager::HasJustCompletedCareer() const {
    return HasUnlockedNextStep && IsLastNodeOfCurrentChapter() &&
           m_CurrentChapterIndex + 1 == m_ChaptersConfig->GetChapterCount();
}

bool CCareerModeManager::UnlockNextStepAndPayReward() {
    // The reward depends on a real unlock, so replaying an earlier step pays nothing. The unlock
    // moves the active step but leaves the current indices alone, so the key and the choice of
    // reward below still refer to the step just won.
    if (!IsNextMatchUnlocked()) return false;
    const auto reward = VQ_UIManager::Instance()->GetPage<CRewardPopupPage>(VQ_UIPage_EUIPageId::REWARD_POPUP_PAGE);
    // This key prevents a second payment if the app is killed before the account is saved and the user wins the same step again.
    const std::string step = "career step " + std::to_string(m_CurrentChapterIndex) + "." + std::to_string(m_CurrentMatchIndex);
    if (S::m_UsePlayerUpgradeSystem && reward)
        reward->Grant(IsLastNodeOfCurrentChapter() ? eMatchCompletionMode::AcademyChapterComplete
                                                   : eMatchCompletionMode::AcademyNodeComplete,
                      step);
    return true;
}

// In spite of its name, this function also unlocks the next step, if the user has just won the last unlocked one.
bool CCareerModeManager::IsNextMatchUnlocked() {
    const int chapter = m_CurrentChapterIndex, match = m_CurrentMatchIndex;
    const bool isAllOpen = CDebugSettings::IsOn(&CDebugSettings::m_UnlockAllChapterAndMatches);
    auto& chapters = m_ProgressData->chapters;
    if (chapter >= std::ssize(chapters) || chapter >= m_ChaptersConfig->GetChapterCount()) {
        DebugUtils::Error("ERROR: the career has no chapter " + std::to_string(chapter));
        return false;
    }
    auto& entry = chapters[static_cast<size_t>(chapter)];
    const int steps = m_ChaptersConfig->GetNodeCountInChapter(chapter);
    // `matches` holds the unlocked steps, so its last entry is the newest. With 3 entries, winning
    // step 0 or 1 is a replay and unlocks nothing, while winning step 2 goes on.
    if (match < (isAllOpen ? ActiveStepIndex() : static_cast<int>(entry.matches.size()) - 1)) return false;
    // A chapter counts as complete when all its steps are unlocked and no later chapter has an
    // entry yet. With the debug switch on, the active position decides instead of the stored
    // entries.
    const bool isComplete = isAllOpen ? ActiveStepIndex() + 1 >= steps && chapter >= ActiveChapterIndex()
                                      : std::ssize(entry.matches) >= steps && chapter >= std::ssize(chapters) - 1;
    if (isComplete) {
        if (isAllOpen) {
            SetActiveStep(ActiveChapterIndex() + 1, 0);
        } else {
            const int next = entry.Id + 1;
            // `next` is copied out beforehand because adding to `chapters` may move its elements,
            // so do not use `entry` after this line.
            chapters.push_back({next, Status::Unlocked, {{0, next, Status::Unlocked}}});
            SaveProgress();
            // Finishing the final chapter still stores an entry beyond it, but the active step
            // stays. With 3 chapters, entry 3 is added and 3 < 3 fails. That extra entry makes a
            // later win of the same last step fail the completeness test, so the career is not
            // completed twice.
            if (next < m_ChaptersConfig->GetChapterCount()) SetActiveStep(next, 0);
        }
        DebugUtils::Log("!Congratulations. You Unlocked Next CHAPTER.");
        return true;
    }
    // Reached by the last step of a chapter whose successor is already unlocked: there is no
    // further step to add.
    if (match + 1 >= steps) return false;
    DebugUtils::Log("!Congratulations. You Unlocked Next MATCH.");
    SetActiveStep(ActiveChapterIndex(), ActiveStepIndex() + 1);
    entry.matches.push_back({match + 1, entry.Id, Status::Unlocked});
    SaveProgress();
    return true;
}

DESCRIBE(CCareerModeManager)
