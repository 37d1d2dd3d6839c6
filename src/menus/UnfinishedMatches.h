#pragma once

class CMainMenu;
class CMatchData;
struct CCheckPointData;

// Unfinished matches. Each mode has its own save; the main menu offers the match that was played last.
namespace UnfinishedMatches {
struct Match {
    std::string SaveFile, Season;               // `Season` tells which season or match is meant in modes that have several
    std::shared_ptr<CMatchData> SavedMatch;     // null before the first ball
    std::shared_ptr<CCheckPointData> PaidSetUp; // set-up of a match whose fee is paid, but whose first ball is still to come
};
// Marks the running match as the one played last. Called when the match is saved or its fee is paid.
void AddCurrentMatchToUnfinishedList();
std::optional<Match> FindLastUnfinishedMatch(); // empty if no match can be resumed
std::string TeamsText(const Match& match), ScoreText(const Match& match);
// Resumes a match by going through the pages of its mode, as the user would. Stops on the way if the match can no longer be
// resumed.
Routine Resume(Ref<CMainMenu> menu, Match match);
} // namespace UnfinishedMatches
