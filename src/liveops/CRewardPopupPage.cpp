/*
 * Draws the reward of a won match from a configured list, gives it to the user and shows it on two
 * pages. Grant handles each entry by its type and keeps the totals in the members of
 * CRewardPopupPage. OnRewardButtonClick passes these totals to CRewardedCardsCollectPage and then
 * changes the state. The second page writes the coins and tokens at once, but builds its card rows
 * in Init, and its Next button leaves the match through CRewardDB::LeaveMatch.
 */
#include "liveops/CRewardPopupPage.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "economy/Owed.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/NumberAndNoun.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CRewardDB.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/interface/Interface.h"
#include "services/GenericAnalyticsEvents.h"
#include "store/CInitialPlayerCard.h"

using enum CGameState_StateEvents;
namespace S = CGameSettings;

// The first entry with this mode wins. The pointer leads into m_RewardsConfig, so it is valid only
// until that list changes, and it is null for a mode without an entry.
const RewardsConfig* CRewardsDataConfig::GetRewardsConfigFromMatchCompletionMode(eMatchCompletionMode mode) const {
    const auto config = std::ranges::find(m_RewardsConfig, mode, &RewardsConfig::m_MatchCompletionMode);
    return config == m_RewardsConfig.end() ? nullptr : &*config;
}

// Adds up the lower bounds, which Grant never goes below. For example, coins from 50 to 80 plus 20
// coins for an advert give 50. A mode without an entry gives 0.
int CRewardsDataConfig::MinCoinReward(eMatchCompletionMode mode) const {
    int coins = 0;
    if (const auto* config = GetRewardsConfigFromMatchCompletionMode(mode))
        for (const Rewards& reward : config->m_Rewards)
            if (reward.m_RewardType == eRewardType::Coins && !reward.m_RewardOnWatchingAd) coins += reward.m_MinValue;
    return coins;
}

// Clears the results of the previous victory first, because the page object is reused and the
// Reward functions only add to these members.
void CRewardPopupPage::Grant(eMatchCompletionMode mode, const std::string& once) {
    m_MatchCompletionMode = mode;
    m_RewardedCoins = 0;
    m_RewardedTokens.clear();
    m_NewCards.clear();
    m_RewardsOnWatchingAd.clear();
    const auto* config = m_Config.GetRewardsConfigFromMatchCompletionMode(m_MatchCompletionMode);
    // The conditional expression makes a copy of the list, which the loop keeps alive. A mode
    // without an entry gives an empty list, so no reward is drawn.
    for (const Rewards& reward : config ? config->m_Rewards : std::vector<Rewards>()) {
        if (reward.m_RewardOnWatchingAd) {
            m_RewardsOnWatchingAd.push_back(reward);
            continue;
        }
        // Between excludes its upper bound, hence the + 1: 5 and 10 become Between(5, 11), which
        // gives 5 to 10. If the maximum is below the minimum, as with 5 and 0, the call is
        // Between(5, 6) and the amount is 5.
        const int amount = Random::Shared().Between(reward.m_MinValue, std::max(reward.m_MinValue, reward.m_MaxValue) + 1);
        // For coins and tokens the amount is what the user gets; for PlayerCard it is the number
        // of cards. Token types start at 1 in eRewardType but at 0 in eTokenType, so
        // LegendryToken, 4, becomes token type 3. A new reward type that is not a token needs its
        // own branch before the last one.
        if (reward.m_RewardType == eRewardType::Coins)
            RewardCoins(amount, once);
        else if (reward.m_RewardType == eRewardType::PlayerCard)
            RewardPlayerCard(amount);
        else
            RewardToken(static_cast<S::eTokenType>(static_cast<int>(reward.m_RewardType) - 1), amount);
    }
    S::SetPlayerXp(50);
}
void CRewardPopupPage::RewardCoins(int amount, const std::string& once) {
    m_RewardedCoins += amount;
    using Events = GenericAnalyticsEvents;
    // The event reports the balance after the reward as the current currency plus the amount, so
    // it is sent before the payment below.
    Events::EconomyBIeventsEntry("c_credit_gc", S::m_CurrentTeamIdMode, std::to_string(amount), "null", "source", "reward",
                                 Events::GetGameModeNameForBIEvent(S::m_CurrentTeamIdMode) + "_reward",
                                 std::to_string(S::GetUserCurrency() + amount), true, S::m_CurrentTournamentID);
    if (S::m_UseEconomy) Owed::AddAndPay({.Once = once, .Currency = ZRTCurrency::GC, .Amount = amount});
}
// Several rewards of the same type add up to one total, which the next page shows on a single
// label.
void CRewardPopupPage::RewardToken(CGameSettings_eTokenType type, int amount) {
    S::AddToken(type, amount);
    m_RewardedTokens[type] += amount;
}
// The cards are made one after another, because each call picks the first player without a card
// and must see the card that the previous call has saved. Grant does not wait for this task.
// `self` ends the loop if the page is destroyed in the meantime.
Task<> CRewardPopupPage::RewardPlayerCard(int count) {
    const Ref<CRewardPopupPage> self(this);
    for (int i = 0; i < count && self; ++i) co_await CreateNewSingleRewardCard();
}
// Gives a card to the first player of the user's own team who has none.
Task<bool> CRewardPopupPage::CreateNewSingleRewardCard() {
    const Ref<CRewardPopupPage> self(this);
    const int team = S::TrainedTeamID(); // a scripted match is played by another one
    // The page may be gone when the cards have arrived, so `self` is checked before any member is
    // used.
    const auto owned = co_await SquadPages::LoadSquadCards(team);
    if (!self) co_return false;
    for (const int id : DataManager::Instance()->GetPlayersOfTeam(team)) {
        // Null both for a player who already has a card and for an id that FindPlayer does not
        // know; either is skipped.
        const auto player = SquadPages::FindCard(owned, id) ? nullptr : SquadPages::FindPlayer(id);
        if (!player) continue;
        PlayerCard card;
        card.m_PlayerId = id;
        card.m_PlayerName = player->m_strPlayerName;
        card.m_playerType = player->PlayerType;
        card.SetDefaultPlayerStats();
        m_NewCards.push_back(card);
        // The new card must join the full list, because that list is what gets saved for the team.
        owned->push_back(card);
        co_await S::SetPlayerCardsOnServer(team, owned);
        break;
    }
    co_return self&& m_NewCards.size() == 1;
}
void CRewardPopupPage::OnRewardButtonClick() {
    const auto pages = VQ_UIManager::Instance();
    pages->HidePage(m_PageId);
    // The rewards are handed over before the transition, since the next page's Init builds its
    // rows from the cards it holds by then.
    if (const auto page = pages->GetPage<CRewardedCardsCollectPage>(EUIPageId::REWARDED_CARDS_COLLECT_PAGE))
        page->SetRewards(m_RewardedCoins, m_RewardedTokens, m_NewCards);
    CGameFSM::S_FSM->TransitionTo(REWARD_CARDS_COLLECT_STATE);
}

void CRewardedCardsCollectPage::SetRewards(int coins, const CRewardPopupPage::TokenCounts& tokens,
                                           std::vector<PlayerCard> cards) {
    const auto write = [](const Ref<Label>& label, bool isShown, const std::string& text) {
        if (!label) return;
        label->Object().SetActive(isShown);
        label->Text = text;
    };
    write(m_TxtCoins, coins > 0, NumberAndNoun(coins, "coin"));
    // The position of a name is the value of its eTokenType, so the order must match that enum and
    // the labels in m_TxtTokens. Types that are not in `tokens` have their label hidden.
    constexpr std::array names{"Amateur Token:", "Beginner Token:", "Pro Token:", "Legendary Token:"};
    for (size_t i = 0; i < std::min(names.size(), m_TxtTokens.size()); ++i) {
        const auto token = tokens.find(static_cast<S::eTokenType>(i));
        write(m_TxtTokens[i], token != tokens.end(), token == tokens.end() ? "" : names[i] + std::to_string(token->second));
    }
    m_NewCards = std::move(cards);
}
void CRewardedCardsCollectPage::Init() {
    VQ_UIPage::Init();
    // Removes the rows of an earlier opening, which would otherwise be listed again. The template
    // must carry a CInitialPlayerCard, because the result of Get is used without a check.
    SquadPages::DestroyChildren(m_CardHolder);
    for (const PlayerCard& card : m_NewCards) {
        const auto object = MatchPages::AddRow(m_CardTemplate, m_CardHolder);
        object->Get<CInitialPlayerCard>()->SetPlayerCardInfo(card);
    }
}
// The main menu opens only after a match that the career does not run; LeaveMatch ignores this
// step otherwise.
void CRewardedCardsCollectPage::OnNextButtonClick() {
    CRewardDB::LeaveMatch([] { CGameFSM::S_FSM->TransitionTo(MAINMENU_STATE); });
}
void CRewardedCardsCollectPage::OnUpgradeClick(const PlayerCard& card) {
    CGameFSM::S_FSM->ChangeToPlayerUpgradeState(card.m_PlayerId);
}

// Of CRewardPopupPage only m_Config is described below; Grant fills the other members at run time.
DESCRIBE_ENUM(eMatchCompletionMode, AcademyNodeComplete, AcademyChapterComplete, TwoOverQuickMatch, FiveOverQuickMatch,
              TenOverQuickMatch)
DESCRIBE_ENUM(eRewardType, Coins, AmateurToken, BeginnerToken, ProToken, LegendryToken, PlayerCard)
DESCRIBE(Rewards, m_RewardType, m_RewardOnWatchingAd, m_MinValue, m_MaxValue)
DESCRIBE(RewardsConfig, m_MatchCompletionMode, m_Rewards)
DESCRIBE(CRewardsDataConfig, m_RewardsConfig)
DESCRIBE(CRewardPopupPage, m_Config)
DESCRIBE_ACTIONS(CRewardPopupPage, OnRewardButtonClick)
DESCRIBE(CRewardedCardsCollectPage, m_TxtCoins, m_TxtTokens, m_CardTemplate, m_CardHolder)
DESCRIBE_ACTIONS(CRewardedCardsCollectPage, OnNextButtonClick)
