#pragma once
#include "modes/LiveOpsChallengeManager.h"
#include "services/CRemoteConfigItems.h"

struct RewardOfADay { // of a match that was won
    std::string Day, ItemId;
    bool IsPaid = false; // or will be without this record
};

// One match a day, the same for everybody. It can be played until it is won; that pays once, whatever the clock says afterwards.
class MatchOfTheDayManager : public LiveOpsChallengeManager {
public:
    std::shared_ptr<SkillMatchData> m_CurrentSkillMatchData; // today's; none when the list has none
    std::optional<CItemData> m_ItemData;                     // what winning it brings
    std::string m_AdsKey = "Unlock_stadium";

    using LiveOpsChallengeManager::Initialize;
    void Initialize(const std::string& matchList) override;
    void OnDownloadComplete() override;
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void OweReward() override;
    bool IsOfOneDay() const override { return true; }

    void SetCurrentMatchOfTheDay();
    int16_t GetOvers() const;
    int16_t GetPowerPlayOvers() const;
    int GetUserTeamID() const;
    int GetOpponentTeamID() const;
    std::string GetMatchCustomObjectives() const;
    int GetReward() const;                                        // coins
    bool CanSwapSides() const;                                    // not where the match is under way already
    void ResetUserTeamID(int playerTeamId, int opponentTeamId);   // until it is chosen anew
    void SetOversForMatch(int16_t overs, int16_t powerPlayOvers); // the same
    void OnNextButtonClicked();
    void TakeUpAgain(); // before the saved match goes on

    void IsMatchOfTodayCompleted(const std::function<void(bool)>& callback) const;
    bool IsRewardCollected() const;
    void ClearPreviousDayData();
    void OnClaimRewardClick(); // what is still owed, of earlier days too

private:
    static std::string Today(); // as the preferences have it
    bool HasPaidToday() const;
};
