// Two sides face each other before a match: how good each one is, and its banner.
#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
struct Sprite;

struct TeamBannersData {
    int TeamID = 0;
    std::shared_ptr<const Sprite> TeamBannerImg;
};
struct TeamAttribute {
    float m_OverAll = 0, m_Batting = 0, m_Bowling = 0, m_Fielding = 0;
};
Task<TeamAttribute> RateTeam(int teamId, int players); // its first ones

class CTeamSelection_UIPage : public VQ_UIPage {
public:
    using TeamAttribute = ::TeamAttribute;
    using TeamBannersData = ::TeamBannersData;

    Ref<Label> Opponent_Team_Text, My_Team_Text;
    Ref<Label> Opponent_TeamBattingLevel_Text, Opponent_TeamBowlingLevel_Text, Opponent_TeamFieldingLevel_Text;
    Ref<Label> User_TeamBattingLevel_Text, User_TeamBowlingLevel_Text, User_TeamFieldingLevel_Text;
    int m_TotalPlayerInTeam = 11; // who count for the rating, and by whom it is divided
    std::vector<TeamBannersData> m_TeamBannersInfo;

    Task<TeamAttribute> GetTeamAttribute(int teamId) const;
    void SetPlayerTeamAttributes(const TeamAttribute& rating);
    void SetOpponentTeamAttributes(const TeamAttribute& rating);
    std::shared_ptr<const Sprite> GetTeamBannerSpriteByID(int teamId) const; // null for a side without one
};
