#include "data/CGameSettings_Match.h"

#include "bowling/BowlingEnums.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/ResettableVariables.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/CCheckPointData.h"
#include "platform/storage/Storage.h"
#include "presentation/StadiumEnums.h"
#include "scoring/ScoringEnums.h"

namespace CGameSettings {
TeamIdMode m_CurrentTeamIdMode;
ETournamentMode m_CurrentTournamentMode;
int m_UserTeamId = 40009;
int m_OpponentTeamId = 40015;
std::string UserTeamName;
bool IsTwoOverMatchEnabled, IsFiveOverMatchEnabled;
int CurrentStadiumID = 1;
MatchConditions Conditions{.m_SelectedStadiumScene = EGameScenes::GameScene_07_V1,
                           .m_SelectedDayMode = DayMode::Afternoon,
                           .OutfieldType = OutfieldType::Dry};
// reset for each match, because scripted matches choose their own outfield
static const PerMatchVariables OutfieldIsReset{Conditions.OutfieldType};
::BattingControlType BattingControlType = ::BattingControlType::D_Pad;
::BowlingControlType BowlingControlType = ::BowlingControlType::Touch_MiniPitch;
EOrderSelectionLocation m_BattingOrderSelection, m_BowlingOrderSelection;
bool m_IsSuperOverMatchOnDraw;
int m_Match_Entry_Fee_GC, m_Match_Entry_Fee_PC;
std::string m_StadiumSelectionFeeGC = "0";
std::string m_StadiumSelectionFeePC = "0";
std::string m_StadiumSelectionFeeRM = "0";
int m_LastConfirmedEntryFeeForTournament, m_Reward_Win_QuickMatch, m_Reward_Loss_QuickMatch, m_Reward_Win_TestMatch,
    m_Reward_Loss_TestMatch, m_Reward_Win_MatchOfTheDay;
EAutoPlayType AutoPlayType;
int Autoplay_Amount_GC;
bool SkipAutoPlay, ContinueAfterAutoPlay;
std::string Quick_Match_Id = "1";
std::string Tournament_Match_Id = "2";
std::string Multiplayer_Match_Id = "3";
std::string Academy_Match_Id = "4";
std::string Match_Of_The_Day_Match_Id = "5";
std::string VPL_Multiplayer_Match_Id = "6";
std::string LiveChallenge_Match_Id = "livechallenge";
int64_t LiveChallenge_EndTime;
int16_t LiveScenarioTargetScore, LiveScenarioTargetWicket;
ECheckPoints CompletedCheckPoint;
std::shared_ptr<CCheckPointData> CheckPointData;

PER_MATCH_VARIABLE(CM_BowlingSide);
} // namespace CGameSettings

void CGameSettings::SetConditions(const MatchConditions& conditions) {
    Conditions = conditions;
    Preferences::Set("PitchType", static_cast<int>(conditions.PitchType));
}
bool CGameSettings::IsMultiplayer() { return ModeInfoOf(m_CurrentTeamIdMode).IsOnline; }
