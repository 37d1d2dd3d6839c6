#include "older/CExperiencePointsSystem.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/JSON.h"
#include "loading/CUserProfileJW.h"
#include "loading/EconomyValues.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace {
using Row = CLevelAndEventPointsData;
// in the order of `e_EventTypes`
constexpr std::array<std::pair<const char*, int Row::*>, 18> Points{{{"Single", &Row::m_EventSingle},
                                                                     {"FourBoundary", &Row::m_EventFourBoundary},
                                                                     {"SixBoundary", &Row::m_EventSixBoundary},
                                                                     {"BattingHatrick", &Row::m_EventBattingHatrick},
                                                                     {"Runs50Partnership", &Row::m_EventRuns50PartnerShip},
                                                                     {"Runs100Partnership", &Row::m_EventRuns100PartnerShip},
                                                                     {"Individual50Runs", &Row::m_EventIndividual50Runs},
                                                                     {"Individual100Runs", &Row::m_EventIndividual100Runs},
                                                                     {"DotBowl", &Row::m_EventDotBowl},
                                                                     {"MaidenOver", &Row::m_EventMaidenOver},
                                                                     {"Catch", &Row::m_EventCatch},
                                                                     {"Runout", &Row::m_EventRunout},
                                                                     {"LBW", &Row::m_EventLBW},
                                                                     {"CleanBowled", &Row::m_EventCleanBowled},
                                                                     {"BowlingHatrick", &Row::m_EventBowlingHatrick},
                                                                     {"Individual10Wickets", &Row::m_EventIndividual10Wickets},
                                                                     {"MatchWon", &Row::m_EventMatchWon},
                                                                     {"ReviewResultIs", &Row::m_EventReviewResults}}};
} // namespace

CLevelAndEventPointsData::CLevelAndEventPointsData(const JSON& row) {
    const auto read = [&](const char* key) { return CUtilities::ParseInteger<int>(row[key].AsString()); };
    m_RequiredPoints = read("RequiredPointsToLevelUp");
    for (const auto& [key, points] : Points) this->*points = read(key);
}
int CLevelAndEventPointsData::PointsFor(e_EventTypes event) const { return this->*Points.at(static_cast<size_t>(event)).second; }

void CExperiencePointsSystem::LoadLevelAndEventPointsData(const std::string& file) {
    const std::string path = "JSONResources/" + file;
    const auto text = Assets::FindFile("resources/" + path, ".json .txt") ? Load<std::string>(path) : nullptr;
    if (!text) return DebugUtils::Log("********** JSON file not loaded from resources");
    for (const JSON& row : JSON(*text)["Content"].Elements()) m_ListOfLevelAndEventPoints = CLevelAndEventPointsData(row);
}

void CExperiencePointsSystem::AddExpPoints(e_EventTypes event, LevelUp callback) {
    if (callback) m_IsLevelUp = std::move(callback);
    const auto index = static_cast<size_t>(event);
    if (index >= ExperienceEventCounts.size()) return;
    const int points = event == e_EventTypes::Single ? 0 : m_ListOfLevelAndEventPoints.PointsFor(event);
    m_TempPoints = static_cast<float>(points);
    m_UserCurrentExperiencePoints += m_TempPoints;
    m_UserLevelProgressionPoints += m_TempPoints;
    if (event == e_EventTypes::Review_Result_Is) return;
    const bool isBowling = event >= e_EventTypes::Dot_Ball && event <= e_EventTypes::Individual_10_Wickets;
    (isBowling ? Bowling : Batting)[event] = {NameOf(event), ++ExperienceEventCounts[index], points};
}
int CExperiencePointsSystem::GetUserCurrentLevel() const {
    return static_cast<int>(EconomyValues::Instance().GetPlayerLevel(CUserProfileJW::Instance().JWProfileData().m_iGameXP));
}
void CExperiencePointsSystem::ResetExperiencePointsSystem() {
    Batting.clear();
    Bowling.clear();
    m_UserCurrentExperiencePoints = 0;
    ExperienceEventCounts = {};
}

DESCRIBE_ENUM(e_EventTypes, Single, Four_Boundary, Six_Boundary, BattingHatrick, Partnership_50_Runs, Partnership_100_Runs,
              Half_Century, Century, Dot_Ball, Maiden_Over, Catch, Runout, LBW, Clean_Bowled, Wicket_Hatrick,
              Individual_10_Wickets, Match_Won, Review_Result_Is)
