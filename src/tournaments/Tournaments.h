// What the tournaments have in common, and how one of them stands.
#pragma once

class CGameFSM;
enum class CGameSettings_ETournamentMode;
enum class CGameSettings_TeamIdMode;
struct CFixtures;
struct CItemData;
struct CupPlan;
struct CWorldTour;
struct CWorldTourTeam;
struct teamstats;

namespace Tournaments {
using Mode = CGameSettings_ETournamentMode;
using Match = std::shared_ptr<CWorldTourTeam>;
using Table = std::vector<std::shared_ptr<teamstats>>;

constexpr int Final = 10000; // the id of the match that decides a cup

const std::vector<const CupPlan*>& All();                 // in their places
bool Add(const std::string& file, std::string_view text); // false for one that nobody can play; its mistake is told with its line
const CupPlan* Of(Mode tournament);                       // null for the world cup, which has dates and no table
const CupPlan* Of(CGameSettings_TeamIdMode teams);
const CupPlan* WithId(std::string_view id);
const CupPlan* Current();
bool AreInCash();  // the matches of the current one
bool AreOfClubs(); // its sides

// The one the player is in: its tour, and the match that is booked next.
std::shared_ptr<CWorldTour>& Tour(CGameFSM& game, const CupPlan& cup);
const Match& OnGoing(const CGameFSM& game, const CupPlan& cup);
void PutOn(CGameFSM& game, const CupPlan& cup, Match match);
void Save(CGameFSM& game, const CupPlan& cup);
std::vector<std::shared_ptr<CFixtures>> Stages(CGameFSM& game, const CupPlan& cup);

const std::vector<int>& Sides(Mode tournament);
const std::vector<int>& Group(Mode tournament, bool isB); // nobody where there are no groups

// The points table of these sides, the best first. Knock-out matches do not count.
Table TableOf(const std::vector<std::shared_ptr<CFixtures>>& stages, const std::vector<int>& sides, Mode tournament);
int PlaceOf(const Table& table, int side);                                        // from 1; 0 for somebody else
Match NextMatch(const std::vector<std::shared_ptr<CFixtures>>& stages, int side); // null when there is none yet

bool HasSides(const CWorldTourTeam& match);
bool HasResult(const CWorldTourTeam& match);
bool Plays(const CWorldTourTeam& match, int side);
int Other(const CWorldTourTeam& match, int side);
int Loser(const CWorldTourTeam& match);

const CItemData* PrizeOf(Mode tournament, int overs);        // for who wins its last match
int CashOf(const CupPlan& cup, int overs);                   // in it
int FeeOf(const CupPlan& cup, const char* stage, int overs); // QUALIFIER, SEMI or FINAL; in cash where the cup says so
int CostToTheEnd(const CupPlan& cup, int overs);             // of whoever wins every match
// The prize is for who plays himself. Half the innings of his matches may be left to the computer: so many are still free, not
// counting a match that is on. Below 0 the prize is lost.
int InningsToSimulate(CGameFSM& game, const CupPlan& cup);
int TimesWon(const CupPlan& cup);
void CountAsWon(const CupPlan& cup, const std::string& final); // once for each final, however often it is booked
std::string Standing(CGameFSM& game, const CupPlan& cup);      // where the user stands and what he needs
} // namespace Tournaments
