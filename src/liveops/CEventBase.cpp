/*
 * Turns the JSON definition of an event into a CEventData and answers questions about its cost and
 * rewards. CEventBase::Initilise reads the fields through small helpers, which throw on bad input,
 * and hands them to the setters of CEventData, which pass them on to the entry criteria and the
 * leaderboard. Lookups search the filled vectors from the front, so the first match wins, and a
 * pointer they return is valid only until its vector changes.
 */
#include "liveops/CEventBase.h"
#include "foundation/CGameConstants.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/JSON.h"
#include "platform/core/Describe.h"
#include "platform/maths/Maths.h"

namespace {
template <class E> E ParseEnum(const std::string& name) { // accepts the member's name or its number
    const auto member = Describing::ParseKey<E>(name);
    if (!member) throw std::runtime_error("no event knows \"" + name + "\"");
    return *member;
}
int ReadNumber(const JSON& row, std::string_view key) { return CUtilities::ParseInteger<int>(row[key].AsString()); }
template <class E> E ParseEnum(const JSON& row, std::string_view key) { return ParseEnum<E>(row[key].AsString()); }
std::vector<JSON> ReadList(const JSON& event, std::string_view key) {
    if (event[key].Type() != JSONType::ARRAY) throw std::runtime_error("\"" + std::string(key) + "\" is no list");
    return event[key].Elements();
}
// Joins two fields with one space to suit the pattern, which has the day before the month and
// needs the seconds too.
DateTime ReadDateTime(const JSON& event, std::string_view day, std::string_view time) {
    const std::string text = event[day].AsString() + " " + event[time].AsString();
    const auto moment = DateTime::Parse(text, "dd-MM-yyyy HH:mm:ss");
    if (!moment) throw std::runtime_error("\"" + text + "\" is no date and time");
    return *moment;
}
int16_t ParseCardTier(const std::string& number) {
    char* end = nullptr;
    const double value = Round(std::strtod(number.c_str(), &end));
    // strtod stops at the first character it cannot read, so *end rejects "3x". Empty text needs
    // its own test, because there *end is already the terminator. The limit keeps the cast within
    // int16_t: 32767 passes, 32768 throws.
    if (number.empty() || *end || std::abs(value) > INT16_MAX) throw std::runtime_error("\"" + number + "\" is no tier");
    return static_cast<int16_t>(value);
}
} // namespace

// --- Entry criteria

void CEventEntryCriteria::SetTeamTiers(int max, int min) {
    m_TeamTierMax = max;
    m_TeamTierMin = min;
}
void CEventEntryCriteria::SetSpecificCardsRequiredForEntry(const std::vector<int>& cards) {
    m_SpecificCards.insert(m_SpecificCards.end(), cards.begin(), cards.end());
}
void CEventEntryCriteria::SetEntryCost(GameCurrency currency, int amount, float probability) {
    m_EntryCost.emplace_back(currency, amount, probability);
}
int CEventEntryCriteria::GetCost(GameCurrency currency) const {
    // Takes the first entry in this currency and does not add up several, unlike
    // CEventRewards::GetCurrency.
    const auto cost = std::ranges::find(m_EntryCost, currency, &CCurrencyType::m_Currency);
    return cost == m_EntryCost.end() ? 0 : cost->Value();
}
void CEventEntryCriteria::AddNewCardType(int tier, int nationality, int count) {
    m_CardTiers.push_back(tier);
    m_CardNationality.push_back(nationality);
    m_CardCounts.push_back(count);
}
void CEventEntryCriteria::AddNewCardType(const std::string& tier, const std::string& nationality, int count) {
    DebugUtils::Log(tier + ":" + nationality + ":" + std::to_string(count));
    // An empty nationality is stored as 0. Both texts are parsed before the call, so a tier that
    // throws leaves the three lists as they were.
    AddNewCardType(ParseCardTier(tier), nationality.empty() ? 0 : CUtilities::ParseInteger<int16_t>(nationality), count);
}

// --- Rewards for ranks

CEventLeaderBoardRewards* CEventLeaderBoardData::FindRewardExist(int min, int max) {
    const auto tier =
        std::ranges::find_if(m_Rewards, [=](const auto& held) { return held.m_RangeMin == min && held.m_RangeMax == max; });
    return tier == m_Rewards.end() ? nullptr : &*tier;
}
void CEventLeaderBoardData::AddReward(RewardDistribution distribution, int min, int max, RewardType type, const std::string& what,
                                      int number) {
    auto* tier = FindRewardExist(min, max);
    // Rewards for exactly the same range share one tier, which keeps the distribution it was
    // created with; a range that merely overlaps gets its own. The arguments follow the order of
    // the members, max before min.
    if (!tier) tier = &m_Rewards.emplace_back(max, min, distribution);
    // The test for "Specific" has to come before the general card branch, which would take
    // `number` as a count instead of a card id.
    if (type == RewardType::Currency)
        tier->SetRewardCurrency(ParseEnum<GameCurrency>(what), number, 1);
    else if (type == RewardType::Cards && what.find("Specific") != std::string::npos)
        tier->SetRewardMiscItems({1, 1, 0, 0, 0, number, 0});
    else if (type == RewardType::Cards)
        tier->SetRewardMiscItems({number, 1, 0, static_cast<int>(ParseEnum<CGameConstants::CardType>(what)), 0, 0, 0});
}
const CEventLeaderBoardRewards* CEventLeaderBoardData::GetRewards(int index) const {
    return index >= 0 && index < GetRewardsCount() ? &m_Rewards[static_cast<size_t>(index)] : nullptr;
}
// The lower bound belongs to the tier and the upper does not, so neighbours can share a bound.
// With the tiers 1 to 4 and 4 to 11, rank 4 fails 4 < 4 in the first and gets index 1, while rank
// 11 gets -1.
int CEventLeaderBoardData::GetRewardTier(int rank) const {
    const auto tier =
        std::ranges::find_if(m_Rewards, [=](const auto& held) { return held.m_RangeMin <= rank && rank < held.m_RangeMax; });
    return tier == m_Rewards.end() ? -1 : static_cast<int>(tier - m_Rewards.begin());
}

// --- Reading an event's definition

const CEventRewards* CEventData::GetReward(eEventRewardsTypes kind, int winCount) const {
    for (const CEventRewardTypes& reward : m_EventRewards)
        if (reward.m_Type == static_cast<int>(kind) && reward.m_NthWinCount == winCount) return &reward.m_Rewards;
    return nullptr;
}
std::string CEventBase::ToString() const { return "[CEventBase:EventData:" + WriteJson(m_EventData) + "]"; }

void CEventBase::Initilise(const JSON& event) {
    // Everything goes into a local object that is moved into place at the end. An exception
    // halfway thus leaves the old m_EventData intact, and a second call replaces the lists instead
    // of adding to them.
    CEventData data;
    data.SetId(ReadNumber(event, "eid"));
    data.SetType(1);
    data.SetStartTime(ReadDateTime(event, "startDt", "startTime"));
    data.SetEndTime(ReadDateTime(event, "endDt", "endTime"));
    data.SetEntryCost(ParseEnum<GameCurrency>(event, "currType"), ReadNumber(event, "cost"), 1);
    data.SetLeaderBoardName(event["lboardname"].AsString());
    data.SetLeaderBoardType(ParseEnum<LeaderBoardType>(event, "lboardtyp"));
    // AddEntryCriteria ignores its arguments, but they are still parsed here, so a row with an
    // unknown criteriaType makes the whole event fail.
    for (const JSON& row : ReadList(event, "eventEntryCriteria"))
        data.AddEntryCriteria(ParseEnum<CriteriaType>(row, "criteriaType"), row["critArg1"].AsString(),
                              row["critArg2"].AsString(), ReadNumber(row, "critArg3"));
    for (const JSON& row : ReadList(event, "rewards"))
        data.AddReward(ParseEnum<RewardDistribution>(row, "rewDistType"), ReadNumber(row, "rewFrom"), ReadNumber(row, "rewTo"),
                       ParseEnum<RewardType>(row, "rewType"), row["rewArg1"].AsString(), ReadNumber(row, "rewArg2"));
    m_EventData = std::move(data);
}

DESCRIBE_ENUM(EventTypes, None, Max)
DESCRIBE_ENUM(CriteriaType, TeamTier, CardType, SpecificCards)
DESCRIBE_ENUM(LeaderBoardType, None, Default, Cumulative)
DESCRIBE_ENUM(RewardDistribution, None, Absolute, Percentile)
DESCRIBE_ENUM(RewardType, Currency, Inventory, CardPacks, Cards)
DESCRIBE(CEventEntryCriteria, m_TeamTierMax, m_TeamTierMin, m_SpecificCards, m_EntryCost, m_CardTiers, m_CardNationality,
         m_CardCounts)
DESCRIBE(CEventLeaderBoardRewards, m_RangeMax, m_RangeMin, m_DistributionType, m_Reward)
DESCRIBE(CEventLeaderBoardData, m_LeaderboardName, m_type, m_Rewards)
DESCRIBE(CEventData, m_Id, m_Type, m_StartTime, m_EndTime, m_ObjectiveDescription, m_EntryCriteria, m_LeaderBoard, m_EventRewards)
DESCRIBE(CEventBase, m_EventData)
