#include "economy/Owed.h"
#include "economy/Catalog.h"
#include "economy/ZRTCurrency.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

using namespace Tavmo::Framework::PlatformServices;

DESCRIBE(OwedReward, Once, Item, Currency, Amount, IsBought, Teller, PaymentKey, Bought)
DESCRIBE_ELEMENT(OwedReward, PaymentKey, "Fee")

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
// While such an object exists, a payment waits for its answer, and no other one is settled: the user may just be repeating that
// one, or paying for something that replaces what it was for.
struct PaymentUnderWay {
    const std::string Key, Account = LastAccountId();
    explicit PaymentUnderWay(std::string key) : Key(std::move(key)) { All().push_back(this); }
    PaymentUnderWay(const PaymentUnderWay&) = delete;
    ~PaymentUnderWay() { std::erase(All(), this); }
    static std::vector<const PaymentUnderWay*>& All() {
        static auto& all = *new std::vector<const PaymentUnderWay*>; // some tasks end after the static variables are destroyed
        return all;
    }
    static bool IsThereOne() { return std::ranges::count(All(), LastAccountId(), &PaymentUnderWay::Account) > 0; }
};

// Nobody knows whether the account has taken this payment. The user keeps what he has paid for, or gets his money back.
Reply<> SettlePayment(std::string account, OwedReward payment) {
    const Answer<Nothing> later{{}, "Unavailable", "this payment cannot be settled now"};
    const auto mustWait = [&] {
        return PlayfabManager::PlayfabId != account || PaymentUnderWay::IsThereOne() || !Owed::Has(payment.Once);
    };
    const auto data = PlatformServices::Current<IUserDataService>();
    if (!payment.Bought.empty() && (!data || !data->HasFetched())) co_return later;
    std::vector<std::string> keys;
    Texts before;
    for (const auto& [key, text] : payment.Bought) {
        keys.push_back(key);
        before[key] = data->GetUserData(key);
    }
    for (const bool isSecondLook : {false, true}) {
        if (isSecondLook) {
            // If the account has not taken the money yet, it does so now. As it accepts the key only once, a request that was
            // still on its way changes nothing any more. But it may have arrived since the first look.
            const auto taken =
                co_await Service<Backend>().ChangeCurrency(payment.Currency, -payment.Amount, {payment.PaymentKey, {}});
            if (!taken) co_return taken;
        }
        if (payment.Bought.empty()) continue;
        co_await data->ResendFailedSaves(payment.Bought); // if the user has chosen something else since, that counts
        const auto answer = co_await Service<Backend>().UserData(keys);
        if (!answer) co_return Answer<Nothing>{{}, answer.Error, answer.Message};
        if (mustWait()) co_return later;
        const auto isUnchanged = [&](const auto& own) { return data->GetUserData(own.first) == own.second; };
        if (answer.Value == payment.Bought && std::ranges::all_of(before, isUnchanged)) {
            data->SetUserData(payment.Bought);
            co_return Answer<Nothing>{{}, "AlreadyOwned", "he has what he has paid for"};
        }
    }
    if (mustWait()) co_return later;
    payment.PaymentKey.clear(); // from now on it is a reward like any other
    payment.Bought.clear();
    RemoveReward(account, payment.Once);
    Owed::Add(payment, account);
    co_return co_await Service<Backend>().ChangeCurrency(payment.Currency, payment.Amount, {payment.Once, {}});
}
// Reads the reward again for each request, because a payment becomes a reward if the user gets his money back.
Reply<> RequestReward(const std::string& account, const std::string& once) {
    const auto rewards = LoadOwedRewards(account);
    const auto reward = std::ranges::find(rewards, once, &OwedReward::Once);
    if (reward == rewards.end()) return ServiceRequestQueue::ReplyWithError<Nothing>("AlreadyOwned", "it is settled");
    if (!reward->PaymentKey.empty()) return SettlePayment(account, *reward);
    Backend& backend = Service<Backend>();
    if (reward->IsBought) return backend.DeliverPurchase(reward->Item, once);
    return reward->Item.empty() ? backend.ChangeCurrency(reward->Currency, reward->Amount, {once, {}})
                                : backend.Buy(PlayfabManager::StoreCatalogVersion, reward->Item, ZRTCurrency::FA, 0, "", once);
}
// Repeats the payment every five seconds until it succeeds, for example because the server is available or the disk has room
// again.
Task<> RetryUntilRewardsPaid() {
    static bool isTrying = false, isAskedAgain = false;
    isAskedAgain = true;
    if (std::exchange(isTrying, true)) co_return;
    do {
        co_await RealSeconds(5);
        isAskedAgain = false; // what is owed from now on may be missing in this round
    } while (!(co_await Owed::Pay()).AreAllPaid || isAskedAgain);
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
    if (reward.Once.empty())
        reward.Once = reward.PaymentKey.empty() ? Md5(RandomBytes(16)) : KeyOfReturnedPayment(reward.PaymentKey);
}
// Older versions of the game saved the idempotency key of a fee until its purchase was complete, and repeated it with the next
// payment. The name of the preference is "Fee_", then perhaps an item, "GC_150_" and the account.
void OweFeesOfOlderGame(const std::string& account) {
    for (const std::string& name : Preferences::NamesWithPrefix("Fee_")) {
        const size_t end = name.rfind('_'), amount = name.rfind('_', end - 1);
        if (name.substr(end + 1) != account || amount < 6) continue;
        Owed::Add({.Currency = name.substr(amount - 2, 2),
                   .Amount = std::atoi(name.c_str() + amount + 1),
                   .PaymentKey = Preferences::Get(name, "")},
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
    if (reward.Amount < 0 && !Preferences::HasLastWriteSucceeded()) { // nobody could return this fee once the game is closed
        RemoveReward(LastAccountId(), reward.Once);
        co_return false;
    }
    co_return co_await RequestRewardOnce(reward);
}
bool Owed::Has(const std::string& once) {
    const auto rewards = LoadOwedRewards(LastAccountId());
    return std::ranges::count(rewards, once, &OwedReward::Once) > 0;
}
int Owed::AmountIn(const std::string& currency) {
    int sum = 0;
    for (const auto& reward : LoadOwedRewards(LastAccountId()))
        if (reward.Currency == currency && reward.PaymentKey.empty()) sum += reward.Amount;
    return sum;
}
Task<Owed::OwedRewardsPayoutResult> Owed::Pay(std::string teller) {
    OweFeesOfOlderGame(LastAccountId());
    std::vector<std::pair<int, Task<bool>>> sent;
    OwedRewardsPayoutResult paid;
    for (const OwedReward& reward : LoadOwedRewards(LastAccountId())) {
        if (reward.Teller != teller) continue;
        if (!reward.PaymentKey.empty() && PaymentUnderWay::IsThereOne())
            paid.AreAllPaid = false;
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

Reply<> Owed::SendUnlessDiskIsFull(const std::function<Reply<>()>& send) {
    const char* tries = "PaymentTries"; // something must change, because only a new write tells whether the disk has room
    Preferences::Set(tries, Preferences::Get(tries, 0) + 1);
    Preferences::Flush();
    if (Preferences::HasLastWriteSucceeded()) return send();
    return ServiceRequestQueue::ReplyWithError<Nothing>("NoRoom", "There is no room left on this device");
}
Task<> Owed::MakePayment(std::string currency, int amount, Texts bought,
                         std::function<Reply<>(const PaymentKeyAndUserData&)> send,
                         std::function<void(const Answer<Nothing>&)> callback) {
    const std::string account = LastAccountId();
    // If the user tries again, the payment without an answer is repeated, so that he need not have the money twice. He may have
    // chosen something slightly different, such as another ground, so only the names of the data are compared.
    const auto isSame = [&](const OwedReward& payment) {
        return !payment.PaymentKey.empty() && payment.Currency == currency && payment.Amount == amount &&
               std::ranges::equal(payment.Bought, bought, {}, &Texts::value_type::first, &Texts::value_type::first) &&
               !std::ranges::count(PaymentUnderWay::All(), payment.PaymentKey, &PaymentUnderWay::Key);
    };
    const auto rewards = LoadOwedRewards(account);
    const auto earlier = std::ranges::find_if(rewards, isSame);
    bool mayBeTaken = earlier != rewards.end();
    const PaymentKeyAndUserData payment = mayBeTaken ? PaymentKeyAndUserData{earlier->PaymentKey, earlier->Bought}
                                                     : PaymentKeyAndUserData{Md5(RandomBytes(16)), bought};
    std::optional<PaymentUnderWay> underWay(std::in_place, payment.IdempotencyKey);

    // An earlier failed save of the same data is repeated first. After the payment, it would undo the purchase. If that takes
    // long, the server is silent, and the payment is not sent: its answer would come when the user no longer waits for it.
    const double start = Time::RealNow();
    if (const auto data = PlatformServices::Current<IUserDataService>(); data && !bought.empty())
        co_await data->ResendFailedSaves(bought);
    Answer<Nothing> answer{{}, "Unavailable", "the service does not answer"};
    if (Time::RealNow() < start + 10) {
        Add({.Currency = currency, .Amount = amount, .PaymentKey = payment.IdempotencyKey, .Bought = payment.UserData}, account);
        answer = co_await SendUnlessDiskIsFull([&] {
            mayBeTaken = true;
            return send(payment);
        });
    }
    PlayfabManager::RecordLastError(answer.Error, answer.Message);

    const bool isRefused = answer.Error == "InsufficientFunds" || answer.Error == "WrongPrice" || answer.Error == "ItemNotFound";
    const bool isOpen = mayBeTaken && !answer && !isRefused;
    if (isOpen) underWay.reset(); // `callback` may try again at once
    {
        const PlayfabManager::ImmediateSaving saving; // what is bought reaches the disk together with the end of the debt
        // An older save that was still on its way may have overwritten in the account what the payment has written there.
        if (const auto data = PlatformServices::Current<IUserDataService>(); data && answer && !bought.empty())
            data->SetUserData(bought);
        callback(answer);
    }
    if (!isOpen) co_return RemoveReward(account, KeyOfReturnedPayment(payment.IdempotencyKey));
    RetryUntilRewardsPaid();
    if (!bought.empty()) Pay(); // at once, because the user may have what he has paid for. A fee leaves him time to try again.
}
