/*
 * Turns the world tour's JSON table into a list of matches and answers lookups by match or by
 * country. LoadDataCallBack hands the text to LoadCallBack together with the factory that runs the
 * JSON constructor, and the lookups then scan the list in document order.
 */
#include "modes/WorldTourMatchInfoData.h"

#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

// The default constructor runs first and sets m_masterType; the version it sets is then replaced
// by the document's "ver".
WorldTourMatchInfoData::WorldTourMatchInfoData(const JSON& document) : WorldTourMatchInfoData() {
    m_iVersion = ReadInteger(document, "ver");
    for (const JSON& entry : document["Matches"].Elements()) {
        auto& match = m_Matches.emplace_back();
        match.m_CountryName = entry["country_name"].AsString();
        match.m_CountryId = ReadInteger(entry, "country_id");
        match.m_MatchId = ReadInteger(entry, "match_id");
        match.m_Overs = ReadInteger(entry, "overs");
        match.m_MatchDifficulty = ReadInteger(entry, "match_difficulty");
        match.m_NumberOfPlayerRequire = ReadInteger(entry, "number_of_player_required");
    }
}
void WorldTourMatchInfoData::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<WorldTourMatchInfoData>(a_StrData, Shared(), ConstructorMethod_JSON);
}
namespace {
// `field` chooses the member to compare. The first entry with the value wins, so a country with
// several matches yields the one listed first. The result points into the vector and goes stale
// when that changes.
const WorldTourInfo* Find(const std::vector<WorldTourInfo>& matches, int WorldTourInfo::* field, int value) {
    const auto found = std::ranges::find(matches, value, field);
    return found == matches.end() ? nullptr : &*found;
}
} // namespace
const WorldTourInfo* WorldTourMatchInfoData::GetOverAndDiffByMatchId(int matchId) const {
    return Find(m_Matches, &WorldTourInfo::m_MatchId, matchId);
}
const WorldTourInfo* WorldTourMatchInfoData::GetNumbetOfPlayerRequireByCountryId(int countryId) const {
    return Find(m_Matches, &WorldTourInfo::m_CountryId, countryId);
}

DESCRIBE(WorldTourMatchInfoData, m_iVersion, m_Matches)
