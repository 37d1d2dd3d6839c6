// Pages on which two teams face each other before a match, with their ratings and banners.
#pragma once
#include "foundation/VQ_UIPage.h"

class FigurePicture;
class Label;
class Picture;
struct Sprite;

struct TeamBannersData {
    int TeamID = 0;
    std::shared_ptr<const Sprite> TeamBannerImg;
};
struct TeamAttribute {
    float m_OverAll = 0, m_Batting = 0, m_Bowling = 0, m_Fielding = 0;
};
// Returns the mean ratings of the team's first `playerCount` players. If `isUsers`, with the upgrades that the user has bought.
Task<TeamAttribute> RateTeam(int teamId, int playerCount, bool isUsers);

class CTeamSelection_UIPage : public VQ_UIPage {
public:
    using TeamAttribute = ::TeamAttribute;
    using TeamBannersData = ::TeamBannersData;

    Ref<Label> Opponent_Team_Text, My_Team_Text;
    Ref<Label> Opponent_TeamBattingLevel_Text, Opponent_TeamBowlingLevel_Text, Opponent_TeamFieldingLevel_Text;
    Ref<Label> User_TeamBattingLevel_Text, User_TeamBowlingLevel_Text, User_TeamFieldingLevel_Text;
    int m_TotalPlayerInTeam = 11; // the team's rating is the mean rating of so many players
    std::vector<TeamBannersData> m_TeamBannersInfo;

    Task<TeamAttribute> GetTeamAttribute(int teamId) const;
    void SetPlayerTeamAttributes(const TeamAttribute& rating);
    void SetOpponentTeamAttributes(const TeamAttribute& rating);
    std::shared_ptr<const Sprite> GetTeamBannerSpriteByID(int teamId) const; // null if the team has no banner

protected:
    static void ListTeams(std::vector<int>& ids, std::vector<std::string>& names); // short names, as on the scoreboard
    Task<> ShowRating(bool isUser, int teamId);

private:
    int RatingRequestUserTeamId = -1, RatingRequestOpponentTeamId = -1; // ids of the teams whose ratings were requested last
};

class TwoTeamsPage : public CTeamSelection_UIPage { // a page that shows both teams, each with its flag and a player in its kit
public:
    std::vector<int> TeamIds;
    std::vector<std::string> TeamNames; // short names, as on the scoreboard
    Ref<Picture> m_PlayerIcon, m_OpponentIcon, m_PlayerBanner, m_OpponentBanner;
    Ref<FigurePicture> m_PlayerFigure, m_OpponentFigure;

protected:
    void ShowTeam(bool isUser, int teamId, const std::string& name);

private:
    int ShownUserTeamId = -1, ShownOpponentTeamId = -1;
};
