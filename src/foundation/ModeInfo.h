// The properties of each game mode. Code should ask for the property that it needs, not which mode it is:
// if (CurrentMode().IsTestMatch) ..
// The rows are in flow/ModeInfo.cpp.
#pragma once

class CGameFSM;
class CMatchScoreManager;
enum class CGameFSM_EGameMode;
enum class CWorldTourTeam_EMatchStatus;
enum class VQ_UIPage_EUIPageId;

struct ModeInfo {
    CGameFSM_EGameMode Mode{};
    // --- The rules of a match
    bool IsOnline = false;            // a match between two devices; a bot plays if nobody else is found
    bool IsPractice = false;          // practice in the nets: runs do not count and an innings never ends
    bool IsCareerStep = false;        // a step of the career, which `CCareerModeManager` begins and ends
    bool IsTestMatch = false;         // a test match: four innings over five days, in white clothes
    bool IsTutorial = false;          // a new user's first match, in which he learns to play
    bool IsSuperOver = false;         // the `SuperOverManager` decides what follows each match
    int Wickets = 10;                 // number of wickets that end an innings
    bool HasPresetRunTargets = false; // the user only chases targets that the mode sets, against an AI that is less cautious
    bool HasScriptedBalls = false;    // the AI bowls the balls of a real match, each from its side of the wicket
    bool DoesAIBowlNoBalls = true;
    // The page with the score during play. `CreateModeInfos` sets the usual one if an entry names none.
    VQ_UIPage_EUIPageId ScoreDisplayPage{};
    // File of an unfinished match, and key of a set-up that was interrupted before the first ball; empty if the mode saves none
    std::string SaveFile, MatchSetUpKey;
    void (CMatchScoreManager::*RecordResult)() = nullptr; // records the result of a match; null if other code does that
    bool ShouldDeleteSaveAfterResult = false;
    bool CountsForWeeklyGoals = true;
    // Begins a new match after the user has given up an unfinished one. If null, the main menu opens instead.
    void (CGameFSM::*StartNewMatch)() = nullptr;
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
    bool ShowsGoalBeforeMatch = false;  // the user reads what to achieve while his team comes onto the ground
    // Whether the match has won a whole series. The players then celebrate with the cup.
    bool (*HasWonSeries)() = nullptr;
    std::function<void(CGameFSM&)> OpenPageAfterMatch; // if empty, the main menu opens
    bool DoesQuitLeadToMainMenu = false;               // otherwise QUIT leads where the end of a match leads
};
const ModeInfo& ModeInfoOf(CGameFSM_EGameMode mode); // modes without an entry get default values
const ModeInfo& CurrentMode();
