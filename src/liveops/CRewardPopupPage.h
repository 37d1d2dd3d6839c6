#pragma once
#include "economy/PlayerCard.h"
#include "foundation/VQ_UIPage.h"

class Label;
enum class CGameSettings_eTokenType;

enum class eMatchCompletionMode {
    AcademyNodeComplete,
    AcademyChapterComplete,
    TwoOverQuickMatch,
    FiveOverQuickMatch,
    TenOverQuickMatch
};
enum class eRewardType { Coins, AmateurToken, BeginnerToken, ProToken, LegendryToken, PlayerCard };

struct Rewards {
    eRewardType m_RewardType{};
    bool m_RewardOnWatchingAd = false;
    int m_MinValue = 0, m_MaxValue = 0; // the amount is a random number between these two, both included
};
struct RewardsConfig {
    eMatchCompletionMode m_MatchCompletionMode{};
    std::vector<Rewards> m_Rewards;
};
struct CRewardsDataConfig {
    std::vector<RewardsConfig> m_RewardsConfig;
    const RewardsConfig* GetRewardsConfigFromMatchCompletionMode(eMatchCompletionMode mode) const;
    // the fewest coins that this reward can bring, without those for watching an advert
    int MinCoinReward(eMatchCompletionMode mode) const;
};

// Shows the reward of a won match. `Grant` gives the reward to the user right after the victory, because this page is not always
// opened.
class CRewardPopupPage : public VQ_UIPage {
public:
    using TokenCounts = std::map<CGameSettings_eTokenType, int>;
    eMatchCompletionMode m_MatchCompletionMode{};
    CRewardsDataConfig m_Config;

    int m_RewardedCoins = 0;
    TokenCounts m_RewardedTokens;
    std::vector<PlayerCard> m_NewCards;
    std::vector<Rewards> m_RewardsOnWatchingAd; // rewards for watching an advert, which `Grant` does not give

    // `once` is a unique name for this victory, so that its coins are paid only once.
    void Grant(eMatchCompletionMode mode, const std::string& once);
    void OnRewardButtonClick();
    void RewardCoins(int amount, const std::string& once);
    void RewardToken(CGameSettings_eTokenType type, int amount);
    Task<> RewardPlayerCard(int count);
    Task<bool> CreateNewSingleRewardCard(); // true if this is the first new card of the reward
};

// lists all coins, tokens and cards of the reward that CRewardPopupPage has given
class CRewardedCardsCollectPage : public VQ_UIPage {
public:
    Ref<Label> m_TxtCoins;
    std::vector<Ref<Label>> m_TxtTokens; // in the order of CGameSettings_eTokenType
    Ref<SceneObject> m_CardTemplate, m_CardHolder;
    std::vector<PlayerCard> m_NewCards;

    void SetRewards(int coins, const CRewardPopupPage::TokenCounts& tokens, std::vector<PlayerCard> cards);
    void Init() override;
    void OnNextButtonClick();
    void OnUpgradeClick(const PlayerCard& card);
};
