/*
 * Loads the featured players from JSON and decides whether their popup is due. `LoadData` gives
 * the base class the wanted version and `CreateFromJson`, then passes the current instance on to
 * the program's default table. Building a table from a document also switches on a global setting
 * that marks the values as present.
 */
#include "loading/CSuperStarOfTheDayValue.h"

#include "data/CGameSettings_Features.h"
#include "economy/TableTexts.h"
#include "flow/GameProgram.h"
#include "loading/DefaultTables.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Time.h"
#include "platform/storage/Storage.h"

using namespace TableTexts;

CSuperStarOfTheDayValue::CSuperStarOfTheDayValue(const JSON& document) : CSuperStarOfTheDayValue() {
    // The document's own version isn't read here; -1 stands until something else sets it.
    m_iVersion = -1;
    for (const JSON& json : ReadList(document, "players"))
        m_cardsDetails.push_back(std::make_shared<SuperStarOfTheDayCardsDetails>(
            SuperStarOfTheDayCardsDetails{RequireInt(json, "discountPrice"), RequireInt(json, "originalPrice"),
                                          ReadText(json, "country"), RequireInt(json, "playerId"), ReadText(json, "tier")}));
    m_refreshTime = ReadText(document, "refreshDate");
    m_subHeaderText = ReadText(document, "subHeaderText");
    m_disclaimerText = ReadText(document, "disclaimerText");
    m_headerText = ReadText(document, "headerText");
    // Comes last, so that an exception from a required number leaves the setting as it was.
    CGameSettings::isSuperStarOfTheDayValues = true;
}
namespace {
std::shared_ptr<CSuperStarOfTheDayValue> CreateFromJson(const JSON& document) {
    return std::make_shared<CSuperStarOfTheDayValue>(document);
}
} // namespace
void CSuperStarOfTheDayValue::LoadData() {
    Load<CSuperStarOfTheDayValue>(Shared(), VersionData::Instance().m_ifeaturedPlayersDataVersion, CreateFromJson);
    if (const auto program = GameProgram::Instance(); program && program->m_DefaultSuperStarOfTheDayValue)
        program->m_DefaultSuperStarOfTheDayValue->setDefaultData(Instance());
}
void CSuperStarOfTheDayValue::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<CSuperStarOfTheDayValue>(a_StrData, Shared(), CreateFromJson);
}

// Only reads the time; whoever shows the popup has to store it, in UTC and in this format. The
// limit is 43200 seconds: after a popup at 08:00:00 the result is false at 19:59:59 and true from
// 20:00:00. A text that can't be parsed also gives true.
bool CSuperStarOfTheDayValue::GetPopPopUpTimimg() {
    const auto last = DateTime::Parse(Preferences::Get("SOTDTimeSpane", ""), "dd-MM-yyyy HH:mm:ss");
    return !last || DateTime::Utc().Seconds - last->Seconds >= 12 * 3600;
}

DESCRIBE(SuperStarOfTheDayCardsDetails, discountPrice, originalPrice, country, playerId, tier)
DESCRIBE(CSuperStarOfTheDayValue, m_iVersion, m_cardsDetails, m_headerText, m_subHeaderText, m_disclaimerText, m_refreshTime,
         m_tier)
