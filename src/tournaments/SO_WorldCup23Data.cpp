/*
 * Reads the cup's schedule and its prizes from the server's title data, as two JSON records, into
 * the shared object. The other methods work on these records, so LoadWorldCup2023Data has to
 * succeed first; isLoaded tells whether the last attempt did.
 */
#include "tournaments/SO_WorldCup23Data.h"

#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "services/PlatformServices.h"

using Tavmo::Framework::PlatformServices::ITitleDataService;

namespace {
// Dates are day first, such as "05-10-2023" for 5 October. Unreadable text is logged and becomes 1
// January 2023, so callers always get a date.
DateTime ParseDate(const std::string& date) {
    if (const auto day = DateTime::Parse(date, "dd-MM-yyyy")) return *day;
    DebugUtils::Error("Failed to parse the date string. :" + date);
    return *DateTime::Parse("01-01-2023", "dd-MM-yyyy");
}
template <class T> void Read(const ITitleDataService& titleData, const char* key, T& record) {
    std::string problem = "there is none";
    T fresh; // a new object, so that no data of the last cup remains
    const std::string text = titleData.GetData(key);
    // Missing text keeps the first message, while ReadJson can replace it with its own. The
    // exception leaves the old record unchanged.
    if (text.empty() || !ReadJson(text, fresh, &problem)) throw std::runtime_error(std::string(key) + ": " + problem);
    record = std::move(fresh);
}
} // namespace

DateTime WorldCup::ScheduleData::MatchDay() const { return ParseDate(date); }

SO_WorldCup23Data& SO_WorldCup23Data::Shared() {
    static SO_WorldCup23Data data;
    return data;
}
bool SO_WorldCup23Data::LoadWorldCup2023Data() {
    // Cleared first, so a failed reload does not pass for a loaded cup.
    isLoaded = false;
    const auto titleData = PlatformServices::TitleData();
    if (!titleData) {
        DebugUtils::Error("Can't load worldCup 2023 data ,No title Data found ");
        return false;
    }
    try {
        Read(*titleData, "WorldCup_2023_All_MatchDetailsAndSetting", worldCupData);
        // If this second record fails, the schedule is already the new one and the prizes are
        // still the old ones, but isLoaded stays false.
        Read(*titleData, "WC2023_FrolTamber_RewardData", m_RewardData);
        isLoaded = true;
    } catch (const std::exception& problem) {
        DebugUtils::Error(std::string("Can't load worldCup 2023 data :") + problem.what());
    }
    return isLoaded;
}
std::vector<WorldCup::ScheduleData> SO_WorldCup23Data::AllMatches() const {
    auto matches = worldCupData.qualifiMatches;
    matches.insert(matches.end(), worldCupData.semiMatches.begin(), worldCupData.semiMatches.end());
    // The final is added even if it has no teams yet, so the list is never empty.
    matches.push_back(worldCupData.finalMatch);
    return matches;
}
DateTime SO_WorldCup23Data::WorldCupEndDay() const { return ParseDate(worldCupData.worldCupEndDate); }
void SO_WorldCup23Data::CheckThings() const { DebugUtils::Log("Date  :" + WorldCupEndDay().Format("dd-MM-yyyy")); }

DESCRIBE_ENUM(WorldCup_WorldCupMatchType, Qualifier, SemiFinal, Final)
DESCRIBE(WorldCup::ScheduleData, matchId, matchType, team1, team2, nameTeam1, nameTeam2, date, time, venue, LeaderboardId)
DESCRIBE(WorldCup::WorldCup2023, overs, worldCupEndDate, nextCupDate, LeaderboardId, qualifiMatches, semiMatches, finalMatch)
DESCRIBE(CFrolTamberRewardElement, MinRank, MaxRank, TamberGold)
DESCRIBE(CFrolTamberRewardData, m_RewardData)
