/*
 * Shows the result of an innings, worded for the side that batted or the side that bowled. Both
 * entry points set their own subtitle and then share `FillLists`, which opens the panel and writes
 * the title and both lists. Player and team names are looked up by id in the shared tables.
 * Closing the panel hides it and fires a signal.
 */
#include "netmatch/UIInningsSummary.h"

#include <fmt/format.h>

#include "netmatch/InningsData.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

namespace tAvmo::CricketGame::GameUI {
DESCRIBE(UIInningsSummary, m_Title, m_Subtitle, m_BatsmenList, m_BowlersList)
DESCRIBE_ACTIONS(UIInningsSummary, OnClose)

namespace {
// Adds an "s" for every number but 1, so 0 gives "0 runs". `what` must be a singular noun that
// forms its plural this way.
std::string FormatCount(uint32_t number, const char* what) {
    return fmt::format("{} {}{}", number, what, number == 1 ? "" : "s");
}
std::string NameOfPlayer(uint32_t id) { return ProjectInstaller::Get().Teams->GetPlayer(id).Player.DisplayName; }
} // namespace

void UIInningsSummary::ShowBattingTeamSummary(const InningsSummary& innings) {
    m_Subtitle->Text =
        "You scored " + FormatCount(innings.RunsScored, "run") + " and lost " + FormatCount(innings.NumWickets, "wicket");
    FillLists(innings);
}
void UIInningsSummary::ShowBowlingTeamSummary(const InningsSummary& innings) {
    m_Subtitle->Text = "You took " + FormatCount(innings.NumWickets, "wicket") + ". Opponent scored " +
                       FormatCount(innings.RunsScored, "run") + ".";
    FillLists(innings);
}
// The summary may have several entries for one batsman; the list shows their sum.
void UIInningsSummary::FillLists(const InningsSummary& innings) {
    Object().SetActive(true);
    // The title is the batting team's name for both sides.
    m_Title->Text = ProjectInstaller::Get().Teams->GetTeam(innings.BattingTeamId).FullName;
    std::vector<BatsmanSummary> batsmen;
    for (const BatsmanSummary& spell : innings.BattingSummary) {
        auto known = std::ranges::find(batsmen, spell.BatsmanId, &BatsmanSummary::BatsmanId);
        // Inserting at the end lists batsmen in order of first appearance. The returned iterator
        // replaces `known`, since growing the vector may invalidate the old one.
        if (known == batsmen.end()) known = batsmen.insert(known, {spell.BatsmanId});
        // Entries of 10 runs off 8 balls and 5 off 4 for the same batsman end up as "15 (12)".
        known->RunsScored += spell.RunsScored;
        known->BallsFaced += spell.BallsFaced;
    }
    // The text is built by appending, so without clearing it the previous innings would remain
    // above the new one.
    m_BatsmenList->Text.clear();
    for (const BatsmanSummary& batsman : batsmen)
        m_BatsmenList->Text +=
            fmt::format("{} - {} ({})\n", NameOfPlayer(batsman.BatsmanId), batsman.RunsScored, batsman.BallsFaced);
    m_BowlersList->Text.clear();
    // Unlike the batsmen, bowlers get one line per entry, with nothing added up.
    for (const BowlerSummary& bowler : innings.BowlingSummary)
        m_BowlersList->Text +=
            fmt::format("{} - {} for {}\n", NameOfPlayer(bowler.BowlerId), bowler.WicketsTaken, bowler.RunsGiven);
}
void UIInningsSummary::OnClose() {
    // Hidden before the signal goes out, so that a listener that opens the panel again is not
    // undone.
    Object().SetActive(false);
    ProjectInstaller::Get().Signals->Fire(ClientInningsSummaryClosedSignal{});
}
} // namespace tAvmo::CricketGame::GameUI
