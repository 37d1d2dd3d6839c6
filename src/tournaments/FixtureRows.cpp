/*
 * Fills the rows and tiles that a tournament page creates: a team in a points table, a match of
 * the user's team, and a knock-out match. The page makes a copy, calls setData once and keeps
 * table rows and strips for later. A strip needs SetStripStatus as well, since setData leaves its
 * fee and result untouched.
 */
#include "tournaments/FixtureRows.h"

#include <fmt/format.h>

#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "flow/teamstats.h"
#include "foundation/ModeEnums.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/Tournaments.h"

using MatchPages::Show, MatchPages::WriteText;

void CTeamPoints::setData(const teamstats& side, int place, bool isLast) {
    // The page compares this id with the two teams of the next match to highlight their rows.
    TeamId = side.ID;
    MatchPages::ShowFlag(m_TeamIcon, side.ID);
    WriteText(m_place, place);
    WriteText(m_teamName, MatchPages::TeamName(side.ID, "TO BE DECIDED"));
    WriteText(m_MatchPlayed, side.Played);
    WriteText(m_MatchesWin, side.Win);
    WriteText(m_MatchesLose, side.Lose);
    WriteText(m_MatchesDraw, side.Draw);
    WriteText(m_TotlaPoints, side.TotalPoints);
    const double rate = Round(side.AverageRunRate(), 2); // rounded first, because -0.004 would be shown as "-0.00"
    // Negative zero equals 0, so it is replaced by plain 0 and appears as "+0.00".
    WriteText(m_RunRate, fmt::format("{:+.2f}", rate == 0 ? 0 : rate));
    Show(m_Last, isLast);
}

void CFixtureStrip::setData(const CWorldTourTeam& match) {
    TeamId_01 = CGameSettings::UserTeamID();
    // The user's team comes first on the strip, whichever side it has in the match.
    TeamId_02 = Tournaments::OpponentOf(match, TeamId_01);
    MatchPages::ShowFlag(m_team01_Icon, TeamId_01);
    MatchPages::ShowFlag(m_team02_Icon, TeamId_02);
    WriteText(m_team01_Name, MatchPages::TeamName(TeamId_01, "TO BE DECIDED"));
    WriteText(m_team02_Name, MatchPages::TeamName(TeamId_02, "TO BE DECIDED"));
    WriteText(m_MatchDate, match.m_Date);
}
void CFixtureStrip::SetStripStatus(bool isSelected, int entryAmount, bool isDone, const std::string& status) {
    const bool isCash = Tournaments::DoMatchesCostCash();
    // The page counts this flag to decide how far to scroll the list.
    IsPlayed = isDone;
    Show(m_BlueBG, isSelected);
    Show(m_EntryLable, isSelected);
    Show(GCImage, !isCash);
    Show(PCImage, isCash);
    // The amount is written for each strip, although its label is visible only on the selected
    // one.
    WriteText(m_EntryFeeAmountText, entryAmount);
    WriteText(m_MatchStatus, isDone ? status : "");
}
void CVplFixtureStrip::SetStripStatus(bool isSelected, int entryAmount, bool isDone, const std::string& status) {
    // The base has to run first, because it shows the label again on the selected strip.
    CFixtureStrip::SetStripStatus(isSelected, entryAmount, isDone, status);
    Show(m_EntryLable, false);
}

void CKnockOutTile::setData(const std::string& title, const CWorldTourTeam& match, bool isNext) {
    WriteText(m_Title, title);
    WriteText(m_First, MatchPages::TeamName(match.m_team1ID, "TO BE DECIDED"));
    WriteText(m_Second, MatchPages::TeamName(match.m_team2ID, "TO BE DECIDED"));
    MatchPages::ShowFlag(m_FirstLogo, match.m_team1ID);
    MatchPages::ShowFlag(m_SecondLogo, match.m_team2ID);
    // Sides that are not known yet have no positive id, and their logos are switched off so that
    // no picture stands for them.
    for (const auto& [logo, side] : {std::pair(m_FirstLogo, match.m_team1ID), {m_SecondLogo, match.m_team2ID}})
        if (logo) logo->SetEnabled(side > 0);
    Show(m_Selected, isNext);
    // Without this check, an unset winner could equal an unset team id and mark a side before the
    // match is played.
    const bool isPlayed = Tournaments::HasResult(match);
    Show(m_FirstWon, isPlayed && match.m_winningTeamID == match.m_team1ID);
    Show(m_SecondWon, isPlayed && match.m_winningTeamID == match.m_team2ID);
}

DESCRIBE(CTeamPoints, m_place, m_teamName, m_MatchPlayed, m_MatchesWin, m_MatchesLose, m_MatchesDraw, m_TotlaPoints, m_RunRate,
         m_TeamIcon, m_PinkStrip, m_Last)
DESCRIBE(CFixtureStrip, m_team01_Icon, m_team02_Icon, m_team01_Name, m_team02_Name, m_MatchDate, m_MatchStatus,
         m_EntryFeeAmountText, m_BlueBG, m_EntryLable, GCImage, PCImage)
DESCRIBE(CVplFixtureStrip)
DESCRIBE(CKnockOutTile, m_Title, m_First, m_Second, m_FirstLogo, m_SecondLogo, m_Selected, m_FirstWon, m_SecondWon)
