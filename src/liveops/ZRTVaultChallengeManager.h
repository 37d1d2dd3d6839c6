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

// Great matches of the past. Each is unlocked once, for cash or with the pass of its season, and then played at will.
class ZRTVaultChallengeManager : public LiveOpsChallengeManager {
public:
    std::string m_ChallengePlayStatusKey = "Season1PlayStatus"; // of the user data, for all seasons
    std::vector<ChallengePlayedStatus> m_ChallengesPlayedStatus;
    std::vector<SeasonKeys> m_SeasonKeys;
    std::vector<SeasonDataInfo> m_SeasonData;
    std::optional<SeasonDataInfo> m_CurrentSeason;

    using LiveOpsChallengeManager::Initialize;
    void Initialize(const std::string& seasons) override { InitializeSeasonData(seasons); }
    void OweReward() override; // each match pays once
    int GetSoftCurrencyReward(const std::string& matchId) override;
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void Exit() override;
    int GetRetryFee() override { return 0; } // an unlocked match can be played again from its page, too

    void InitializeSeasonData(const std::string& seasons);
    void InitializeSeasonMatchData(const SeasonDataInfo& season, const std::string& matches);
    const SeasonKeys* GetCurrentSeasonKeys() const; // none when no season is chosen
    bool HasSeasonPass() const;
    bool CheckPlayerHasCashCurrency(const std::string& matchId);
    bool UnlockThroughPremiumCurrency(const std::string& matchId,
                                      std::function<void()> onUnlocked = {}); // false: too little cash
    bool IsMatchPurchased(const std::string& matchId) const;
    bool IsMatchUnlocked(const std::string& matchId) const { return IsMatchPurchased(matchId) || HasSeasonPass(); }
    void SetMatchPurchased(const std::string& matchId);
    bool IsMatchWon(const std::string& matchId) const;
    void OnEnteredIntoMatch();
    void TellMatch(const char* event, bool isOver = false); // these two to the analytics
    void TellSeasonPass(const std::string& product) const;

private:
    bool IsUnlocking = false;
    std::string JustWon; // its reward is still on the screen
    std::string SeasonId() const { return m_CurrentSeason ? m_CurrentSeason->SeasonId : ""; }
};
