// Pays coins for upgrading or resting players of the squad. The purchase is saved from before the payment until its effects are
// saved, so that a game that is killed in between can complete it: the user pays once and gets what was bought.
#pragma once

class UpgradeOrRestPurchase {
public:
    int Coins = 0;
    std::map<std::string, int> Values; // preferences that are set once the purchase is paid
    int Rested = 0;                    // id of the player whose fatigue the purchase ends, or 0

    // Pays for the purchase and applies it. `done` is called in any case, with false if the purchase was not paid. Only one
    // purchase can run at a time.
    void PayAndApply(std::function<void(bool)> done);
    static bool IsPending();
    // Tells the user why the purchase was not paid or, without an answer from the server, that it will be completed later.
    static void ShowPaymentProblem();
    static Task<bool> Resume(); // completes a purchase that was open when the game was closed; true if it is paid now

    std::string Once; // the payment's idempotency key: the server takes the coins once, even if the request is sent several times

private:
    static Task<bool> Pay(UpgradeOrRestPurchase order, std::string key);
    void Apply() const;
};
