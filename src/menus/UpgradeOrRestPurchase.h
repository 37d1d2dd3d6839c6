// Pays coins for upgrading or resting players of the squad.
#pragma once

class UpgradeOrRestPurchase {
public:
    int Coins = 0;
    std::map<std::string, int> Values; // preferences that are set once the purchase is paid
    int Rested = 0;                    // id of the player whose fatigue the purchase ends, or 0

    // Pays for the purchase and applies it. `done` is called in any case, with false if the purchase was not paid.
    void PayAndApply(std::function<void(bool)> done) const;
    // Older versions of the game saved a purchase until it was complete. If there is one, the user gets its coins back.
    static void ReturnCoinsOfSavedPurchase();

private:
    void Apply() const;
};
