// Rewards and purchases that the account has not received yet. Each is saved on the device before the request to the server, and
// removed after the answer. The server accepts each idempotency key only once. So the user gets a reward exactly once, even if
// the game is killed at any moment.
#pragma once
#include "platform/services/Backend.h"

struct OwedReward {
    std::string Once = {}; // the idempotency key; chosen by `Owed` if left empty
    std::string Item = {}; // id of a catalogue item; if it is empty, the reward is `Amount` of `Currency`
    std::string Currency = {};
    int Amount = 0;        // negative if the user owes it, and the game does not wait for the answer: see `AddAndPay`
    bool IsBought = false; // whether the item was bought for real money
    // The part of the game that pays this reward and shows it to the user. Rewards without one are paid by the main menu at the
    // latest.
    std::string Teller = {};
    std::string PaymentKey = {}; // if this is a payment without an answer: its idempotency key
    // What the payment writes into the account. If the account has it, the money is not returned.
    std::map<std::string, std::string> Bought = {};
};

namespace Owed {
// If `account` is empty, the account that signed in last gets the reward. The reward is on the disk when the function returns.
void Add(OwedReward reward, std::string account = "");
// Saves the reward and requests it from the server at once. The result is false if the account has not received it yet. On a full
// disk, what the user owes is forgotten.
Task<bool> AddAndPay(OwedReward reward);
bool Has(const std::string& once);         // true while the reward with this idempotency key is unpaid
int AmountIn(const std::string& currency); // the sum of the unpaid rewards in coins ("GC") or cash ("PC")

struct OwedRewardsPayoutResult {
    bool AreAllPaid = true;
    int Amount = 0; // sum of all amounts that were paid
};
Task<OwedRewardsPayoutResult> Pay(std::string teller = "");

// Pays with the request that `send` makes, and then calls `callback` with the answer. The payment is owed to the user from before
// it is sent until he has what it is for. So he gets that or his money back, even if the answer is lost, he chooses something
// else, or the game is killed.
//
// `bought` is written into the account together with the payment. Without it, `callback` stores on the device what is bought.
Task<> MakePayment(std::string currency, int amount, Texts bought, std::function<Reply<>(const PaymentKeyAndUserData&)> send,
                   std::function<void(const Answer<Nothing>&)> callback);
// Everything that costs coins, cash or real money is requested through this function. On a full disk nothing is paid, because
// what the user gets for it could not be saved; the error is then "NoRoom".
Reply<> SendUnlessDiskIsFull(const std::function<Reply<>()>& send);
} // namespace Owed
