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

DESCRIBE(OwedReward, Once, Item, Currency, Amount, IsBought, Teller, Fee, Bought)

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
void RemoveReward(const std::string& account, const std::string& once) {
    auto rewards = LoadOwedRewards(account);
    std::erase_if(rewards, [&](const OwedReward& reward) { return reward.Once == once; });
    SaveOwedRewards(account, rewards);
}

// Nobody knows whether the account has taken the fee. If not, it takes it now, because it accepts the key only once.
Reply<> ReturnFee(OwedReward reward) {
    const std::string account = PlayfabManager::PlayfabId;
    if (!reward.Bought.empty()) {
        // The device's copy also has the changes that the account has not received yet.
        if (!PlatformServices::HasLoadedUserData())
            co_return Answer<Nothing>{{}, "Unavailable", "the player's data are not loaded yet"};
        const auto has = [](const auto& bought) { return PlatformServices::UserDataText(bought.first) == bought.second; };
        if (std::ranges::all_of(reward.Bought, has)) co_return Answer<Nothing>{{}, "AlreadyOwned", "he has what he has paid for"};
    }
    const auto taken = co_await Service<Backend>().ChangeCurrency(reward.Currency, -reward.Amount, {reward.Fee, {}});
    if (!taken) co_return taken;
    if (PlayfabManager::PlayfabId != account) co_return Answer<Nothing>{{}, "NotSignedIn", "another player's account is open"};
    co_return co_await Service<Backend>().ChangeCurrency(reward.Currency, reward.Amount, {reward.Once, {}});
}
Reply<> RequestReward(const OwedReward& reward) {
    Backend& backend = Service<Backend>();
    if (!reward.Fee.empty()) return ReturnFee(reward);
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
    // These errors are final: the user owns the item already, the server does not sell it for real money, or the balance is too
    // small for a fee. The reward is removed. "NotPlayed" is not final: if the server was away when the match began, the next
    // search for an opponent counts in its place.
    const bool isVain =
        answer.Error == "AlreadyOwned" || answer.Error == "PurchasingUnavailable" || answer.Error == "InsufficientFunds";
    if (!answer && !isVain) {
        DebugUtils::Error("Still owed: " + reward.Item + reward.Currency + ", " + answer.Message);
        RetryUntilRewardsPaid();
        co_return false;
    }
    RemoveReward(account, reward.Once);
    if (!answer) co_return false;
    Tavmo::Framework::PlatformServices::Currency::CurrencyUpdatedSignal::OnCurrencyUpdated.Dispatch();
    if (const auto* item = Catalog::Find(reward.Item)) Catalog::CatalogItemPurchased.Dispatch(CatalogItem(*item));
    co_return true;
}
std::map<std::string, Task<bool>>& Requests() { // the latest request for each reward, by idempotency key
    static std::map<std::string, Task<bool>> requests;
    return requests;
}
// If the same reward is already being requested, returns the task of that request.
Task<bool> RequestRewardOnce(const OwedReward& reward) {
    auto& task = Requests()[reward.Once];
    if (task.IsDone()) task = Send(LastAccountId(), reward);
    return task;
}
std::string KeyOfReturnedFee(const std::string& fee) { return "Returned " + fee; }
void EnsureIdempotencyKey(OwedReward& reward) {
    if (reward.Once.empty()) reward.Once = reward.Fee.empty() ? Md5(RandomBytes(16)) : KeyOfReturnedFee(reward.Fee);
}
// Fees whose payment is not complete: the accounts that pay them, by idempotency key.
std::map<std::string, std::string>& FeesBeingPaid() {
    static std::map<std::string, std::string> fees;
    return fees;
}
// Older versions of the game saved the idempotency key of a fee until its purchase was complete, and repeated it with the next
// payment. The name of the preference is "Fee_", then perhaps an item, "GC_150_" and the account.
void OweFeesOfOlderGame(const std::string& account) {
    for (const std::string& name : Preferences::NamesWithPrefix("Fee_")) {
        const size_t end = name.rfind('_'), amount = name.rfind('_', end - 1);
        if (name.substr(end + 1) != account || amount < 6) continue;
        Owed::Add({.Currency = name.substr(amount - 2, 2),
                   .Amount = std::atoi(name.c_str() + amount + 1),
                   .Fee = Preferences::Get(name, "")},
                  account);
        Preferences::Delete(name);
    }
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
    OweFeesOfOlderGame(LastAccountId());
    std::vector<std::pair<int, Task<bool>>> sent;
    OwedRewardsPayoutResult paid;
    for (const OwedReward& reward : LoadOwedRewards(LastAccountId())) {
        if (reward.Teller != teller) continue;
        if (FeesBeingPaid().contains(reward.Fee))
            paid.AreAllPaid = false; // it may still have to be returned
        else
            sent.emplace_back(reward.Amount, RequestRewardOnce(reward));
    }
    for (const auto& [amount, task] : sent) {
        const bool isPaid = co_await task;
        paid.AreAllPaid = paid.AreAllPaid && isPaid;
        if (isPaid) paid.Amount += amount;
    }
    co_return paid;
}

std::string Owed::BeginFee(const std::string& currency, int amount) {
    const std::string account = LastAccountId();
    // If the user tries again at once, the payment without an answer is repeated, so that he need not have the fee twice.
    const auto rewards = LoadOwedRewards(account);
    const auto unanswered = std::ranges::find_if(rewards, [&](const OwedReward& reward) {
        return !reward.Fee.empty() && reward.Bought.empty() && reward.Currency == currency && reward.Amount == amount &&
               !FeesBeingPaid().contains(reward.Fee) && !Requests().contains(reward.Once);
    });
    const std::string key = unanswered == rewards.end() ? Md5(RandomBytes(16)) : unanswered->Fee;
    FeesBeingPaid()[key] = account;
    Add({.Currency = currency, .Amount = amount, .Fee = key}, account);
    return key;
}
void Owed::EndFee(const std::string& idempotencyKey, const std::string& error, const std::function<void()>& storePurchase) {
    {
        const PlayfabManager::ImmediateSaving saving;
        storePurchase();
    }
    const auto fee = FeesBeingPaid().extract(idempotencyKey);
    if (error.empty() || error == "InsufficientFunds")
        RemoveReward(fee.mapped(), KeyOfReturnedFee(idempotencyKey));
    else
        RetryUntilRewardsPaid();
}
void Owed::BeginPayment(OwedReward payment, const std::string& account) {
    FeesBeingPaid()[payment.Fee] = account;
    Add(std::move(payment), account);
}
void Owed::EndPayment(const std::string& idempotencyKey, const std::string& account, PaymentResult result) {
    FeesBeingPaid().erase(idempotencyKey);
    auto rewards = LoadOwedRewards(account);
    const auto payment = std::ranges::find(rewards, idempotencyKey, &OwedReward::Fee);
    if (payment == rewards.end() || result == PaymentResult::Unknown) return;
    result == PaymentResult::Returned ? payment->Bought.clear() : void(rewards.erase(payment));
    SaveOwedRewards(account, rewards);
    if (result == PaymentResult::Returned) Pay();
}
