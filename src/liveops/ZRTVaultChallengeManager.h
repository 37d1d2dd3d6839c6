#pragma once
#include "data/SeasonDataInfo.h"
#include "modes/LiveOpsChallengeManager.h"

struct SeasonKeys {
    std::string m_SeasonId, m_IAPKey, m_AdsKeyAndroid, m_AdsKeyIOS;
    std::string DisableUnlockPopupKey() const { return m_SeasonId + "_disableunlockpopup"; }
};
struct ChallengePlayedStatus {
    std::string m_MatchId;
    bool m_IsPlayedOnce = false;
};

// The vault: famous matches of the past. The user unlocks a match once, with cash or with the season's pass, and can then play it
// as often as desired.
class ZRTVaultChallengeManager : public LiveOpsChallengeManager {
public:
    // the key in the account's data; in spite of its value it holds all seasons
    std::string m_ChallengePlayStatusKey = "Season1PlayStatus";
    std::vector<ChallengePlayedStatus> m_ChallengesPlayedStatus;
    std::vector<SeasonKeys> m_SeasonKeys;
    std::vector<SeasonDataInfo> m_SeasonData;
    std::optional<SeasonDataInfo> m_CurrentSeason;

    using LiveOpsChallengeManager::Initialize;
    void Initialize(const std::string& seasons) override { InitializeSeasonData(seasons); }
    void PayRewardOnce() override; // pays the reward only for the first victory in each match
    int GetSoftCurrencyReward(const std::string& matchId) override;
    void OnChallengeComplete() override;
    void ClearLiveOpsChallengeProgressMatchData() override;
    void OnChallengeFail() override;
    void Exit() override;
    int GetRetryFee() override { return 0; } // free, because an unlocked match can also be played again from its page

    void InitializeSeasonData(const std::string& seasons);
    static GoOnObstacle GoOn(const UnfinishedMatch& match);
    static std::string CurrentSeasonId();
    void InitializeSeasonMatchData(const SeasonDataInfo& season, const std::string& matches);
    const SeasonKeys* GetCurrentSeasonKeys() const; // null if no season is chosen
    bool HasSeasonPass() const;
    bool CheckPlayerHasCashCurrency(const std::string& matchId);
    // Returns false if the user does not have enough cash.
    bool UnlockThroughPremiumCurrency(const std::string& matchId, std::function<void()> onUnlocked = {});
    bool IsMatchPurchased(const std::string& matchId) const;
    bool IsMatchUnlocked(const std::string& matchId) const { return IsMatchPurchased(matchId) || HasSeasonPass(); }
    void SetMatchPurchased(const std::string& matchId);
    bool IsMatchWon(const std::string& matchId) const;
    void OnEnteredIntoMatch();
    static std::string SaveFileOfCurrentMatch(const std::string& file); // each match has its own save file
    // These two functions report to the analytics.
    void SendMatchAnalytics(const char* event, bool isOver = false);
    void ReportSeasonPassPurchase(const std::string& product) const;

private:
    // the match that was just won: its reward is still shown, although it is already saved as won
    std::string JustWonMatchId;
    std::string SeasonId() const { return m_CurrentSeason ? m_CurrentSeason->SeasonId : ""; }
};
