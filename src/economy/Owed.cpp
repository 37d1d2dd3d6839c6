#include "economy/Owed.h"
#include "economy/Catalog.h"
#include "economy/ZRTCurrency.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

DESCRIBE(OwedReward, Once, Item, Currency, Amount, IsBought, Teller)

namespace {
// The account id is read from the preferences, which are also available without a connection.
std::string LastAccountId() { return Preferences::Get(PlatformServices::PLAYER_ID, ""); }
std::string PreferenceKey(const std::string& account) { return "Owed_" + account; }
template <class T> std::vector<T> Read(const std::string& text) {
    std::vector<T> list;
    std::string problem;
    if (!text.empty() && !ReadJson(text, list, &problem)) DebugUtils::Error("What is owed cannot be read: " + problem);
    return list;
}
std::vector<OwedReward> LoadOwedRewards(const std::string& account) {
    return Read<OwedReward>(Preferences::Get(PreferenceKey(account), ""));
}
void SaveOwedRewards(const std::string& account, const std::vector<OwedReward>& rewards) {
    rewards.empty() ? Preferences::Delete(PreferenceKey(account)) : Preferences::Set(PreferenceKey(account), WriteJson(rewards));
}

Reply<> RequestReward(const OwedReward& reward) {
    Backend& backend = Service<Backend>();
    if (reward.IsBought) return backend.DeliverPurchase(reward.Item, reward.Once);
    return reward.Item.empty()
               ? backend.ChangeCurrency(reward.Currency, reward.Amount, {reward.Once, {}})
               : backend.Buy(PlayfabManager::StoreCatalogVersion, reward.Item, ZRTCurrency::FA, 0, "", reward.Once);
}
// Repeats the payment every ten seconds until it succeeds, for example because the server is available or the disk has room
// again.
Task<> RetryUntilRewardsPaid() {
    static bool isTrying = false;
    if (std::exchange(isTrying, true)) co_return;
    do co_await RealSeconds(10);
    while (!(co_await Owed::Pay()).AreAllPaid);
    isTrying = false;
}
Task<bool> Send(std::string account, OwedReward reward) {
    const auto answer = co_await PlayfabManager::SendWithRetries([reward] { return RequestReward(reward); }, account);
    if (answer.Error == "NotSignedIn") co_return false; // nobody is signed in, or another account is
    // These errors are final: the user owns the item already, the server does not sell it for real money, or it knows of no such
    // match. The reward is removed.
    const bool isVain = answer.Error == "AlreadyOwned" || answer.Error == "PurchasingUnavailable" || answer.Error == "NotPlayed";
    if (!answer && !isVain) {
        DebugUtils::Error("Still owed: " + reward.Item + reward.Currency + ", " + answer.Message);
        RetryUntilRewardsPaid();
        co_return false;
    }
    auto left = LoadOwedRewards(account);
    std::erase_if(left, [&](const OwedReward& other) { return other.Once == reward.Once; });
    SaveOwedRewards(account, left);
    if (!answer) co_return false;
    Tavmo::Framework::PlatformServices::Currency::CurrencyUpdatedSignal::OnCurrencyUpdated.Dispatch();
    if (const auto* item = Catalog::Find(reward.Item)) Catalog::CatalogItemPurchased.Dispatch(CatalogItem(*item));
    co_return true;
}
// If the same reward is already being requested, returns the task of that request.
Task<bool> RequestRewardOnce(const OwedReward& reward) {
    static std::map<std::string, Task<bool>> sent;
    auto& task = sent[reward.Once];
    if (task.IsDone()) task = Send(LastAccountId(), reward);
    return task;
}
void EnsureIdempotencyKey(OwedReward& reward) {
    if (reward.Once.empty()) reward.Once = Md5(RandomBytes(16));
}
} // namespace

void Owed::Add(OwedReward reward, std::string account) {
    if (account.empty()) account = LastAccountId();
    EnsureIdempotencyKey(reward);
    auto rewards = LoadOwedRewards(account);
    if (!std::ranges::count(rewards, reward.Once, &OwedReward::Once)) rewards.push_back(std::move(reward));
    SaveOwedRewards(account, rewards);
    Preferences::Flush();
}
Task<bool> Owed::AddAndPay(OwedReward reward) {
    EnsureIdempotencyKey(reward);
    Add(reward);
    return RequestRewardOnce(reward);
}
bool Owed::Has(const std::string& once) {
    const auto rewards = LoadOwedRewards(LastAccountId());
    return std::ranges::count(rewards, once, &OwedReward::Once) > 0;
}
Task<Owed::OwedRewardsPayoutResult> Owed::Pay(std::string teller) {
    std::vector<std::pair<int, Task<bool>>> sent;
    for (const OwedReward& reward : LoadOwedRewards(LastAccountId()))
        if (reward.Teller == teller) sent.emplace_back(reward.Amount, RequestRewardOnce(reward));
    OwedRewardsPayoutResult paid;
    for (const auto& [amount, task] : sent) {
        const bool isPaid = co_await task;
        paid.AreAllPaid = paid.AreAllPaid && isPaid;
        if (isPaid) paid.Amount += amount;
    }
    co_return paid;
}
