/*
 * Converts the store's tabs and their offers between JSON and `m_TabList`. `ReadFromFile` fetches
 * the packaged text and hands it to `ReadFromJSONText`, which replaces the list only after the
 * whole document has been read. `WriteToJson` goes the other way and uses the same keys, so a
 * field that is added or renamed has to be changed in both.
 */
#include "loading/CStoreUIValues.h"

#include "economy/TableTexts.h"
#include "foundation/DebugUtils.h"
#include "foundation/JSON.h"
#include "loading/StorageManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

using namespace TableTexts;

const std::vector<CTabValues>& CStoreUIValues::ReadFromFile(std::string_view) {
    constexpr const char* path = "JSONResources/StoreTabData";
    // The file is looked up first, with either extension, so that a missing one gives a null
    // `text` without a call to `::Load`.
    const auto text = Assets::FindFile("resources/" + std::string(path), ".json .txt") ? ::Load<std::string>(path) : nullptr;
    DebugUtils::Log(text ? std::string(path) + "  StoreTabDataJson Content -> " + *text : "StoreTabDataJson Missing");
    // A missing file takes the same path as a present one, with an empty document.
    return ReadFromJSONText(text ? JSON(*text) : JSON());
}

// Returns a reference to the member, not a copy. A later successful read replaces the tabs, so
// callers must not keep pointers to single tabs or offers across it.
const std::vector<CTabValues>& CStoreUIValues::ReadFromJSONText(const JSON& document) {
    std::vector<CTabValues> tabs;
    try {
        for (const JSON& element : ReadList(document, "StoreTabs")) {
            // The reference stays valid for the whole pass, because the inner loop adds only to
            // `tab.m_Contents`; the next tab may move the earlier ones.
            CTabValues& tab = tabs.emplace_back();
            tab.m_TabOrderNo = ReadInt(element, "m_TabOrderNo");
            tab.m_Name = ReadText(element, "m_Name");
            tab.m_Type = ReadEnum<CTabValues_TabType>(element, "m_Type");
            for (const JSON& offer : ReadList(element, "m_Contents")) {
                CTabContentValue& content = tab.m_Contents.emplace_back();
                content.m_ItemOrderNo = ReadInt(offer, "m_ItemOrderNo");
                content.m_Name = ReadText(offer, "m_Name");
                // The spelling of the key must stay the same as in `WriteToJson`, or the text is
                // no longer found.
                content.m_Discription = ReadText(offer, "m_Discription");
                content.m_QuantityYouGet = ReadInt(offer, "m_QuantityYouGet");
                content.m_Price = ReadFloat(offer, "m_Price");
                content.m_Currency = ReadEnum<CTabContentValue_BuyCurrency>(offer, "m_Currency");
                content.m_InAppIdAndroid = ReadText(offer, "m_InAppIdAndroid");
                content.m_InAppIdIos = ReadText(offer, "m_InAppIdIos");
                content.m_UnlocksAtLevel = ReadInt(offer, "m_UnlocksAtLevel");
                content.m_IsOfferAvailable = ReadBool(offer, "m_IsOfferAvailable");
                content.m_OfferSticker1Text = ReadText(offer, "m_OfferSticker1Text");
                content.m_OfferSticker2Text = ReadText(offer, "m_OfferSticker2Text");
                content.m_OfferPrice = ReadFloat(offer, "m_OfferPrice");
                content.m_OfferQuantity = ReadInt(offer, "m_OfferQuantity");
                content.m_OfferEndTime = ReadText(offer, "m_OfferEndTime");
                content.m_AvailableItems = ReadInt(offer, "m_AvailableItems");
            }
        }
        // Reached only if nothing above has thrown. An error in the third tab, for example,
        // discards the two finished ones as well and keeps the old list.
        m_TabList = std::move(tabs);
    } catch (const std::exception& error) { DebugUtils::Error("CStoreUIValues ReadFromJSONText: " + std::string(error.what())); }
    return m_TabList;
}

// Writes every value as text, numbers and truth values included: a tab with order number 3 and
// type `Gold` gets "m_TabOrderNo" as "3" and "m_Type" as "Gold". The editor fields `Foldout` and
// `FlagForRemoval` are left out.
std::string CStoreUIValues::WriteToJson() const {
    const auto object = [](std::initializer_list<std::pair<const char*, std::string>> values) {
        JSON json;
        json.SetType(JSONType::OBJECT);
        for (const auto& [key, value] : values) json.Add(key, JSON::From(value));
        return json;
    };
    // Generic, since both whole numbers and the `float` prices go through it.
    const auto number = [](auto value) { return Describing::NumberToText(value); };
    JSON tabs;
    // The type is set explicitly, so that "StoreTabs" is an array even if there are no tabs.
    tabs.SetType(JSONType::ARRAY);
    for (const CTabValues& tab : m_TabList) {
        JSON json = object({{"m_TabOrderNo", number(tab.m_TabOrderNo)}, {"m_Name", tab.m_Name}, {"m_Type", NameOf(tab.m_Type)}});
        JSON contents;
        contents.SetType(JSONType::ARRAY);
        for (const CTabContentValue& offer : tab.m_Contents)
            contents.Add(object({{"m_ItemOrderNo", number(offer.m_ItemOrderNo)},
                                 {"m_Name", offer.m_Name},
                                 {"m_Discription", offer.m_Discription},
                                 {"m_QuantityYouGet", number(offer.m_QuantityYouGet)},
                                 {"m_Price", number(offer.m_Price)},
                                 {"m_Currency", NameOf(offer.m_Currency)},
                                 {"m_InAppIdAndroid", offer.m_InAppIdAndroid},
                                 {"m_InAppIdIos", offer.m_InAppIdIos},
                                 {"m_UnlocksAtLevel", number(offer.m_UnlocksAtLevel)},
                                 {"m_IsOfferAvailable", offer.m_IsOfferAvailable ? "True" : "False"},
                                 {"m_OfferSticker1Text", offer.m_OfferSticker1Text},
                                 {"m_OfferSticker2Text", offer.m_OfferSticker2Text},
                                 {"m_OfferPrice", number(offer.m_OfferPrice)},
                                 {"m_OfferQuantity", number(offer.m_OfferQuantity)},
                                 {"m_OfferEndTime", offer.m_OfferEndTime},
                                 {"m_AvailableItems", number(offer.m_AvailableItems)}}));
        // A tab without offers gets no "m_Contents" key at all, rather than an empty array.
        if (!tab.m_Contents.empty()) json.Add("m_Contents", contents);
        tabs.Add(json);
    }
    // The tabs are added separately below, because `object` accepts only text values.
    JSON document = object({{"fid", std::string("storeTabData-") + StorageManager::NewVersion}, {"ver", "2"}});
    document.Add("StoreTabs", tabs);
    const std::string text = document.ToString();
    DebugUtils::Log("STORE UI JSON ==> " + text);
    return text;
}

// Both lists repeat the enumerators in the header; a new tab type or currency has to be added in
// both places.
DESCRIBE_ENUM(CTabValues_TabType, Disabled, CardPack, Card, Inventory, Gold, HotDeals, Silver, RemoveAds)
DESCRIBE_ENUM(CTabContentValue_BuyCurrency, Gold, Silver, InApp)
