// What the user pays for his players. The order lies on the device from before the payment until its values are in place, so that
// a game that is killed in between finds it again: the coins go once, and what they bought is there.
#pragma once

class SquadOrder {
public:
    int Coins = 0;
    std::map<std::string, int> Values; // preferences that it sets
    int Rested = 0;                    // a player who is fresh again

    // Whether it was paid and delivered; an answer also where there is no account. One order at a time.
    void Place(std::function<void(bool)> done);
    static bool IsUnderWay();
    static void TellNotPaid();  // now: without an answer it is paid and comes later
    static Task<bool> Resume(); // what an earlier run left open; whether it had been paid

    std::string Once; // the payment's name: it counts once, however often it is sent

private:
    static Task<bool> Carry(SquadOrder order, std::string key);
    void Deliver() const;
};
