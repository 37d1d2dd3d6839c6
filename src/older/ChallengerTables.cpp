#include "older/ChallengerTables.h"
#include "foundation/DebugUtils.h"
#include "loading/VersionData.h"
#include "multiplayer/CMultiplayerLeaderboard.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "services/NetworkManager.h"

namespace {
// Creates a table without reading the document, because these documents have no contents.
template <class T> std::shared_ptr<T> CreateEmptyTable(const JSON&) { return std::make_shared<T>(); }
} // namespace

CMultiplayerChallengersList::CMultiplayerChallengersList() {
    m_iVersion = -1;
    m_masterType = EMasterType::challengersList;
}
void CMultiplayerChallengersList::LoadData() {
    if (UserManager::Instance().IsLoggedin()) LoadFromServer();
}

COpponentsPlayingTeam::COpponentsPlayingTeam() {
    m_iVersion = -1;
    m_masterType = EMasterType::OpponentPlayingTeam;
}
void COpponentsPlayingTeam::LoadPlayersData(std::vector<std::string> userIds) {
    m_userIDList = std::move(userIds);
    LoadData();
}
void COpponentsPlayingTeam::LoadData() {
    const auto leaderboard = CMultiplayerLeaderboard::Instance();
    if (!leaderboard || !leaderboard->isGetLeaderBoardRecord) return;
    const int latest = VersionData::Instance().m_ichallangersPlayingTeam;
    if (NetworkManager::Instance().IsOnline() && !UserManager::Instance().UserName().empty() && m_iVersion == latest)
        Load<COpponentsPlayingTeam>(Shared(), latest, CreateEmptyTable<COpponentsPlayingTeam>);
    else
        LoadFromServer();
}
const PlayerTeamInfo* COpponentsPlayingTeam::GetCurrentPlayingTeam(std::string_view userName) const {
    const auto team = std::ranges::find(m_listOfPlayersTeamInfo, userName, &PlayerTeamInfo::userName);
    return team == m_listOfPlayersTeamInfo.end() ? nullptr : &*team;
}

CChallengersTeamInfo::CChallengersTeamInfo() {
    m_iVersion = -1;
    m_masterType = EMasterType::ChallengersPlayingTeam;
}
CChallengersTeamInfo::CChallengersTeamInfo(const JSON& document) : CChallengersTeamInfo() {
    teamInfo.userName = document["userName"].AsString();
    teamInfo.xpLevel = ReadInteger(document, "XP_Level");
    try {
        for (const JSON& card : document["cardInfo"].Elements()) {
            const int player = ReadInteger(card, "playerID"), tier = ReadInteger(card, "tier");
            teamInfo.m_CardID.push_back(player);
            teamInfo.tier.push_back(tier);
        }
        // If a card is damaged, the cards before it are still used.
    } catch (const std::exception& error) {
        DebugUtils::Error(std::string("A challenger's card cannot be read: ") + error.what());
    }
}
void CChallengersTeamInfo::LoadPlayersData(std::string userId) {
    opponentID = std::move(userId);
    LoadFromServer();
}
void CChallengersTeamInfo::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<CChallengersTeamInfo>(a_StrData, Shared(),
                                       [](const JSON& document) { return std::make_shared<CChallengersTeamInfo>(document); });
}
void CChallengersTeamInfo::PostLoadData() {
    if (const auto leaderboard = CMultiplayerLeaderboard::Instance()) leaderboard->getChallengersScore(opponentID);
}

CMultiplayerReward::CMultiplayerReward() {
    m_iVersion = -1;
    m_masterType = EMasterType::multiplayerReward;
}
void CMultiplayerReward::LoadData() {
    Load<CMultiplayerReward>(Shared(), VersionData::Instance().m_iMultiplayerRewardVersion, CreateEmptyTable<CMultiplayerReward>);
}
void CMultiplayerReward::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<CMultiplayerReward>(a_StrData, Shared(), CreateEmptyTable<CMultiplayerReward>);
}

DESCRIBE(CChallengersInfo, m_OpponentID, m_PointsDeducted, m_scoredPoint)
DESCRIBE(PlayerTeamInfo, userName, m_CardID, tier, xpLevel, currentLeaderboardScore)
DESCRIBE(CMultiplayerChallengersList, m_iVersion, m_ListOfStrips)
DESCRIBE(COpponentsPlayingTeam, m_iVersion, m_listOfPlayersTeamInfo, m_userIDList)
DESCRIBE(CChallengersTeamInfo, m_iVersion, teamInfo, opponentID)
DESCRIBE(CMultiplayerReward, m_iVersion)
