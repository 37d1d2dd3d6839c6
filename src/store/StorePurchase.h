// Every purchase in the store: the user confirms, pays, and sees the result.
#pragma once

namespace StorePurchase {
struct Order {
    std::string Id, Currency; // `Currency` is "GC" (coins), "PC" (cash) or "RM" (real money)
    int Price = 0;
    bool IsCurrencyPack = false;                // coins or cash: the displayed balance changes only when their animation begins
    std::function<void()> OnBought = {};        // called after the payment, before the user sees a message
    std::function<void()> OnMessageClosed = {}; // called when the user has closed the message
    std::string HintInConfirmationDialog = {};  // shown after `ConfirmationQuestion` in the same dialog
    std::string ConfirmationQuestion = "Do you want to buy this item?";
    // For pages that show the bought item themselves: they need no message about the success.
    bool ShouldSkipSuccessMessage = false;
    bool IsRental = false; // the price is that of a rental
};
void StartPurchase(Order order);
// Only asks the user for confirmation, for pages that handle payment and result themselves. `pay` is not called if the server has
// changed the price since the question was asked.
void AskForConfirmation(const Order& order, std::function<void()> pay);

bool IsCashForSale();       // true if cash can be bought for real money
void ExplainHowToWinCash(); // a message for devices on which no cash is sold
void ShowPurchaseFailure(std::function<void()> closed = {});
void ShowMessage(const char* title, const char* text, std::function<void()> closed = {});
void FreezeDisplayedBalances(bool areFrozen);
std::string PriceText(std::string_view id, const std::string& currency, int price);
} // namespace StorePurchase
