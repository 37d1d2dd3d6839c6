// A cup as one describes it in assets/cups/. All cups together are in Tournaments.h.
#pragma once

enum class CGameSettings_ETournamentMode;
enum class CGameSettings_TeamIdMode;
enum class CGameState_StateEvents;
enum class VQ_UIPage_EUIPageId;

struct PairPlan { // a match of the knock-out
    // "3" is third of the table, "A1" first of group A; "W2" and "L2" have won and lost the second match of the knock-out.
    std::string Home, Away;
    std::string Title;            // "": the round's name
    bool IsAwayFavourite = false; // where the computer plays both
};
struct RoundPlan {
    std::string Name;
    std::vector<PairPlan> Matches;
    std::optional<std::string> Reached; // told to whoever gets so far, in place of the usual words
};
struct CupPlan {
    std::string Key;                     // of its saves: it never changes once somebody plays the cup
    int Place = 0;                       // in the list
    std::string Name;                    // in reports
    std::string Title;                   // in the list: "MEN'S-WORLD CUP"
    std::string Trophy = "Icons/trophy"; // on its tile, and where one is told how it ended
    std::string Begins = "2024-06-01";
    std::vector<std::vector<int>> Groups;     // sides: one table or two groups, in which everybody meets everybody
    std::vector<RoundPlan> Rounds;            // the last one is the final
    std::string Missed;                       // told to whoever is out before the final, in place of the usual words
    int Price = 0;                            // in coins, to enter it once and for all
    std::string Prize = "WC_2019_REWARD_*";   // of RemoteItemsData; the star stands for the overs
    bool IsInCash = false;                    // what its matches cost
    std::vector<int> Overs{2, 5, 10, 20, 50}; // on offer
    int DrawPoints = 1, Experience = 0;       // for a tie, for a win
    int Reviews = 0;                          // of a side; 0: as in any match
    bool IsOfClubs = false; // an advert and the choice of the squad before each match, power play and fields of the league

    // What follows from it
    std::string File; // it stands in
    CGameSettings_ETournamentMode Tournament{};
    CGameSettings_TeamIdMode Teams{};
    std::string MatchFile, SetUpKey, ProgressKey; // of a match that waits, of one that has not begun, of the whole run
    int TourId = 0;
    CGameState_StateEvents State{};
    VQ_UIPage_EUIPageId Page{};
    bool HasGroups = false;
    int LeagueMatches = 0; // of each side
    int GoOn = 0;          // sides of the table, or of each group, that play on after it
    std::vector<int> Sides;
};
