#include "menus/UserProfileManager.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "match/Overs.h"
#include "platform/core/Describe.h"
#include "services/PlatformServices.h"

UserProfileData::Statistics& UserProfileData::StatisticsForOvers(int overs) {
    switch (overs) {
    case 2: return m_2Overs;
    case 5: return m_5Overs;
    case 10: return m_10Overs;
    case 20: return m_T20;
    case 50: return m_ODI;
    default: return m_Test;
    }
}

int UserProfileData::MatchOversRoundedToStandard() {
    namespace S = CGameSettings;
    if (CurrentMode().IsTestMatch) return 90;
    constexpr std::array lengths{2, 5, 10, 20, 50};
    const int overs = Overs::PerInnings();
    const auto fitting = std::ranges::find_if(lengths, [overs](int length) { return overs <= length; });
    return fitting == lengths.end() ? lengths.back() : *fitting;
}

void UserProfileManager::Start() {
    if (CGameFSM::S_FSM) CGameFSM::S_FSM->m_OnUserProfileInit.Add(this, [this] { InitializeProfileData(); });
}
bool UserProfileManager::LoadData() {
    const std::string text = PlatformServices::UserDataText(m_ProfileKey);
    const auto read = std::make_shared<UserProfileData>();
    const bool isRead = !text.empty() && ReadJson(text, *read);
    m_UserProfileData = isRead ? read : nullptr;
    return isRead;
}
void UserProfileManager::InitializeProfileData() {
    if (!LoadData() && PlatformServices::UserDataText(m_ProfileKey).empty()) InitilizeUserProfileData();
}
void UserProfileManager::InitilizeUserProfileData() {
    m_UserProfileData = std::make_shared<UserProfileData>();
    for (const int overs : {2, 5, 10, 20, 50, 90}) {
        const auto& record = m_UserProfileData->StatisticsForOvers(overs) = std::make_shared<OverBasedProfileData>();
        record->BestBowling = "0-0";
    }
    SaveUserProfileData();
}
void UserProfileManager::SaveUserProfileData() {
    const auto services = PlatformServices::Instance();
    if (services && m_UserProfileData) services->SetUserData(m_ProfileKey, WriteJson(*m_UserProfileData));
}
std::shared_ptr<OverBasedProfileData> UserProfileManager::GetOverBasedProfileData(int overs) {
    return LoadData() ? m_UserProfileData->StatisticsForOvers(overs) : nullptr;
}
void UserProfileManager::SetOverBasedProfileData(std::shared_ptr<OverBasedProfileData> data, int overs) {
    if (m_UserProfileData) m_UserProfileData->StatisticsForOvers(overs) = std::move(data);
}

DESCRIBE(OverBasedProfileData, TotalRuns, HighestScore, BattingAverage, TotalTimesGotOut, StrikeRate, TotalBallsFaced, FoursCount,
         SixCount, FiftyCount, HundredsCount, RunsConsumed, TotalWickets, TotalBallsDelivered, Economy, BowlingAverage, Maidens,
         Hattricks, FivePlusWickets, BestBowling, TotalMatches, UserTeamID, mostPlayedTeams)
DESCRIBE(UserProfileData, m_2Overs, m_5Overs, m_10Overs, m_T20, m_ODI, m_Test)
DESCRIBE(UserProfileManager, m_ProfileKey)
