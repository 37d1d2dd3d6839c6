/*
 * Fills the table of featured players from JSON and tells whether twelve hours have passed since a
 * stored time.
 */
#include "economy/CSuperStarOfTheDayValue.h"

#include "data/CGameSettings_Features.h"
#include "economy/TableTexts.h"
#include "platform/core/Time.h"
#include "platform/storage/Storage.h"

using namespace TableTexts;

// The default constructor runs first and sets m_masterType.
CSuperStarOfTheDayValue::CSuperStarOfTheDayValue(const JSON& document) : CSuperStarOfTheDayValue() {
    m_iVersion = -1;
    for (const JSON& json : List(document, "players"))
        m_cardsDetails.push_back(std::make_shared<SuperStarOfTheDayCardsDetails>(
            SuperStarOfTheDayCardsDetails{NeededWhole(json, "discountPrice"), NeededWhole(json, "originalPrice"), Text(json, "country"),
                                          NeededWhole(json, "playerId"), Text(json, "tier")}));
    m_refreshTime = Text(document, "refreshDate");
    m_subHeaderText = Text(document, "subHeaderText");
    m_disclaimerText = Text(document, "disclaimerText");
    m_headerText = Text(document, "headerText");
    CGameSettings::isSuperStarOfTheDayValues = true;
}
// Without a readable stored time the answer is true. Otherwise 43200 seconds must have passed, so
// 43199 gives false. The stored time is not updated here.
bool CSuperStarOfTheDayValue::GetPopPopUpTimimg() {
    const auto last = DateTime::Read(Preferences::Get("SOTDTimeSpane", ""), "dd-MM-yyyy HH:mm:ss");
    return !last || DateTime::Utc().Seconds - last->Seconds >= 12 * 3600;
}
