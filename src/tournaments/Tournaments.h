// Functions that all tournaments share, and the state of the tournament that the user plays.
#pragma once

class CGameFSM;
enum class CGameSettings_ETournamentMode;
enum class CGameSettings_TeamIdMode;
enum class CWorldTourTeam_EMatchStatus;
enum class GoOnObstacle;
struct CFixtures;
struct CItemData;
struct CupPlan;
struct CWorldTour;
struct CWorldTourTeam;
struct UnfinishedMatch;
struct teamstats;

namespace Tournaments {
using Mode = CGameSettings_ETournamentMode;
using Match = std::shared_ptr<CWorldTourTeam>;
using Table = std::vector<std::shared_ptr<teamstats>>;

constexpr int Final = 10000; // the id of a cup's final

const std::vector<const CupPlan*>& AllCups(); // in the order in which the pages show them
// Adds a cup from the text of its file. Returns false for a cup with a mistake, and logs the line.
bool AddCup(const std::string& file, std::string_view text);
// null outside tournaments, and for the daily world cup, which has no plan
const CupPlan* FindCup(Mode tournament);
const CupPlan* FindCup(CGameSettings_TeamIdMode teams);
const CupPlan* FindCupByKey(std::string_view id);
const CupPlan* CurrentCup();
bool DoMatchesCostCash();
bool IsClubCup();

// These functions read and change the user's current tournament: its tour, and the match whose result is recorded next.
std::shared_ptr<CWorldTour>& CurrentTour(CGameFSM& game, const CupPlan& cup);
const Match& CurrentMatch(const CGameFSM& game, const CupPlan& cup);
void SetCurrentMatch(CGameFSM& game, const CupPlan& cup, Match match);
void SaveProgress(CGameFSM& game, const CupPlan& cup);
void OpenPageAfterMatch(CGameFSM& game); // the page of the cup, or of all cups if it is over
std::vector<std::shared_ptr<CFixtures>> Stages(CGameFSM& game, const CupPlan& cup);

// CupEntry.cpp: entering a cup
// Makes the cup the current one, and loads its progress, teams and players. Returns false if they cannot be read.
bool Load(const CupPlan& cup);
void LoadProgress(const CupPlan& cup);
// Opens the loaded cup: at its unfinished match, at the set-up of its next match, or at its own page.
void Open(const CupPlan& cup);
bool OfferSavedMatch(const CupPlan& cup); // returns false if there is none
void OpenPage(const CupPlan& cup);        // the cup's own page, or the choice of a team if the user has none yet
GoOnObstacle GoOn(const UnfinishedMatch& match);
std::vector<UnfinishedMatch> FindPaidMatches();

const std::vector<int>& Sides(Mode tournament);
const std::vector<int>& SidesOfGroup(Mode tournament, bool isB); // empty if the tournament has no groups

// The points table of the teams in `sides`, with the best one first. Matches of the knock-out do not count.
Table CalculatePointsTable(const std::vector<std::shared_ptr<CFixtures>>& stages, const std::vector<int>& sides, Mode tournament);
// The position in the table, counted from 1; 0 if the team is not in it.
int PositionInTable(const Table& table, int side);
// null if the team has no further match at the moment
Match NextMatch(const std::vector<std::shared_ptr<CFixtures>>& stages, int side);

bool HasBothTeams(const CWorldTourTeam& match);
bool HasResult(const CWorldTourTeam& match);
bool Plays(const CWorldTourTeam& match, int side);
int OpponentOf(const CWorldTourTeam& match, int side);
int LoserOf(const CWorldTourTeam& match);

const CItemData* PrizeOf(Mode tournament, int overs); // the prize for winning the final
int CashPrizeOf(const CupPlan& cup, int overs);       // the cash in the prize for winning the final
// These two ask about the match that has just ended with `result`.
bool HasWonFinal(CWorldTourTeam_EMatchStatus result);
std::string NamePrize(CWorldTourTeam_EMatchStatus result); // empty if the match brings no prize
// `stage` is QUALIFIER, SEMI or FINAL. The fee is in cash if the cup's IsInCash is set, otherwise in coins.
int MatchFeeOf(const CupPlan& cup, const char* stage, int overs);
// the fees of all matches for a team that wins the cup
int TotalFeesToWinCup(const CupPlan& cup, int overs);
// How many more innings the user may simulate without losing the prize; negative if it is already lost. Half of the innings of
// the team's matches are allowed. The match under way is not counted yet.
int SimulatableInningsBeforePrizeLoss(CGameFSM& game, const CupPlan& cup);
int TimesWon(const CupPlan& cup);
// Counts each final only once, however often its result is recorded.
void CountCupWin(const CupPlan& cup, const std::string& final);
// a text about the user's position in the cup, and what the team needs to go through
std::string DescribeUserProspects(CGameFSM& game, const CupPlan& cup);
} // namespace Tournaments
