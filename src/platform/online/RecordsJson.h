// Converts records of accounts to JSON and back, for requests between devices and servers. Include this header only in source
// files that need it, because it includes the whole JSON library.
#pragma once
#include <nlohmann/json.hpp>

#include "platform/accounts/Records.h"
#include "platform/core/JsonText.h"
#include "platform/storage/Storage.h"

namespace nlohmann {
template <class T> struct adl_serializer<std::optional<T>> {
    static void to_json(json& to, const std::optional<T>& value) { to = value ? json(*value) : json(nullptr); }
    static void from_json(const json& from, std::optional<T>& value) {
        value = from.is_null() ? std::nullopt : std::optional<T>(from.get<T>());
    }
};
} // namespace nlohmann
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(CatalogueBundle, BundledItems, BundledVirtualCurrencies)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(CatalogueRecord, ItemId, ItemClass, DisplayName, Description, CustomData,
                                   VirtualCurrencyPrices, Bundle, Uses)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(OwnedItem, ItemId, ItemInstanceId, ItemClass, DisplayName, CatalogVersion, BundleParent,
                                   RemainingUses)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Belongings, Items, Currencies)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Rank, PlayerId, DisplayName, Value, Position)

namespace Online {
// Writes JSON as text and compresses it if it is long, because a message may have at most a megabyte. JSON never begins with a
// zero byte, so that byte marks compressed text.
inline std::string SerializeAndCompressJson(const nlohmann::json& json) {
    std::string text = json.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    return text.size() < 1000 ? text : std::string(1, '\0') + Deflate(text);
}
// Reads what `SerializeAndCompressJson` has written. Text that is longer, is nested deeper or has more values than allowed gives
// a discarded value, and decompression stops at the limit, so that a small message can neither fill the memory nor take long.
inline nlohmann::json DecompressAndParseJson(std::string_view bytes, size_t longest = 64 << 20, int deepest = 100,
                                             size_t mostCommas = SIZE_MAX) {
    const auto text = bytes.starts_with('\0') ? Inflate(bytes.substr(1), longest) : std::optional<std::string>(bytes);
    if (!text || IsJsonTooComplex(*text, deepest, mostCommas)) return nlohmann::json::value_t::discarded;
    return nlohmann::json::parse(*text, nullptr, false);
}
} // namespace Online
