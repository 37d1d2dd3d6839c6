#include "foundation/ModeInfo.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "liveops/LiveChallengeManager.h"
#include "liveops/ZRTAcademyManager.h"
#include "liveops/ZRTVaultChallengeManager.h"
#include "menus/UnfinishedMatches.h"
#include "modes/CCareerModeManager.h"
#include "modes/MatchOfTheDayManager.h"
#include "modes/QuickMatch.h"
#include "modes/SuperOverManager.h"
#include "multiplayer/CMultiplayerModes.h"
#include "multiplayer/MatchMakingController.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchScoreManager.h"
#include "services/GenericAnalyticsEvents.h"
#include "tournaments/CWorldCup2023.h"
#include "tournaments/CupPlan.h"
#include "tournaments/OnlyBatting.h"
#include "tournaments/TestMatch.h"
#include "tournaments/Tournaments.h"

using Mode = CGameFSM_EGameMode;
using Page = VQ_UIPage_EUIPageId;
using Teams = CGameSettings_TeamIdMode;
namespace S = CGameSettings;

static std::vector<ModeInfo> CreateModeInfos() {
    using Game = CGameFSM;
    using Score = CMatchScoreManager;
    using Reports = GenericAnalyticsEvents;
    const auto ReturnToCareer = [](CGameFSM&) { CCareerModeManager::Instance->ContinueAfterMatch(); };
    return {
        {.Mode = Mode::QuickMatch,
         .SaveFile = "CurrentQuickMatchData",
         .MatchSetUpKey = S::QUICKMATCH_CHECKPOINT_DATA,
         .RecordResult = &Score::SetQuikMatchResult,
         .GoOn = &QuickMatch::GoOn,
         .StartNewMatch = &Game::QuickMatchODIButonPressed,
         .EntryFeeItem = "QUICKMATCH_*_OVER_FEE",
         .WinRewardItem = "QUICKMATCH_*_OVER_WIN_REWARD",
         .LossRewardItem = "QUICKMATCH_*_OVER_LOOSE_REWARD",
         .HasDifficultyLevels = true,
         .CanSimulateOvers = true,
         .ShowsGroundBeforeToss = true,
         .OpenPageAfterMatch = &Game::CheckForTouchTutorialPopUp,
         .TeamIdMode = Teams::QuickMatch,
         .NameInReports = "quickmatch",
         .MatchId = &S::Quick_Match_Id,
         .AddMatchToReport = &Reports::AddMatchId,
         .IsGameOverReported = true},
        {.Mode = Mode::TestMatch,
         .IsTestMatch = true,
         .SaveFile = S::m_TestMatchFileName,
         .MatchSetUpKey = S::TESTMATCH_CHECKPOINT_DATA,
         .RecordResult = &Score::SetTestMatchResult,
         .GoOn = &TestMatch::GoOn,
         .StartNewMatch = &Game::TestMatchButonPressed,
         .EntryFeeItem = "TESTMATCH_*_OVER_FEE", // `*` stands for the overs of a day
         .WinRewardItem = "TESTMATCH_*_OVER_WIN_REWARD",
         .LossRewardItem = "TESTMATCH_*_OVER_LOOSE_REWARD",
         .DrawRewardItem = "TESTMATCH_*_OVER_LOOSE_REWARD", // a draw after five days earns as much as a loss
         .CanSimulateOvers = true,
         .OpenPageAfterMatch = &Game::CheckForTouchTutorialPopUp,
         .TeamIdMode = Teams::TestMatch,
         .KitSuffix = "_Test",
         .MatchId = &S::Quick_Match_Id},
        {.Mode = Mode::MatchOfTheDay,
         .SaveFile = S::m_MatchOfTheDayFileName,
         .GoOn = &MatchOfTheDayManager::GoOn,
         .IsStillPlayable = &MatchOfTheDayManager::IsStillPlayable,
         .StartNewMatch = &Game::MatchoftheDayBtnClicked,
         .WinRewardItem = "ITEM_*_OVER_MATCHOFTHEDAY_FEE",
         .ShowsGroundBeforeToss = true,
         .TeamIdMode = Teams::MatchOfTheDay,
         .NameInReports = "zrt_live_mtod",
         .MatchId = &S::Match_Of_The_Day_Match_Id,
         .ReportInOwnWay = &MatchOfTheDayManager::ReportToAnalytics},
        {.Mode = Mode::FlashbackSuperOver,
         .IsSuperOver = true,
         .Wickets = 2,
         .SaveFile = S::m_FlashbackSuperOverFileName,
         .GoOn = &FlashbackSuperOverManager::GoOn,
         .FindPaidMatches = &FlashbackSuperOverManager::FindPaidMatches,
         .StartNewMatch = &Game::FlashBackSuperOverButtonClicked,
         .WinRewardItem = "SUPEROVER_FLASHBACK_WIN_REWARD",
         .ShowsScoreCardAfterResult = false,
         .OpenPageAfterMatch = &Game::ChangeStateToFlashBackSuperOver,
         .DoesQuitLeadToMainMenu = true,
         .TeamIdMode = Teams::FlashbackSuperOver,
         .EventPrefix = "c_superover_flashback_",
         .MatchId = &S::LiveChallenge_Match_Id,
         .ReportInOwnWay = &SuperOverManager::ReportToAnalytics,
         .IsGameOverReported = true},
        {.Mode = Mode::CustomSuperOver,
         .IsSuperOver = true,
         .Wickets = 2,
         .SaveFile = S::m_CustomSuperOverFileName,
         .MatchSetUpKey = S::CUSTOM_SUPEROVER_CHECKPOINT_DATA,
         .GoOn = &CustomSuperOverManager::GoOn,
         .StartNewMatch = &Game::CustomSuperOverButtonClicked,
         .WinRewardItem = "SUPEROVER_CUSTOM_WIN_REWARD",
         .ShowsScoreCardAfterResult = false,
         .OpenPageAfterMatch = &Game::ChangeStateToCustomSuperOver,
         .DoesQuitLeadToMainMenu = true,
         .TeamIdMode = Teams::CustomSuperOver,
         .EventPrefix = "c_superover_custom_",
         .MatchId = &S::LiveChallenge_Match_Id,
         .ReportInOwnWay = &SuperOverManager::ReportToAnalytics},
        {.Mode = Mode::ZRTAcademy,
         .SaveFile = S::m_ZRTAcademyFileName,
         .SaveFileOfCurrentMatch = &ZRTAcademyManager::SaveFileOfCurrentSeason,
         .GoOn = &ZRTAcademyManager::GoOn,
         .CurrentSeason = &ZRTAcademyManager::CurrentSeasonId,
         .StartNewMatch = &Game::ChangeStateToZRTAcademySelection,
         .OpenPageAfterMatch = &Game::ChangeStateToZRTAcademySelection,
         .DoesQuitLeadToMainMenu = true,
         .TeamIdMode = Teams::ZRTAcademy,
         .Seasons = &DataManager::academySeasonData,
         .NameInReports = "academy"},
        {.Mode = Mode::ZRTVault,
         .SaveFile = "VaultMatchData",
         .SaveFileOfCurrentMatch = &ZRTVaultChallengeManager::SaveFileOfCurrentMatch,
         .GoOn = &ZRTVaultChallengeManager::GoOn,
         .CurrentSeason = &ZRTVaultChallengeManager::CurrentSeasonId,
         .StartNewMatch = &Game::ChangeStateToZRTVaultChallengeSelection,
         .OpenPageAfterMatch = &Game::ChangeStateToZRTVaultChallengeSelection,
         .TeamIdMode = Teams::ZRTVault,
         .Seasons = &DataManager::vaultSeasonData,
         .NameInReports = "zrt_live_vault"},
        {.Mode = Mode::LiveChallenge,
         .HasScriptedBalls = true,
         .SaveFile = "LiveChallengeMatchData",
         .RecordResult = &Score::SetQuikMatchResult,
         .GoOn = &LiveChallengeManager::GoOn,
         .IsStillPlayable = &LiveChallengeManager::IsStillPlayable,
         .StartNewMatch = &Game::ShowLiveChallenge,
         .TeamIdMode = Teams::LiveChallenge,
         .NameInReports = "zrt_live_turning_point",
         .MatchId = &S::LiveChallenge_Match_Id,
         .ReportInOwnWay = &LiveChallengeManager::ReportToAnalytics,
         .IsGameOverReported = true},
        {.Mode = Mode::SkillMatch,
         .IsRunByCareer = true,
         .SaveFile = "CareerMatchData",
         .SaveFileOfCurrentMatch = &CCareerModeManager::SaveFileOfCurrentStep,
         .RecordResult = &Score::SetQuikMatchResult,
         .CountsForProfile = false,
         .GoOn = &CCareerModeManager::GoOn,
         .StartNewMatch = &Game::ChangeStateToCareerMode,
         .OpenPageAfterMatch = ReturnToCareer,
         .TeamIdMode = Teams::CareerMode,
         .MatchId = &S::Academy_Match_Id},
        {.Mode = Mode::CareerModeCompleteMatch,
         .IsRunByCareer = true,
         .SaveFile = "CareerMatchData",
         .SaveFileOfCurrentMatch = &CCareerModeManager::SaveFileOfCurrentStep,
         .RecordResult = &Score::SetQuikMatchResult,
         .GoOn = &CCareerModeManager::GoOn,
         .StartNewMatch = &Game::ChangeStateToCareerMode,
         .ShowGoalBeforeMatch = [] { CCareerModeManager::Instance->OnLoadingComplete(); },
         .FinishSeriesIfWon = [] { return CCareerModeManager::Instance->HasJustCompletedCareer(); },
         .OpenPageAfterMatch = ReturnToCareer,
         .TeamIdMode = Teams::CareerMode,
         .MatchId = &S::Academy_Match_Id},
        {.Mode = Mode::OnlyBatting,
         .IsOnlyChase = true,
         .SaveFile = "OnlyBattingMatchData",
         .RecordResult =
             [](Score& score) {
                 score.SetQuikMatchResult();
                 OnlyBatting::SaveResultAndReward();
             },
         .GoOn = &OnlyBatting::GoOn,
         .StartNewMatch = &Game::OnlyBattingButonPressed,
         .FinishSeriesIfWon = OnlyBatting::FinishSeriesIfWon,
         .OpenPageAfterMatch = OnlyBatting::OpenPageAfterMatch,
         .TeamIdMode = Teams::QuickMatch,
         .NameInReports = "quickmatch"},
        {.Mode = Mode::WorldCup23,
         .DoesAIBowlNoBalls = false,
         .SaveFile = "WorldCupMatchData",
         .GoOn = &WorldCup2023MatchesUIManager::GoOn,
         .IsStillPlayable = &WorldCup2023MatchesUIManager::IsStillPlayable,
         .StartNewMatch = &Game::ChangeStateToWorldCup2023,
         .ShowsScoreCardAfterResult = false,
         .ShowsGroundBeforeToss = true,
         .OpenPageAfterMatch = &Game::ChangeStateToWorldCup2023,
         .TeamIdMode = Teams::NONE,
         .Tournament = S::ETournamentMode::WorldCup2023,
         .KitSuffix = "_2023"},
        {.Mode = Mode::QPLTournament,
         .RecordResult = &Score::CheckForQPLMatchResult,
         .GoOn = &Tournaments::GoOn,
         .FindPaidMatches = &Tournaments::FindPaidMatches,
         .NameReward = &Tournaments::NamePrize,
         .CanSimulateOvers = true,
         .OpenPageAfterMatch = Tournaments::OpenPageAfterMatch,
         .DoesQuitLeadToMainMenu = true,
         .MatchId = &S::Tournament_Match_Id,
         .AddMatchToReport = &Score::AddTournamentParameters,
         .IsGameOverReported = true}, // each tournament has its other properties in a `CupPlan`
        {.Mode = Mode::Multiplayer,
         .IsOnline = true,
         .RecordResult = &Score::SetMultiplayerMatchResult,
         .TeamIdMode = Teams::Multiplayer,
         .NameInReports = "multiplayer",
         .MatchId = &S::Multiplayer_Match_Id,
         .AddMatchToReport = &MatchMakingController::AddMatchToReport},
        {.Mode = Mode::VPLMultiplayer,
         .IsOnline = true,
         .RecordResult = &Score::SetMultiplayerMatchResult,
         .NameReward = &CMultiplayerModes::NameLeagueReward,
         .TeamIdMode = Teams::VPLMultiplayer,
         .NameInReports = "multiplayer_vpl",
         .MatchId = &S::VPL_Multiplayer_Match_Id,
         .AddMatchToReport = &MatchMakingController::AddMatchToReport},
        {.Mode = Mode::Nets,
         .IsPractice = true,
         .IsRunByCareer = true,
         .DoesAIBowlNoBalls = false,
         .ScoreDisplayPage = Page::Nets_Mode_HUD,
         .CountsForWeeklyGoals = false,
         .CountsForProfile = false,
         .OpenPageAfterMatch = ReturnToCareer,
         .TeamIdMode = Teams::CareerMode},
        {.Mode = Mode::Tutorial,
         .IsTutorial = true,
         .CountsForWeeklyGoals = false,
         .CountsForProfile = false,
         .TeamIdMode = Teams::QuickMatch},
        {.Mode = Mode::CareerMode, .CountsForWeeklyGoals = false, .TeamIdMode = Teams::CareerMode},
        {.Mode = Mode::LiveScenario, .IsGameOverReported = true},
        {.Mode = Mode::WorldTour, .MatchId = &S::Tournament_Match_Id, .AddMatchToReport = &Reports::AddMatchId},
        {.Mode = Mode::None, .TeamIdMode = Teams::NONE},
        // these two are pages without matches, and stay open
        {.Mode = Mode::Store, .OpenPageAfterMatch = [](CGameFSM&) {}},
        {.Mode = Mode::ManageTeam, .OpenPageAfterMatch = [](CGameFSM&) {}},
    };
}

const std::map<CGameFSM_EGameMode, ModeInfo>& AllModes() {
    static const std::map<Mode, ModeInfo> infos = [] {
        std::map<Mode, ModeInfo> all;
        for (ModeInfo& row : CreateModeInfos()) all.emplace(row.Mode, std::move(row));
        for (const std::string& name : Types::EnumNames(typeid(Mode))) { // modes without a row get default values
            const auto other = static_cast<Mode>(*Types::EnumValue(typeid(Mode), name));
            all.try_emplace(other).first->second.Mode = other;
        }
        for (auto& [id, info] : all) {
            if (info.ScoreDisplayPage == Page::NONE_PAGE) info.ScoreDisplayPage = Page::INGAME_SCORE_HUD_PAGE;
            if (info.EventPrefix.empty()) info.EventPrefix = "c_" + info.NameInReports + "_";
        }
        return all;
    }();
    return infos;
}
const ModeInfo& ModeInfoOf(CGameFSM_EGameMode mode) {
    const auto info = AllModes().find(mode);
    return info == AllModes().end() ? AllModes().at(Mode::None) : info->second;
}
const ModeInfo& ModeInfoOf(CGameSettings_TeamIdMode teams) {
    for (const auto& [mode, info] : AllModes())
        if (info.TeamIdMode == teams) return info;
    return ModeInfoOf(Mode::None);
}
const ModeInfo& CurrentMode() { return ModeInfoOf(CGameFSM::S_FSM ? CGameFSM::S_FSM->CurrentGameMode : Mode::None); }
void SetCurrentMode(CGameFSM_EGameMode mode, const CupPlan* cup) {
    auto& game = *CGameFSM::S_FSM;
    const ModeInfo& info = ModeInfoOf(mode);
    const auto all = FindAllInScenes<LiveOpsChallengeManager>();
    const auto series = std::ranges::find(all, mode, [](const auto& each) { return each->m_GameMode; });
    game.CurrentGameMode = mode;
    game.m_CurrentLiveOpsChallengeManager = series == all.end() ? Ref<LiveOpsChallengeManager>() : *series;
    S::m_CurrentTeamIdMode = cup ? cup->Teams : info.TeamIdMode.value_or(S::m_CurrentTeamIdMode);
    S::m_CurrentTournamentMode = cup ? cup->Tournament : info.Tournament;
    if (info.TeamIdMode == Teams::QuickMatch) mode == Mode::QuickMatch ? S::RestoreQuickMatchTeams() : S::BackUpQuickMatchTeams();
}
