// Rewards and purchases that the account has not received yet. Each is saved on the device before the request to the server, and
// removed after the answer. The server accepts each idempotency key only once. So the user gets a reward exactly once, even if
// the game is killed at any moment.
#pragma once

struct OwedReward {
    std::string Once = {}; // the idempotency key; chosen by `Owed` if left empty
    std::string Item = {}; // id of a catalogue item; if it is empty, the reward is `Amount` of `Currency`
    std::string Currency = {};
    int Amount = 0;        // negative for a fee that the user owes, and for which the game does not wait
    bool IsBought = false; // whether the item was bought for real money
    // The part of the game that pays this reward and shows it to the user. Rewards without one are paid by the main menu at the
    // latest.
    std::string Teller = {};
    std::string Fee = {}; // the idempotency key of the payment, if the reward is a fee that the user gets back
    // What the payment writes into the account. If the account has it, the fee is not returned.
    std::map<std::string, std::string> Bought = {};
};

namespace Owed {
// If `account` is empty, the account that signed in last gets the reward. The reward is on the disk when the function returns.
void Add(OwedReward reward, std::string account = "");
// Saves the reward and requests it from the server at once. The result is false if the account has not received it yet.
Task<bool> AddAndPay(OwedReward reward);
bool Has(const std::string& once); // true while the reward with this idempotency key is unpaid

struct OwedRewardsPayoutResult {
    bool AreAllPaid = true;
    int Amount = 0; // sum of all amounts that were paid
};
Task<OwedRewardsPayoutResult> Pay(std::string teller = "");

// A fee changes nothing in the account but the balance. What it pays for is stored by the callback of the payment. So the fee is
// owed to the user until then: if the game is killed or the answer is lost, he gets it back.
std::string BeginFee(const std::string& currency, int amount); // returns the payment's idempotency key
// Calls `storePurchase`. What it saves reaches the disk together with the end of the debt.
void EndFee(const std::string& idempotencyKey, const std::string& error, const std::function<void()>& storePurchase);

// Saves a payment with `Bought` before it is sent. While the game runs, the caller finds out what becomes of it, and calls
// `EndPayment`. If the game is closed before, the next start looks into the account.
void BeginPayment(OwedReward payment, const std::string& account);
enum class PaymentResult {
    Settled,  // the user has what he has paid for, or has paid nothing
    Returned, // he has chosen something else meanwhile, so he gets his money back
    Unknown   // the account tells at the next sign-in
};
void EndPayment(const std::string& idempotencyKey, const std::string& account, PaymentResult result);
} // namespace Owed
