#pragma once

class CMatchData;
enum class CGameFSM_EGameMode;
struct CCheckPointData;

// A match that the user has left, or has paid for but not begun.
struct UnfinishedMatch {
    std::string SaveFile, Season;               // `Season` tells which season or match is meant in modes that have several
    std::shared_ptr<CMatchData> SavedMatch;     // null before the first ball
    std::shared_ptr<CCheckPointData> PaidSetUp; // set-up of a match whose fee is paid, but whose first ball is still to come
    bool Exists() const { return SavedMatch || PaidSetUp; }
};
enum class GoOnObstacle { None, DamagedSave, EventOver, NotLoaded, NewerGameNeeded }; // why a match cannot go on

// Each mode has its own save; the main menu offers the match that was played last. What a mode does in its own way is in its row
// (`foundation/ModeInfo.h`).
namespace UnfinishedMatches {
// Marks the running match as the one played last. Called when the match is saved or its fee is paid.
void AddCurrentMatchToUnfinishedList();
std::optional<UnfinishedMatch> FindLastUnfinishedMatch(); // empty if no match can be resumed
UnfinishedMatch FindMatchOfCurrentMode();
bool IsCurrentMatchKept(); // whether the user can leave the current match and go on with it later
CGameFSM_EGameMode ModeOf(const UnfinishedMatch& match);
std::string TeamsText(const UnfinishedMatch& match), ScoreText(const UnfinishedMatch& match);

// Opens the page that asks whether to go on with the current mode's unfinished match. Returns false if there is none.
bool Offer();
// The only way into an unfinished match. If it is barred, the main menu opens, and a message tells the user why.
void GoOn(const UnfinishedMatch& match);

// The last step of each mode's `GoOn`: opens the ball, or the page of the set-up, at which the user has left the match.
void Resume(const UnfinishedMatch& match);
} // namespace UnfinishedMatches
