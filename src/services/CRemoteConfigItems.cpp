/*
 * Keeps the list of fees and rewards that arrives as JSON, and finds entries in it. Until
 * `InitializeRemoteItems` has succeeded once, both lookups return null. `GetItemData` searches for
 * the name of an enum value, while `FindItemForOvers` also accepts a name with `*` in place of the
 * number of overs. Both return pointers into the static list, which become invalid when a new list
 * is loaded, so callers should not keep them.
 */
#include "services/CRemoteConfigItems.h"
#include <charconv>

#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/core/NamedEnum.h"

std::vector<CItemData> CRemoteConfigItems::m_ItemDataList;

void CRemoteConfigItems::InitializeRemoteItems(std::string_view items) {
    if (items.empty()) return;
    // Reads into a separate list, so that a text with errors leaves the previous items in use.
    std::vector<CItemData> read;
    std::string error;
    if (ReadJson(items, read, &error)) {
        m_ItemDataList = std::move(read);
        for (const CItemData& item : m_ItemDataList) // the enum need not list newer items, such as the fee of a new mode
            if (!EnumMemberNamed<eRemoteItemType>(item.ItemName))
                Types::AddEnumMember(typeid(eRemoteItemType), item.ItemName, Types::HashedValue(item.ItemName));
        DebugUtils::Log("InitializeRemoteItems :" + std::to_string(m_ItemDataList.size()) + " fees and rewards");
    } else
        DebugUtils::Error("The remote items cannot be read: " + error);
}
// The enum value's name is the key: it must equal `ItemName` exactly, and the first of several
// equal names wins. The result is null if the item is missing.
const CItemData* CRemoteConfigItems::GetItemData(eRemoteItemType type) {
    const std::string name = NameOf(type);
    DebugUtils::Log("Get Item Data :" + name);
    const auto found = std::ranges::find(m_ItemDataList, name, &CItemData::ItemName);
    return found == m_ItemDataList.end() ? nullptr : &*found;
}
// An exact match of `name` wins at once. Otherwise the item with the greatest number of overs up
// to `overs` is chosen, or the smallest number above it if there is none. With items for 2, 5, 10,
// 20 and 50 overs, 15 gives the item for 10, and 1 gives the item for 2. Null means that no item
// fits.
const CItemData* CRemoteConfigItems::FindItemForOvers(std::string_view name, int overs) {
    // Without `*`, `star` is the length of the name, and the `std::min` in the next line keeps
    // `substr` from throwing. `QUICKMATCH_*_OVER_FEE` has it at 11 and is split into `QUICKMATCH_`
    // and `_OVER_FEE`.
    const size_t star = std::min(name.find('*'), name.size());
    const auto before = name.substr(0, star), after = name.substr(std::min(star + 1, name.size()));
    const CItemData* best = nullptr;
    int longest = 0;
    for (const auto& item : m_ItemDataList) {
        if (item.ItemName == name) return &item;
        if (star == name.size() || !item.ItemName.starts_with(before)) continue;
        int length = 0;
        const char* end = item.ItemName.data() + item.ItemName.size();
        // The item's name has at least `star` characters here, because it starts with `before`.
        // From `QUICKMATCH_10_OVER_FEE` this reads 10 and leaves `_OVER_FEE`, which fits. In
        // `QUICKMATCH_10_OVER_FEE_PRO` the rest is longer, so the item is skipped, as it is if
        // there is no number or one too large for an `int`.
        const auto [rest, error] = std::from_chars(item.ItemName.data() + star, end, length);
        if (error != std::errc() || std::string_view(rest, end) != after) continue;
        // A number up to `overs` replaces a smaller one or one above `overs`; a number above
        // `overs` only replaces a greater one. For 7 overs and the order 20, 5, 2, the first match
        // 20 is replaced by 5, and 2 does not replace 5.
        const bool isBetter = length <= overs ? longest > overs || length > longest : longest > overs && length < longest;
        // The first match is taken in any case, because `longest` is still 0 and does not belong
        // to an item.
        if (best && !isBetter) continue;
        best = &item;
        longest = length;
    }
    return best;
}

// `GetItemData` compares the enum's names below with `ItemName` letter by letter, so their
// spelling, including `LOOSE`, has to agree with the data.
DESCRIBE(CItemData, ItemName, GameCurrencyValue, PremiumCurrencyValue, RewardID)
DESCRIBE_ENUM(eRemoteItemType, ITEM_5_OVER_MATCHOFTHEDAY_FEE, ITEM_10_OVER_MATCHOFTHEDAY_FEE, ITEM_20_OVER_MATCHOFTHEDAY_FEE,
              QUICKMATCH_2_OVER_FEE, QUICKMATCH_2_OVER_WIN_REWARD, QUICKMATCH_2_OVER_LOOSE_REWARD, QUICKMATCH_5_OVER_FEE,
              QUICKMATCH_5_OVER_WIN_REWARD, QUICKMATCH_5_OVER_LOOSE_REWARD, QUICKMATCH_10_OVER_FEE, QUICKMATCH_10_OVER_WIN_REWARD,
              QUICKMATCH_10_OVER_LOOSE_REWARD, QUICKMATCH_20_OVER_FEE, QUICKMATCH_20_OVER_WIN_REWARD,
              QUICKMATCH_20_OVER_LOOSE_REWARD, QUICKMATCH_50_OVER_FEE, QUICKMATCH_50_OVER_WIN_REWARD,
              QUICKMATCH_50_OVER_LOOSE_REWARD, TR_2_QUALIFIER_FEE, TR_2_SEMI_FEE, TR_2_FINAL_FEE, TR_5_QUALIFIER_FEE,
              TR_5_SEMI_FEE, TR_5_FINAL_FEE, TR_10_QUALIFIER_FEE, TR_10_SEMI_FEE, TR_10_FINAL_FEE, TR_20_QUALIFIER_FEE,
              TR_20_SEMI_FEE, TR_20_FINAL_FEE, TR_50_QUALIFIER_FEE, TR_50_SEMI_FEE, TR_50_FINAL_FEE, TI_2_QUALIFIER_FEE,
              TI_2_SEMI_FEE, TI_2_FINAL_FEE, TI_5_QUALIFIER_FEE, TI_5_SEMI_FEE, TI_5_FINAL_FEE, TI_10_QUALIFIER_FEE,
              TI_10_SEMI_FEE, TI_10_FINAL_FEE, TI_20_QUALIFIER_FEE, TI_20_SEMI_FEE, TI_20_FINAL_FEE, TI_50_QUALIFIER_FEE,
              TI_50_SEMI_FEE, TI_50_FINAL_FEE, WC_2019_REWARD_2, WC_2019_REWARD_5, WC_2019_REWARD_10, WC_2019_REWARD_20,
              WC_2019_REWARD_50, WC_2016_REWARD_2, WC_2016_REWARD_5, WC_2016_REWARD_10, WC_2016_REWARD_20, WC_2016_REWARD_50,
              WC_2013_REWARD_2, WC_2013_REWARD_5, WC_2013_REWARD_10, WC_2013_REWARD_20, WC_2013_REWARD_50, WC_2022_REWARD_2,
              WC_2022_REWARD_5, WC_2022_REWARD_10, WC_2022_REWARD_20, WC_2022_REWARD_50, FC_REWARD_2, FC_REWARD_5, FC_REWARD_10,
              FC_REWARD_20, FC_REWARD_50, SUPEROVER_FLASHBACK_WIN_REWARD, SUPEROVER_CUSTOM_WIN_REWARD,
              QUICKMATCH_2_OVER_FEE_ROOKIE, QUICKMATCH_2_OVER_FEE_PRO, QUICKMATCH_2_OVER_FEE_LEGEND, QUICKMATCH_5_OVER_FEE_ROOKIE,
              QUICKMATCH_5_OVER_FEE_PRO, QUICKMATCH_5_OVER_FEE_LEGEND, QUICKMATCH_10_OVER_FEE_ROOKIE, QUICKMATCH_10_OVER_FEE_PRO,
              QUICKMATCH_10_OVER_FEE_LEGEND, QUICKMATCH_20_OVER_FEE_ROOKIE, QUICKMATCH_20_OVER_FEE_PRO,
              QUICKMATCH_20_OVER_FEE_LEGEND, QUICKMATCH_50_OVER_FEE_ROOKIE, QUICKMATCH_50_OVER_FEE_PRO,
              QUICKMATCH_50_OVER_FEE_LEGEND, QUICKMATCH_2_OVER_WIN_REWARD_ROOKIE, QUICKMATCH_2_OVER_LOOSE_REWARD_ROOKIE,
              QUICKMATCH_2_OVER_WIN_REWARD_PRO, QUICKMATCH_2_OVER_LOOSE_REWARD_PRO, QUICKMATCH_2_OVER_WIN_REWARD_LEGEND,
              QUICKMATCH_2_OVER_LOOSE_REWARD_LEGEND, QUICKMATCH_5_OVER_WIN_REWARD_ROOKIE, QUICKMATCH_5_OVER_LOOSE_REWARD_ROOKIE,
              QUICKMATCH_5_OVER_WIN_REWARD_PRO, QUICKMATCH_5_OVER_LOOSE_REWARD_PRO, QUICKMATCH_5_OVER_WIN_REWARD_LEGEND,
              QUICKMATCH_5_OVER_LOOSE_REWARD_LEGEND, QUICKMATCH_10_OVER_WIN_REWARD_ROOKIE, QUICKMATCH_10_OVER_LOOSE_REWARD_ROOKIE,
              QUICKMATCH_10_OVER_WIN_REWARD_PRO, QUICKMATCH_10_OVER_LOOSE_REWARD_PRO, QUICKMATCH_10_OVER_WIN_REWARD_LEGEND,
              QUICKMATCH_10_OVER_LOOSE_REWARD_LEGEND, QUICKMATCH_20_OVER_WIN_REWARD_ROOKIE,
              QUICKMATCH_20_OVER_LOOSE_REWARD_ROOKIE, QUICKMATCH_20_OVER_WIN_REWARD_PRO, QUICKMATCH_20_OVER_LOOSE_REWARD_PRO,
              QUICKMATCH_20_OVER_WIN_REWARD_LEGEND, QUICKMATCH_20_OVER_LOOSE_REWARD_LEGEND, QUICKMATCH_50_OVER_WIN_REWARD_ROOKIE,
              QUICKMATCH_50_OVER_LOOSE_REWARD_ROOKIE, QUICKMATCH_50_OVER_WIN_REWARD_PRO, QUICKMATCH_50_OVER_LOOSE_REWARD_PRO,
              QUICKMATCH_50_OVER_WIN_REWARD_LEGEND, QUICKMATCH_50_OVER_LOOSE_REWARD_LEGEND, ITEM_2_OVER_MATCHOFTHEDAY_FEE,
              VPL_2_OVER_REWARD, VPL_5_OVER_REWARD, VPL_10_OVER_REWARD, VPL_20_OVER_REWARD, ITEM_VPL_MULTIPLAYER_FEE,
              ITEM_VPL_MULTIPLAYER_REWARD, ITEM_VPL_MULTIPLAYER_SE_REWARD, ITEM_VPL_MULTIPLAYER_DRAW_PRIMARY_REWARD,
              ITEM_VPL_MULTIPLAYER_DRAW_SECONDARY_REWARD, TESTMATCH_5_OVER_FEE, TESTMATCH_5_OVER_WIN_REWARD,
              TESTMATCH_5_OVER_LOOSE_REWARD, TESTMATCH_10_OVER_FEE, TESTMATCH_10_OVER_WIN_REWARD, TESTMATCH_10_OVER_LOOSE_REWARD,
              TESTMATCH_15_OVER_FEE, TESTMATCH_15_OVER_WIN_REWARD, TESTMATCH_15_OVER_LOOSE_REWARD, TESTMATCH_50_OVER_FEE,
              TESTMATCH_50_OVER_WIN_REWARD, TESTMATCH_50_OVER_LOOSE_REWARD, TESTMATCH_90_OVER_FEE, TESTMATCH_90_OVER_WIN_REWARD,
              TESTMATCH_90_OVER_LOOSE_REWARD)
