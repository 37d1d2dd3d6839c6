// Tables of an online challenge whose server no longer exists: possible opponents, their teams, and the rewards of the league.
// Nothing fills these tables any more.
#pragma once
#include "loading/MasterBase.h"
#include "modes/CChallengersInfo.h"
#include "multiplayer/PlayerTeamInfo.h"

class CMultiplayerChallengersList : public MasterTable<CMultiplayerChallengersList> {
public:
    std::vector<CChallengersInfo> m_ListOfStrips;
    CMultiplayerChallengersList();
    std::string ResourceName() const override { return "challengersList"; }
    void LoadData() override;
    void PostLoadData() override {}
};

class COpponentsPlayingTeam : public MasterTable<COpponentsPlayingTeam> {
public:
    std::vector<PlayerTeamInfo> m_listOfPlayersTeamInfo;
    std::vector<std::string> m_userIDList;
    COpponentsPlayingTeam();
    std::string ResourceName() const override { return "playerCurrentTeamForMultiplayer"; }
    void LoadPlayersData(std::vector<std::string> userIds);
    void LoadData() override;
    void PostLoadData() override {}
    const PlayerTeamInfo* GetCurrentPlayingTeam(std::string_view userName) const; // null if the user is unknown
};

class CChallengersTeamInfo : public MasterTable<CChallengersTeamInfo> {
public:
    PlayerTeamInfo teamInfo;
    std::string opponentID;
    CChallengersTeamInfo();
    explicit CChallengersTeamInfo(const JSON& document);
    std::string ResourceName() const override { return "ChallengersPlayingTeam"; }
    void LoadPlayersData(std::string userId);
    void LoadData() override {}
    void LoadDataCallBack(std::string_view a_StrData) override;
    void PostLoadData() override; // requests the opponent's score
};

class CMultiplayerReward : public MasterTable<CMultiplayerReward> {
public:
    CMultiplayerReward();
    std::string ResourceName() const override { return "MultiplayerReward"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
