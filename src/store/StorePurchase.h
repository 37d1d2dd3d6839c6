// The one way in which the store sells: the player is asked, pays and is told. One purchase at a time: a second press meanwhile
// does nothing.
#pragma once

namespace StorePurchase {
struct Order {
    std::string Id, Currency; // "GC", "PC" or "RM"
    int Price = 0;
    bool PaysOut = false;              // coins or cash come in: the header's counters wait until they fly there
    std::function<void()> Bought = {}; // before the player is told
    std::function<void()> Closed = {}; // he has read it
    std::string Note = {};             // what he should know before he pays
    std::string Question = "Do you want to buy this item?";
    bool IsShown = false; // what he bought comes on the screen at once: no words before it
};
void Begin(Order order);
void Ask(const Order& order, std::function<void()> pay); // the question alone, for pages that pay and tell in a way of their own
bool IsUnderWay();

bool SellsCash();       // for real money
void TellWhereCashIs(); // where nobody does
void TellFailure(std::function<void()> closed = {});
void Say(const char* title, const char* text, std::function<void()> closed = {});
void FreezeCounters(bool areFrozen);
std::string PriceText(std::string_view id, const std::string& currency, int price);
} // namespace StorePurchase
