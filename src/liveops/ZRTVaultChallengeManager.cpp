/*
 * Runs the vault: it loads the seasons, tells which matches are unlocked or won, takes cash for a
 * match, pays for a first victory and reports to the analytics. What the user has unlocked and won
 * is kept in the account's data and is read again for each question, so no copy here can become
 * stale. InitializeSeasonMatchData has to choose a season before the season's keys and pass can be
 * found. After a victory, JustWonMatchId connects PayRewardOnce, the displayed reward and the
 * clearing of the save, until Exit ends that state.
 */
#include "liveops/ZRTVaultChallengeManager.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/SeriesOutcomes.h"
#include "liveops/VaultPages.h"
#include "menus/UnfinishedMatches.h"
#include "platform/accounts/Records.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/LiveDocument.h"
#include "services/PlatformServices.h"
#include "store/IAPController.h"
#include "store/StorePurchase.h"

namespace S = CGameSettings;

namespace {
// These keys belong to the account's data, so that they apply on every device of the user.
constexpr const char *UnlockedMatchesUserDataKey = "ZRTVaultUnlocked", *WonMatchesUserDataKey = "ZRTVaultWon";
// A match that is paid for has a key of its own. Saved in the list, it could be lost: another device, or a payment whose answer
// was lost, may have added a match that this device's list does not have yet.
std::string PaidMatchUserDataKey(const std::string& matchId) { return std::string(UnlockedMatchesUserDataKey) + '_' + matchId; }
bool IsInAccountList(const char* key, const std::string& matchId) {
    return std::ranges::count(LiveDocument::ReadUserData<std::vector<std::string>>(key), matchId) > 0;
}
// Only builds the new text; the caller has to store it. Duplicates are not checked here, so
// PayRewardOnce and SetMatchPurchased first make sure that the match is not in the list.
std::string AccountListWithMatchAdded(const char* key, const std::string& matchId) {
    auto matches = LiveDocument::ReadUserData<std::vector<std::string>>(key);
    matches.push_back(matchId);
    return WriteJson(matches);
}
// Returns what follows the first 'm': "s1m12" gives "12". If there is no 'm', npos + 1 wraps
// around to 0 and the whole id is returned.
std::string MatchNumberOf(const std::string& matchId) { return matchId.substr(std::min(matchId.size(), matchId.find('m') + 1)); }
} // namespace

// Parses into a local list first, so that a text that cannot be read leaves the seasons loaded
// before as they were.
void ZRTVaultChallengeManager::InitializeSeasonData(const std::string& seasons) {
    std::vector<SeasonDataInfo> read;
    std::string error;
    if (!ReadJson(seasons, read, &error)) return DebugUtils::Error("The seasons of the vault cannot be read: " + error);
    m_SeasonData = std::move(read);
    // Emptied first because this can run again; otherwise the keys of the earlier seasons would
    // stay in the list.
    m_SeasonKeys.clear();
    for (const auto& season : m_SeasonData)
        m_SeasonKeys.push_back({season.SeasonId, season.IAPKey, season.AdsKeyAndroid, season.AdsKeyIOS});
}
// Keeps a copy of the season, so the current one stays valid when InitializeSeasonData replaces
// m_SeasonData.
void ZRTVaultChallengeManager::InitializeSeasonMatchData(const SeasonDataInfo& season, const std::string& matches) {
    InitializeMatchData(matches, season.MatchData);
    m_CurrentSeason = season;
}
GoOnObstacle ZRTVaultChallengeManager::GoOn(const UnfinishedMatch& match) {
    // The page may be absent. Then only its selection is skipped, and the match still goes on.
    if (const auto page =
            VQ_UIManager::Instance()->GetPage<CZRTVaultMenuPage>(VQ_UIPage_EUIPageId::ZRT_VAULT_CHALLENGE_SELECTION_PAGE))
        page->selectedMatchId = match.SavedMatch->m_CurrentLiveOpsMatchID; // the page follows the match
    return GoOnWithMatchOfSeason(*FindFirstInScenes<ZRTVaultChallengeManager>(), match);
}
std::string ZRTVaultChallengeManager::CurrentSeasonId() {
    const auto vault = FindFirstInScenes<ZRTVaultChallengeManager>();
    return vault ? vault->SeasonId() : "";
}
// The pointer leads into m_SeasonKeys, so use it at once: the next InitializeSeasonData makes it
// invalid.
const SeasonKeys* ZRTVaultChallengeManager::GetCurrentSeasonKeys() const {
    const auto keys = std::ranges::find(m_SeasonKeys, m_CurrentSeason ? m_CurrentSeason->SeasonId : "", &SeasonKeys::m_SeasonId);
    return keys == m_SeasonKeys.end() ? nullptr : &*keys;
}
// A season without an IAPKey has no pass to own, so the inventory is not asked about an empty key.
bool ZRTVaultChallengeManager::HasSeasonPass() const {
    const auto* keys = GetCurrentSeasonKeys();
    return keys && !keys->m_IAPKey.empty() && S::IsIAPItemInInventory(keys->m_IAPKey);
}
bool ZRTVaultChallengeManager::CheckPlayerHasCashCurrency(const std::string& matchId) {
    return S::GetUserPremiumCurrency() >= GetCashCurrencyBet(matchId);
}
// True means that the payment was started or was not needed, not that it succeeded. Success is
// known only in the answer, which calls onUnlocked. For a match that is already purchased,
// onUnlocked is not called, so the caller must not wait for it.
bool ZRTVaultChallengeManager::UnlockThroughPremiumCurrency(const std::string& matchId, std::function<void()> onUnlocked) {
    if (!CheckPlayerHasCashCurrency(matchId)) return false;
    if (IsMatchPurchased(matchId)) return true;
    // Read once, so that the debit and both reports name the same amount.
    const int cash = GetCashCurrencyBet(matchId);
    // The answer can come after the manager is gone, so it holds a Ref and tests it before it
    // touches any member.
    const auto answer = [self = Ref(this), matchId, cash, onUnlocked](bool isPaid) {
        if (!self) return;
        if (!isPaid) return StorePurchase::ShowPurchaseFailure();
        self->SetMatchPurchased(matchId); // an older version of the game, with the same account, knows only the list
        SeriesOutcomes::ReportPayment("c_debit_pc", cash, matchId, "entry_fee", "_entry_fee", false);
        GenericAnalyticsEvents::ZRTValutBIEvents("c_zrt_vault_challenge_objective_unlock", self->SeasonId(), matchId,
                                                 MatchNumberOf(matchId), {}, std::to_string(cash),
                                                 std::to_string(S::GetUserPremiumCurrency() - cash), {}, {}, true);
        if (onUnlocked) onUnlocked();
    };
    // The match's own key goes along with the debit, so the unlock does not depend on the answer
    // above being run.
    S::DeductPremiumCurrency(cash, answer, {{PaidMatchUserDataKey(matchId), "True"}});
    return true;
}
// One of the two sources is enough. For the match's own key, any text that is not empty counts; it
// is not compared with "True".
bool ZRTVaultChallengeManager::IsMatchPurchased(const std::string& matchId) const {
    return !PlatformServices::UserDataText(PaidMatchUserDataKey(matchId)).empty() ||
           IsInAccountList(UnlockedMatchesUserDataKey, matchId);
}
bool ZRTVaultChallengeManager::IsMatchWon(const std::string& matchId) const {
    return IsInAccountList(WonMatchesUserDataKey, matchId);
}
// A match won earlier is worth 0. The one just won is in the won list too, but keeps its amount
// until Exit, so that the result can still show what was paid.
int ZRTVaultChallengeManager::GetSoftCurrencyReward(const std::string& matchId) {
    return IsMatchWon(matchId) && matchId != JustWonMatchId ? 0 : LiveOpsChallengeManager::GetSoftCurrencyReward(matchId);
}
void ZRTVaultChallengeManager::PayRewardOnce() {
    if (IsMatchWon(m_CurrentMatchId)) return;
    CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData->m_Once = "Vault " + m_CurrentMatchId;
    PayReward();
    // Set before the match enters the won list, so that GetSoftCurrencyReward does not drop to 0
    // in between. The save's file name is also taken now, not in the answer, because another match
    // may be the current one by then.
    JustWonMatchId = m_CurrentMatchId;
    // The save stays until the victory is stored. Whoever closes the game before wins again.
    PlatformServices::Instance()->SetUserData(WonMatchesUserDataKey,
                                              AccountListWithMatchAdded(WonMatchesUserDataKey, m_CurrentMatchId),
                                              [file = S::GetMatchFileName()](bool) { SerializedSave::DeleteFile(file); });
}
// The save of the match just won is left to the answer in PayRewardOnce. Clearing it here could
// remove it before the victory is stored. After a defeat, or when a match won earlier is replayed,
// the base class clears as usual.
void ZRTVaultChallengeManager::ClearLiveOpsChallengeProgressMatchData() {
    if (JustWonMatchId != m_CurrentMatchId) LiveOpsChallengeManager::ClearLiveOpsChallengeProgressMatchData();
}
void ZRTVaultChallengeManager::SetMatchPurchased(const std::string& matchId) {
    if (!IsInAccountList(UnlockedMatchesUserDataKey, matchId))
        PlatformServices::Instance()->SetUserData(UnlockedMatchesUserDataKey,
                                                  AccountListWithMatchAdded(UnlockedMatchesUserDataKey, matchId));
}
// Starts from the account's list, not from the one in memory, because the whole list is written
// back and entries made elsewhere would be lost. A match that is already listed is updated, so
// replaying it adds no second entry.
void ZRTVaultChallengeManager::OnEnteredIntoMatch() {
    m_ChallengesPlayedStatus = LiveDocument::ReadUserData<std::vector<ChallengePlayedStatus>>(m_ChallengePlayStatusKey);
    const auto entry = std::ranges::find(m_ChallengesPlayedStatus, m_CurrentMatchId, &ChallengePlayedStatus::m_MatchId);
    if (entry == m_ChallengesPlayedStatus.end())
        m_ChallengesPlayedStatus.push_back({m_CurrentMatchId, true});
    else
        entry->m_IsPlayedOnce = true;
    PlatformServices::Instance()->SetUserData(m_ChallengePlayStatusKey, WriteJson(m_ChallengesPlayedStatus));
}
// For example, "Save" and the match "s1m12" give "Save_s1m12". Without a vault in the scenes the
// name is empty.
std::string ZRTVaultChallengeManager::SaveFileOfCurrentMatch(const std::string& file) {
    const auto vault = FindFirstInScenes<ZRTVaultChallengeManager>();
    return vault ? file + "_" + vault->m_CurrentMatchId : "";
}
void ZRTVaultChallengeManager::ReportSeasonPassPurchase(const std::string& product) const {
    const auto shop = IAPController::Instance();
    const std::string price = shop->GetCostOfProduct(product);
    GenericAnalyticsEvents::IAPBIEvents("c_iap_success_zrt_vault_challenge", {}, SeasonId(), product,
                                        shop->GetCurrencyCode(product), price);
    GenericAnalyticsEvents::ZRTValutBIEvents("c_zrt_vault_challenge_pack_purchased", SeasonId(), {}, {}, {}, {},
                                             std::to_string(S::GetUserPremiumCurrency()), std::to_string(S::GetUserCurrency()),
                                             price, true);
}
// The play duration is added only for a finished match, and only then is the state machine used,
// so an event sent earlier does not need one.
void ZRTVaultChallengeManager::SendMatchAnalytics(const char* event, bool isOver) {
    GenericAnalyticsEvents::ZRTValutBIEvents(event, SeasonId(), m_CurrentMatchId, MatchNumberOf(m_CurrentMatchId), {}, {}, {}, {},
                                             {}, false,
                                             isOver ? std::optional(CGameFSM::S_FSM->GetGameModePlayDuration()) : std::nullopt);
}

// The counting and the report come before the base class, so they use the match id and the
// duration before its handler can change anything. OnChallengeFail keeps the same order.
void ZRTVaultChallengeManager::OnChallengeComplete() {
    SeriesOutcomes::CountMatchForRatingPrompt(true);
    SendMatchAnalytics("c_zrt_vault_challenge_success", true);
    LiveOpsChallengeManager::OnChallengeComplete();
}
void ZRTVaultChallengeManager::OnChallengeFail() {
    SeriesOutcomes::CountMatchForRatingPrompt(false);
    SendMatchAnalytics("c_zrt_vault_challenge_fail", true);
    LiveOpsChallengeManager::OnChallengeFail();
}
// From here on the match counts as won earlier: its reward is 0 and its save can be cleared again.
void ZRTVaultChallengeManager::Exit() {
    JustWonMatchId.clear();
    LiveOpsChallengeManager::Exit();
}

DESCRIBE(ChallengePlayedStatus, m_MatchId, m_IsPlayedOnce)
DESCRIBE(ZRTVaultChallengeManager, m_ChallengePlayStatusKey)
