// The properties of each game mode. Code should ask for the property that it needs, not which mode it is:
// if (CurrentMode().IsTestMatch) ..
// The rows are in flow/ModeInfo.cpp.
#pragma once

class AnalyticsEventParameters;
class CGameFSM;
class CMatchData;
class CMatchScoreManager;
class DataManager;
struct CupPlan;
struct SeasonDataInfo;
enum class CGameFSM_EGameMode;
enum class CGameSettings_ETournamentMode;
enum class CGameSettings_TeamIdMode;
enum class CWorldTourTeam_EMatchStatus;
enum class GoOnObstacle;
enum class VQ_UIPage_EUIPageId;
struct UnfinishedMatch;

enum class MatchReport { Start, StartOfThirdInnings, EndOfOver, EndOfInnings };

struct ModeInfo {
    CGameFSM_EGameMode Mode{};
    // --- The rules of a match
    bool IsOnline = false;         // a match between two devices; a bot plays if nobody else is found
    bool IsPractice = false;       // practice in the nets: runs do not count and an innings never ends
    bool IsRunByCareer = false;    // `CCareerModeManager` begins and ends it, as the steps of the career and all nets
    bool IsTestMatch = false;      // a test match: four innings over five days, in white clothes
    bool IsTutorial = false;       // a new user's first match, in which he learns to play
    bool IsSuperOver = false;      // the `SuperOverManager` decides what follows each match
    int Wickets = 10;              // number of wickets that end an innings
    bool IsOnlyChase = false;      // there is one innings, in which the user chases a target that the mode has set
    bool HasScriptedBalls = false; // the AI bowls the balls of a real match, each from its side of the wicket
    bool DoesAIBowlNoBalls = true;
    // The page with the score during play. `CreateModeInfos` sets the usual one if an entry names none.
    VQ_UIPage_EUIPageId ScoreDisplayPage{};
    // File of an unfinished match, and key of a set-up that was interrupted before the first ball; empty if the mode saves none
    std::string SaveFile, MatchSetUpKey;
    // Returns the save file of the current match, if each season, step or match of the mode has a file of its own. `file` is the
    // `SaveFile` of this account.
    std::string (*SaveFileOfCurrentMatch)(const std::string& file) = nullptr;
    std::function<void(CMatchScoreManager&)> RecordResult; // records the result of a match; empty if other code does that
    bool CountsForWeeklyGoals = true;
    bool CountsForProfile = true; // whether its balls count in the statistics of the user's profile
    // --- Going on with an unfinished match, or beginning another one in its place
    // Goes on with a match that is saved, or paid but not begun. Loads all that the match needs, whatever was played before. Only
    // `UnfinishedMatches::GoOn` calls it, and tells the user about an obstacle.
    GoOnObstacle (*GoOn)(const UnfinishedMatch& match) = nullptr;
    // Whether a saved match may still go on, if the mode's matches belong to a day or an event. If null, they always may.
    bool (*IsStillPlayable)(const CMatchData& saved) = nullptr;
    std::string (*CurrentSeason)() = nullptr; // the season of the current match, if a match is found again only with its season
    // All matches that are paid but not begun. If null, there can be one, whose set-up is saved under `MatchSetUpKey`.
    std::vector<UnfinishedMatch> (*FindPaidMatches)() = nullptr;
    // Begins a new match after the user has given up an unfinished one. If empty, the main menu opens instead.
    std::function<void(CGameFSM&)> StartNewMatch;
    // --- What a match costs and brings
    // Names in RemoteItemsData.json, in which `*` stands for the number of overs; empty for no fee, or no reward. The level of
    // difficulty is appended if the mode has levels.
    std::string EntryFeeItem; // paid on the page with the grounds
    std::string WinRewardItem, LossRewardItem, DrawRewardItem;
    // Returns the name of the reward, in modes where the result alone does not decide it.
    std::string (*NameReward)(CWorldTourTeam_EMatchStatus result) = nullptr;
    bool HasDifficultyLevels = false;
    bool CanSimulateOvers = false;         // the user can pay for overs that the computer plays in his place
    bool ShowsScoreCardAfterResult = true; // otherwise the button on the result page leads out of the match
    // --- What surrounds a match
    bool ShowsGroundBeforeToss = false; // the camera flies over the ground, with the flags of both teams
    // Shows the user what to achieve, while his team comes onto the ground. Null if the mode has no such page.
    void (*ShowGoalBeforeMatch)() = nullptr;
    // Returns whether the match has won a whole series, which it then finishes. The players celebrate with the cup.
    bool (*FinishSeriesIfWon)() = nullptr;
    std::function<void(CGameFSM&)> OpenPageAfterMatch; // if empty, the main menu opens
    bool DoesQuitLeadToMainMenu = false;               // otherwise QUIT leads where the end of a match leads
    // --- Teams and kits
    // Whose teams play. Players' cards, title data and field settings are kept by it. Each cup has a value of its own
    // (`CupPlan`). Old pages and tools have none, and keep that of the mode before.
    std::optional<CGameSettings_TeamIdMode> TeamIdMode;
    CGameSettings_ETournamentMode Tournament{};                   // the cup to which all its matches belong, if there is only one
    std::vector<SeasonDataInfo> DataManager::* Seasons = nullptr; // its seasons, each of which has teams and players of its own
    std::string KitSuffix;                                        // the ending of the names of its kits
    // --- Reports to analytics
    std::string NameInReports = "tournament";
    // The names of the events about its matches begin with this text. If an entry has none, it is made from `NameInReports`.
    std::string EventPrefix;
    std::string* MatchId = nullptr; // the variable with the id of the current match
    std::string CurrentMatchId() const { return MatchId ? *MatchId : ""; }
    // Adds what tells the current match from others: its id, and its place in a tournament. Null if the mode does not report its
    // matches, overs and innings in the usual way.
    void (*AddMatchToReport)(AnalyticsEventParameters& values) = nullptr;
    void (*ReportInOwnWay)(MatchReport what) = nullptr; // what the mode reports in place of the usual
    bool IsGameOverReported = false; // whether the result of the second innings is also reported as "game_over"
};
const ModeInfo& ModeInfoOf(CGameFSM_EGameMode mode);        // modes without an entry get default values
const ModeInfo& ModeInfoOf(CGameSettings_TeamIdMode teams); // the first mode with this `TeamIdMode`
const ModeInfo& CurrentMode();
// Says what is played from now on: the mode, whose teams play, which cup, and which series of scripted matches. Nothing remains
// of what was played before. In the main menu the mode is `None`. A cup begins with `Tournaments::Load`, which calls this
// function.
void SetCurrentMode(CGameFSM_EGameMode mode, const CupPlan* cup = nullptr);
const std::map<CGameFSM_EGameMode, ModeInfo>& AllModes();
