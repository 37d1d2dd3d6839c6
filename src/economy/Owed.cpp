#include "economy/Owed.h"
#include "economy/Catalog.h"
#include "economy/ZRTCurrency.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

using namespace Tavmo::Framework::PlatformServices;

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
// Payments that the account has not answered yet, by idempotency key, and the accounts that pay
std::map<std::string, std::string>& PaymentsUnderWay() {
    static std::map<std::string, std::string> payments;
    return payments;
}

// Nobody knows whether the account has taken this payment. The user keeps what he has paid for, or gets his money back.
Reply<> SettlePayment(std::string account, OwedReward payment) {
    // Meanwhile the user may repeat the payment, or pay for something that replaces what it was for.
    const Answer<Nothing> later{{}, "Unavailable", "the user is paying"};
    const auto mustWait = [&] {
        return PlayfabManager::PlayfabId != account || !PaymentsUnderWay().empty() || !Owed::Has(payment.Once);
    };
    if (!payment.Bought.empty()) {
        const auto data = PlatformServices::Current<IUserDataService>();
        if (!data || !data->HasFetched()) co_return Answer<Nothing>{{}, "Unavailable", "the player's data are not loaded yet"};
        co_await data->ResendFailedSaves(payment.Bought); // if the user has chosen something else since, that counts
        std::vector<std::string> keys;
        Texts before;
        for (const auto& [key, text] : payment.Bought) {
            keys.push_back(key);
            before[key] = data->GetUserData(key);
        }
        const auto answer = co_await Service<Backend>().UserData(keys);
        if (!answer) co_return Answer<Nothing>{{}, answer.Error, answer.Message};
        if (mustWait()) co_return later;
        const auto isUnchanged = [&](const auto& own) { return data->GetUserData(own.first) == own.second; };
        if (answer.Value == payment.Bought && std::ranges::all_of(before, isUnchanged)) {
            data->ResendDataSavedWithPayment(payment.Bought);
            co_return Answer<Nothing>{{}, "AlreadyOwned", "he has what he has paid for"};
        }
    }
    // If the account has not taken the money yet, it does so now, because it accepts the key only once.
    const auto taken = co_await Service<Backend>().ChangeCurrency(payment.Currency, -payment.Amount, {payment.Fee, {}});
    if (!taken) co_return taken;
    if (mustWait()) co_return later;
    payment.Fee.clear(); // from now on it is a reward like any other
    RemoveReward(account, payment.Once);
    Owed::Add(payment, account);
    co_return co_await Service<Backend>().ChangeCurrency(payment.Currency, payment.Amount, {payment.Once, {}});
}
// Reads the reward again for each request, because a payment becomes a reward if the user gets his money back.
Reply<> RequestReward(const std::string& account, const std::string& once) {
    const auto rewards = LoadOwedRewards(account);
    const auto reward = std::ranges::find(rewards, once, &OwedReward::Once);
    if (reward == rewards.end()) return ServiceRequestQueue::ReplyWithError<Nothing>("AlreadyOwned", "it is settled");
    if (!reward->Fee.empty()) return SettlePayment(account, *reward);
    Backend& backend = Service<Backend>();
    if (reward->IsBought) return backend.DeliverPurchase(reward->Item, once);
    return reward->Item.empty() ? backend.ChangeCurrency(reward->Currency, reward->Amount, {once, {}})
                                : backend.Buy(PlayfabManager::StoreCatalogVersion, reward->Item, ZRTCurrency::FA, 0, "", once);
}
// Repeats the payment every five seconds until it succeeds, for example because the server is available or the disk has room
// again.
Task<> RetryUntilRewardsPaid() {
    static bool isTrying = false;
    if (std::exchange(isTrying, true)) co_return;
    do co_await RealSeconds(5);
    while (!(co_await Owed::Pay()).AreAllPaid);
    isTrying = false;
}
Task<bool> Send(std::string account, OwedReward reward) {
    const auto answer =
        co_await PlayfabManager::SendWithRetries([account, once = reward.Once] { return RequestReward(account, once); }, account);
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
    Currency::CurrencyUpdatedSignal::OnCurrencyUpdated.Dispatch();
    if (!answer) co_return false;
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
std::string KeyOfReturnedPayment(const std::string& payment) { return "Returned " + payment; }
void EnsureIdempotencyKey(OwedReward& reward) {
    if (reward.Once.empty()) reward.Once = reward.Fee.empty() ? Md5(RandomBytes(16)) : KeyOfReturnedPayment(reward.Fee);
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
        if (!reward.Fee.empty() && !PaymentsUnderWay().empty())
            paid.AreAllPaid = false; // this payment may be under way, or the other one replaces what it was for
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

PaymentKeyAndUserData Owed::BeginPayment(const std::string& currency, int amount, const Texts& bought) {
    const std::string account = LastAccountId();
    // If the user tries again, the payment without an answer is repeated, so that he need not have the money twice. He may have
    // chosen something slightly different, such as another ground, so only the names of the data are compared.
    const auto isSame = [&](const OwedReward& payment) {
        return !payment.Fee.empty() && payment.Currency == currency && payment.Amount == amount &&
               std::ranges::equal(payment.Bought, bought, {}, &Texts::value_type::first, &Texts::value_type::first) &&
               !PaymentsUnderWay().contains(payment.Fee);
    };
    const auto rewards = LoadOwedRewards(account);
    const auto earlier = std::ranges::find_if(rewards, isSame);
    const PaymentKeyAndUserData payment = earlier == rewards.end() ? PaymentKeyAndUserData{Md5(RandomBytes(16)), bought}
                                                                   : PaymentKeyAndUserData{earlier->Fee, earlier->Bought};
    PaymentsUnderWay()[payment.IdempotencyKey] = account;
    Add({.Currency = currency, .Amount = amount, .Fee = payment.IdempotencyKey, .Bought = payment.UserData}, account);
    return payment;
}
void Owed::EndPayment(const PaymentKeyAndUserData& payment, const std::string& error, const std::function<void()>& callback) {
    {
        const PlayfabManager::ImmediateSaving saving;
        callback();
    }
    const auto ended = PaymentsUnderWay().extract(payment.IdempotencyKey);
    if (error.empty() || error == "InsufficientFunds")
        return RemoveReward(ended.mapped(), KeyOfReturnedPayment(payment.IdempotencyKey));
    RetryUntilRewardsPaid();
    if (!payment.UserData.empty())
        Pay(); // at once, because the user may have what he has paid for. A fee leaves him time to try again.
}
