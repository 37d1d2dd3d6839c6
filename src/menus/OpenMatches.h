#pragma once

class CMainMenu;
class CMatchData;
struct CCheckPointData;

// Matches that were left, or cut off, before their end. Each mode keeps its own; the menu offers the one that was played last.
namespace OpenMatches {
struct Match {
    std::string File, Season;               // of a series that has several
    std::shared_ptr<CMatchData> Saved;      // since its first ball
    std::shared_ptr<CCheckPointData> SetUp; // until then: it is paid for
};
void Remember();             // that the running match is saved, or paid for
std::optional<Match> Last(); // none where nothing waits that can still be played
std::string Sides(const Match& match), Score(const Match& match);
// The player's way to it, through the pages of its mode, and on with it. He stays on the page where that is impossible by now.
Routine GoOn(Ref<CMainMenu> menu, Match match);
} // namespace OpenMatches
