// Rewards and purchases that the account has not received yet. Each is saved on the device before the request to the server, and
// removed after the answer. The server accepts each idempotency key only once. So the user gets a reward exactly once, even if
// the game is killed at any moment.
#pragma once
#include "platform/accounts/Records.h"

struct OwedReward {
    std::string Once = {}; // the idempotency key; chosen by `Owed` if left empty
    std::string Item = {}; // id of a catalogue item; if it is empty, the reward is `Amount` of `Currency`
    std::string Currency = {};
    int Amount = 0;        // negative for a fee that the user owes, and for which the game does not wait
    bool IsBought = false; // whether the item was bought for real money
    // The part of the game that pays this reward and shows it to the user. Rewards without one are paid by the main menu at the
    // latest.
    std::string Teller = {};
    std::string Fee = {}; // the payment's idempotency key, if this is a payment for which the user may get his money back
    // What the payment writes into the account. If the account has it, the money is not returned.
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

// A payment is owed to the user from before it is sent until he has what it is for. So he gets that or his money back, even if
// the answer is lost, he chooses something else, or the game is killed. `bought` is written into the account together with the
// payment. Without it, the payment is a fee, and the callback of `EndPayment` stores on the device what it is for.
PaymentKeyAndUserData BeginPayment(const std::string& currency, int amount, const Texts& bought = {}); // returns what to send
// Calls `callback`. What it saves reaches the disk together with the end of the debt.
void EndPayment(const PaymentKeyAndUserData& payment, const std::string& error, const std::function<void()>& callback);
} // namespace Owed
