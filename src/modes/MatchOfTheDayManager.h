#pragma once
#include "modes/LiveOpsChallengeManager.h"
#include "services/CRemoteConfigItems.h"

enum class MatchReport;

struct MatchOfTheDayReward { // reward for a match that the user has won
    std::string Day, ItemId;
    bool IsPaid = false; // true once the reward is in `Owed`, from which the account receives it
};

// One match each day, the same for all users. It can be played until it is won. Its reward is paid only once, even if the user
// changes the clock.
class MatchOfTheDayManager : public LiveOpsChallengeManager {
public:
    std::shared_ptr<SkillMatchData> m_CurrentSkillMatchData; // today's match; null if the list has none
    std::optional<CItemData> m_ItemData;                     // the price and the reward of today's match
    std::string m_AdsKey = "Unlock_stadium";

    using LiveOpsChallengeManager::Initialize;
    void Initialize(const std::string& matchList) override;
    void OnDownloadComplete() override;
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void PayRewardOnce() override;
    bool HasNewMatchEveryDay() const override { return true; }

    void SetCurrentMatchOfTheDay();
    int16_t GetOvers() const;
    int16_t GetPowerPlayOvers() const;
    int GetUserTeamID() const;
    int GetOpponentTeamID() const;
    std::string GetMatchCustomObjectives() const;
    int GetReward() const;     // coins for winning today's match
    bool CanSwapSides() const; // false if the match starts from a given score, which belongs to fixed teams
    // swapping the teams only lasts until today's match is loaded again
    void ResetUserTeamID(int playerTeamId, int opponentTeamId);
    void SetOversForMatch(int16_t overs, int16_t powerPlayOvers); // the new length only lasts until today's match is loaded again
    void OnNextButtonClicked();
    static GoOnObstacle GoOn(const UnfinishedMatch& match);
    static bool IsStillPlayable(const CMatchData& saved); // only on the day on which it was saved

    void IsMatchOfTodayCompleted(const std::function<void(bool)>& callback) const;
    bool IsRewardCollected() const;
    void ClearPreviousDayData();
    void OnClaimRewardClick(); // pays all rewards that are due, also those of earlier days
    static void ReportToAnalytics(MatchReport what);

private:
    static std::string Today(); // today's date in the format that the preferences use
    bool IsTodaysRewardPaid() const;
};
