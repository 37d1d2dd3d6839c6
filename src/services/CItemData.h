#pragma once

struct CItemData { // what a match costs or brings
    std::string ItemName;
    std::optional<int> GameCurrencyValue, PremiumCurrencyValue;
    std::string RewardID; // the catalogue's item
};
