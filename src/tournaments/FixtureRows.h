// Rows and tiles of the pages that show a tournament.
#pragma once

class Label;
class Picture;
struct CWorldTourTeam;
struct teamstats;

class CTeamPoints : public Behaviour { // a team's row in a points table
public:
    Ref<Label> m_place, m_teamName, m_MatchPlayed, m_MatchesWin, m_MatchesLose, m_MatchesDraw, m_TotlaPoints, m_RunRate;
    Ref<Picture> m_TeamIcon;
    // m_PinkStrip highlights the teams of the next match. m_Last is a line below the last team that reaches the knock-out.
    Ref<SceneObject> m_PinkStrip, m_Last;
    int TeamId = 0;
    void setData(const teamstats& side, int place, bool isLast);
};
class CFixtureStrip : public Behaviour { // a row for a match of the user's team: opponent, date, fee and result
public:
    Ref<Picture> m_team01_Icon, m_team02_Icon;
    Ref<Label> m_team01_Name, m_team02_Name, m_MatchDate, m_MatchStatus, m_EntryFeeAmountText;
    Ref<SceneObject> m_BlueBG, m_EntryLable, GCImage, PCImage;
    int TeamId_01 = 0, TeamId_02 = 0; // `TeamId_01` is the user's team
    bool IsPlayed = false;
    void setData(const CWorldTourTeam& match);
    virtual void SetStripStatus(bool isSelected, int entryAmount, bool isDone, const std::string& status);
};
// a row for a match of the Vorn Premier League, which does not show the entry fee
class CVplFixtureStrip : public CFixtureStrip {
public:
    void SetStripStatus(bool isSelected, int entryAmount, bool isDone, const std::string& status) override;
};
class CKnockOutTile : public Behaviour { // the tile of a knock-out match: both teams, and a mark for the winner
public:
    Ref<Label> m_Title, m_First, m_Second;
    Ref<Picture> m_FirstLogo, m_SecondLogo;
    Ref<SceneObject> m_Selected, m_FirstWon, m_SecondWon;
    void setData(const std::string& title, const CWorldTourTeam& match, bool isNext);
};
