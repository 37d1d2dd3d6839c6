// What the account still has to get. It lies on the device from before the account is asked until the account has answered, under
// a name that the account pays a single time: a game that is killed at any moment pays once, neither twice nor never.
#pragma once

struct OwedReward {
    std::string Once = {};     // its name; a random one where nothing says better what it is for
    std::string Item = {};     // of the catalogue, or
    std::string Currency = {}; // so much of this
    int Amount = 0;
    bool IsBought = false;   // the item, with real money
    std::string Teller = {}; // who pays it out and tells the player; nobody: the next menu pays at the latest
};

namespace Owed {
void Add(OwedReward reward, std::string account = ""); // of who has signed in last; it is on the disk when this returns
Task<bool> Give(OwedReward reward);                    // adds it and pays it at once; false: it stays owed
bool Has(const std::string& once);                     // not paid yet

struct Paid {
    bool IsAll = true; // nothing is left
    int Amount = 0;    // of currency
};
Task<Paid> Pay(std::string teller = "");
} // namespace Owed
