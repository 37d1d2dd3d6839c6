/*
 * Names the fields of `CItemData` for reading it from JSON.
 */
#include "services/CItemData.h"

#include "platform/core/Describe.h"

DESCRIBE(CItemData, ItemName, GameCurrencyValue, PremiumCurrencyValue, RewardID)
