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
    int m_MinValue = 0, m_MaxValue = 0; // both can be drawn
};
struct RewardsConfig {
    eMatchCompletionMode m_MatchCompletionMode{};
    std::vector<Rewards> m_Rewards;
};
struct CRewardsDataConfig {
    std::vector<RewardsConfig> m_RewardsConfig;
    const RewardsConfig* GetRewardsConfigFromMatchCompletionMode(eMatchCompletionMode mode) const;
    int CoinsFor(eMatchCompletionMode mode) const; // at least
};

// What a won match has brought. It is the player's when he has won, and the page only shows it: it may never come up.
class CRewardPopupPage : public VQ_UIPage {
public:
    using Tokens = std::map<CGameSettings_eTokenType, int>;
    eMatchCompletionMode m_MatchCompletionMode{};
    CRewardsDataConfig m_Config;

    int m_Coins = 0;
    Tokens m_Tokens;
    std::vector<PlayerCard> m_NewCards;
    std::vector<Rewards> m_RewardsOnWatchingAd; // set aside

    void Grant(eMatchCompletionMode mode,
               const std::string& once); // "once": a name for what has been won; its coins are paid once
    void OnRewardButtonClick();
    void RewardCoins(int amount, const std::string& once);
    void RewardToken(CGameSettings_eTokenType type, int amount);
    Task<> RewardPlayerCard(int count);
    Task<bool> CreateNewSingleRewardCard(); // whether it is the first
};

class CRewardedCardsCollectPage : public VQ_UIPage { // and what that was, in full
public:
    Ref<Label> m_TxtCoins;
    std::vector<Ref<Label>> m_TxtTokens; // by kind
    Ref<SceneObject> m_CardTemplate, m_CardHolder;
    std::vector<PlayerCard> m_NewCards;

    void SetRewards(int coins, const CRewardPopupPage::Tokens& tokens, std::vector<PlayerCard> cards);
    void Init() override;
    void OnNextButtonClick();
    void OnUpgradeClick(const PlayerCard& card);
};
