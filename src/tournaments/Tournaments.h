// What the tournaments have in common, and how one of them stands.
#pragma once

enum class VQ_UIPage_EUIPageId;
class CGameFSM;
enum class CGameSettings_ETournamentMode;
enum class CGameSettings_TeamIdMode;
enum class CGameState_StateEvents;
struct CFixtures;
struct CItemData;
struct CWorldTour;
struct CWorldTourTeam;
struct teamstats;

namespace Tournaments {
using Mode = CGameSettings_ETournamentMode;
using Match = std::shared_ptr<CWorldTourTeam>;
using Table = std::vector<std::shared_ptr<teamstats>>;

struct Kind {
    Mode Tournament;
    CGameSettings_TeamIdMode Teams;
    const char* Id;
    std::string* ProgressKey; // of the user data that hold it
    int CGameFSM::*TourId;
    int* LeagueMatches; // of each side
    CGameState_StateEvents State;
    VQ_UIPage_EUIPageId Page;
    bool HasGroups;
    int GoOn; // sides of the table, or of each group, that play on after it
};
const Kind* Of(Mode tournament); // null for the world cup, which has dates and no table
const Kind* Of(CGameSettings_TeamIdMode teams);
const Kind* WithId(std::string_view id);
const Kind* Current();

// The one the player is in: its tour, and the match that is booked next.
std::shared_ptr<CWorldTour>& Tour(CGameFSM& game, const Kind& kind);
const Match& OnGoing(const CGameFSM& game, const Kind& kind);
void PutOn(CGameFSM& game, const Kind& kind, Match match);
void Save(CGameFSM& game, const Kind& kind);
std::vector<std::shared_ptr<CFixtures>> Stages(CGameFSM& game, const Kind& kind);

const std::vector<int>& Sides(Mode tournament);
const std::vector<int>& Group(Mode tournament, bool isB);

// The points table of these sides, the best first. Knock-out matches do not count.
Table TableOf(const std::vector<std::shared_ptr<CFixtures>>& stages, const std::vector<int>& sides, Mode tournament);
int PlaceOf(const Table& table, int side); // from 1; 0 for somebody else
Match NextMatch(const std::vector<std::shared_ptr<CFixtures>>& stages, int side); // null when there is none yet

bool HasSides(const CWorldTourTeam& match);
bool HasResult(const CWorldTourTeam& match);
bool Plays(const CWorldTourTeam& match, int side);
int Other(const CWorldTourTeam& match, int side);
int Loser(const CWorldTourTeam& match);

const CItemData* PrizeOf(Mode tournament, int overs);   // for who wins its last match
std::string Standing(CGameFSM& game, const Kind& kind); // where the user stands and what he needs
} // namespace Tournaments
