// The plan of a cup, as it is written in assets/cups/. Tournaments.h has the functions for all cups.
#pragma once

enum class CGameSettings_ETournamentMode;
enum class CGameSettings_TeamIdMode;
enum class CGameState_StateEvents;
enum class VQ_UIPage_EUIPageId;

struct KnockOutMatchPlan {
    // Teams are named by their results: "3" is third in the table, "A1" is first in group A. "W2" is the winner and "L2" the
    // loser of the second knock-out match.
    std::string Home, Away;
    std::string Title;            // if empty, pages show the round's name instead
    bool IsAwayFavourite = false; // the away team is more likely to win if the AI plays both teams
};
struct KnockOutRoundPlan {
    std::string Name;
    std::vector<KnockOutMatchPlan> Matches;
    // a text for a team that reaches this round, in place of the usual one
    std::optional<std::string> Reached;
};
struct CupPlan {
    // the name of the cup in saves; it must never change once somebody has played the cup
    std::string Key;
    int Place = 0;     // the position in the list of cups
    std::string Name;  // the name of the tour and its season in saves; shown nowhere
    std::string Title; // shown in the list, such as "MEN'S-WORLD CUP"
    // the picture on the cup's tile and in the message about its end
    std::string Trophy = "Icons/trophy";
    std::string Begins = "2024-06-01";
    // Ids of the teams, in one table or two groups. In each of them, every team plays against every other team once.
    std::vector<std::vector<int>> Groups;
    std::vector<KnockOutRoundPlan> Rounds; // the rounds of the knock-out; the last one is the final
    // replaces the usual text for a team that is out before the final
    std::string Missed;
    int Price = 0; // the price in coins for unlocking the cup
    // key of the prize in RemoteItemsData; the star stands for the number of overs
    std::string Prize = "WC_2019_REWARD_*";
    bool IsInCash = false;                    // whether the matches cost cash instead of coins
    std::vector<int> Overs{2, 5, 10, 20, 50}; // the numbers of overs that the user can choose from
    int DrawPoints = 1, Experience = 0;       // points for a tie, and experience for a win
    int Reviews = 0;                          // reviews, except for the opponent's batsmen, who have one; 0 means one
    // A cup of clubs follows the rules of the Vorn Premier League: an advert and the choice of the squad before each match, and
    // the league's own power play and field settings.
    bool IsOfClubs = false;

    // These members are worked out after loading.
    std::string File; // the file that contains this plan
    CGameSettings_ETournamentMode Tournament{};
    CGameSettings_TeamIdMode Teams{};
    // keys of the saves: the unfinished match, a match that is set up but not begun, and the progress of the cup
    std::string UnfinishedMatchFile, MatchSetUpKey, CupProgressKey;
    int TourId = 0;
    CGameState_StateEvents State{};
    VQ_UIPage_EUIPageId Page{};
    bool HasGroups = false;
    int LeagueMatchesPerTeam = 0;
    // how many teams of the table, or of each group, reach the knock-out
    int QualifyingTeamsPerGroup = 0;
    std::vector<int> Sides;
};
