// The match that is being set up or played: teams, ground, controls, prices, and whether the AI plays for the user
#pragma once

enum class BattingControlType;
enum class BowlingControlType;
enum class CBowlingData_EBowlingSide;
enum class CGameSettings_ECheckPoints;
enum class CGameSettings_EGameScenes;
enum class CGameSettings_EOrderSelectionLocation;
enum class CGameSettings_ETournamentMode;
enum class CGameSettings_TeamIdMode;
enum class DayMode;
enum class EAutoPlayType;
enum class OutfieldType;
enum class PitchType;
struct CCheckPointData;

// Where, when and on what a match is played. A match that is set up or saved has a record of its own. Each union is one value
// with two names: `CMatchData` calls the ground `m_SelectedStadium`, and `CCheckPointData` calls the pitch `m_PitchType`.
struct MatchConditions {
    union {
        CGameSettings_EGameScenes m_SelectedStadiumScene{}, m_SelectedStadium;
    };
    std::string m_SelectedStadiumLocation; // the ground's name
    ::DayMode m_SelectedDayMode{};
    union {
        ::PitchType PitchType{}, m_PitchType;
    };
    ::OutfieldType OutfieldType{};
};
// all members, for the DESCRIBE of these matches
#define MATCH_CONDITIONS m_SelectedStadiumScene, m_SelectedStadiumLocation, m_SelectedDayMode, PitchType, OutfieldType

namespace CGameSettings {
extern MatchConditions Conditions; // of the current match
// Also stores the pitch as a preference, from which quick matches and tournaments take its look.
void SetConditions(const MatchConditions& conditions);
inline auto& m_SelectedStadiumScene = Conditions.m_SelectedStadiumScene;
inline auto& m_SelectedStadiumLocation = Conditions.m_SelectedStadiumLocation;
inline auto& m_SelectedDayMode = Conditions.m_SelectedDayMode;
inline auto& PitchType = Conditions.PitchType;
inline auto& OutfieldType = Conditions.OutfieldType;

// Whose teams play, and which cup. They decide which lists of teams and players are loaded, and under which keys they are stored.
// `SetCurrentMode` sets both. Only the list of cups, the choice of an online mode and MY TEAM set the teams alone.
extern CGameSettings_TeamIdMode m_CurrentTeamIdMode;
extern CGameSettings_ETournamentMode m_CurrentTournamentMode;
extern int m_UserTeamId;     // may be outdated: use `UserTeamID()`, which also reads the team stored on the device
extern int m_OpponentTeamId; // may be outdated: use `OppoTeamID()`, which also reads the team stored on the device
extern std::string UserTeamName;
extern bool IsTwoOverMatchEnabled, IsFiveOverMatchEnabled;
extern int CurrentStadiumID;
extern ::BattingControlType BattingControlType;
extern ::BowlingControlType BowlingControlType;
extern CGameSettings_EOrderSelectionLocation m_BattingOrderSelection, m_BowlingOrderSelection;
extern CBowlingData_EBowlingSide CM_BowlingSide;
extern bool m_IsSuperOverMatchOnDraw;
extern int m_Match_Entry_Fee_GC, m_Match_Entry_Fee_PC;
extern std::string m_StadiumSelectionFeeGC, m_StadiumSelectionFeePC, m_StadiumSelectionFeeRM;
extern int m_LastConfirmedEntryFeeForTournament, m_Reward_Win_QuickMatch, m_Reward_Loss_QuickMatch, m_Reward_Win_TestMatch;
extern int m_Reward_Loss_TestMatch, m_Reward_Win_MatchOfTheDay;
extern EAutoPlayType AutoPlayType;
extern int Autoplay_Amount_GC;
extern bool SkipAutoPlay;          // the rest of a simulation is played without pauses
extern bool ContinueAfterAutoPlay; // the user wants to play on after a simulation
extern std::string Quick_Match_Id, Tournament_Match_Id;
extern std::string Multiplayer_Match_Id; // the server's match id once a match has been arranged
extern std::string Academy_Match_Id, Match_Of_The_Day_Match_Id, VPL_Multiplayer_Match_Id, LiveChallenge_Match_Id;
extern int64_t LiveChallenge_EndTime; // in seconds since 1970
extern int16_t LiveScenarioTargetScore, LiveScenarioTargetWicket;
extern CGameSettings_ECheckPoints CompletedCheckPoint;
extern std::shared_ptr<CCheckPointData> CheckPointData; // the saved set-up of the current match

bool IsMultiplayer();
} // namespace CGameSettings
