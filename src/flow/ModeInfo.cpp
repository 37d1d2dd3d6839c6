#include "foundation/ModeInfo.h"
#include "data/CGameSettings_Files.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "modes/CCareerModeManager.h"
#include "multiplayer/CMultiplayerModes.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/OnlyBatting.h"
#include "tournaments/Tournaments.h"

using Mode = CGameFSM_EGameMode;
using Page = VQ_UIPage_EUIPageId;
namespace S = CGameSettings;

static std::vector<ModeInfo> CreateModeInfos() {
    using Game = CGameFSM;
    using Score = CMatchScoreManager;
    const auto ReturnToCareer = [](CGameFSM&) { CCareerModeManager::Instance->ContinueAfterMatch(); };
    return {
        {.Mode = Mode::QuickMatch,
         .SaveFile = "CurrentQuickMatchData",
         .MatchSetUpKey = S::QUICKMATCH_CHECKPOINT_DATA,
         .RecordResult = &Score::SetQuikMatchResult,
         .ShouldDeleteSaveAfterResult = true,
         .StartNewMatch = &Game::QuickMatchODIButonPressed,
         .EntryFeeItem = "QUICKMATCH_*_OVER_FEE",
         .WinRewardItem = "QUICKMATCH_*_OVER_WIN_REWARD",
         .LossRewardItem = "QUICKMATCH_*_OVER_LOOSE_REWARD",
         .HasDifficultyLevels = true,
         .CanSimulateOvers = true,
         .ShowsGroundBeforeToss = true,
         .OpenPageAfterMatch = &Game::CheckForTouchTutorialPopUp},
        {.Mode = Mode::TestMatch,
         .IsTestMatch = true,
         .SaveFile = S::m_TestMatchFileName,
         .MatchSetUpKey = S::TESTMATCH_CHECKPOINT_DATA,
         .RecordResult = &Score::SetTestMatchResult,
         .ShouldDeleteSaveAfterResult = true,
         .StartNewMatch = &Game::TestMatchButonPressed,
         .EntryFeeItem = "TESTMATCH_*_OVER_FEE", // `*` stands for the overs of a day
         .WinRewardItem = "TESTMATCH_*_OVER_WIN_REWARD",
         .LossRewardItem = "TESTMATCH_*_OVER_LOOSE_REWARD",
         .DrawRewardItem = "TESTMATCH_*_OVER_LOOSE_REWARD", // a draw after five days earns as much as a loss
         .CanSimulateOvers = true,
         .OpenPageAfterMatch = &Game::CheckForTouchTutorialPopUp},
        {.Mode = Mode::MatchOfTheDay,
         .SaveFile = S::m_MatchOfTheDayFileName,
         .ShouldDeleteSaveAfterResult = true,
         .StartNewMatch = &Game::MatchoftheDayBtnClicked,
         .WinRewardItem = "ITEM_*_OVER_MATCHOFTHEDAY_FEE",
         .ShowsGroundBeforeToss = true},
        {.Mode = Mode::FlashbackSuperOver,
         .IsSuperOver = true,
         .Wickets = 2,
         .SaveFile = S::m_FlashbackSuperOverFileName,
         .StartNewMatch = &Game::FlashBackSuperOverButtonClicked,
         .WinRewardItem = "SUPEROVER_FLASHBACK_WIN_REWARD",
         .ShowsScoreCardAfterResult = false,
         .OpenPageAfterMatch = &Game::ChangeStateToFlashBackSuperOver,
         .DoesQuitLeadToMainMenu = true},
        {.Mode = Mode::CustomSuperOver,
         .IsSuperOver = true,
         .Wickets = 2,
         .SaveFile = S::m_CustomSuperOverFileName,
         .MatchSetUpKey = S::CUSTOM_SUPEROVER_CHECKPOINT_DATA,
         .StartNewMatch = &Game::CustomSuperOverButtonClicked,
         .WinRewardItem = "SUPEROVER_CUSTOM_WIN_REWARD",
         .ShowsScoreCardAfterResult = false,
         .OpenPageAfterMatch = &Game::ChangeStateToCustomSuperOver,
         .DoesQuitLeadToMainMenu = true},
        {.Mode = Mode::ZRTAcademy,
         .SaveFile = S::m_ZRTAcademyFileName,
         .StartNewMatch = &Game::ChangeStateToZRTAcademySelection,
         .OpenPageAfterMatch = &Game::ChangeStateToZRTAcademySelection,
         .DoesQuitLeadToMainMenu = true},
        {.Mode = Mode::ZRTVault,
         .SaveFile = "VaultMatchData",
         .StartNewMatch = &Game::ChangeStateToZRTVaultChallengeSelection,
         .OpenPageAfterMatch = &Game::ChangeStateToZRTVaultChallengeSelection},
        {.Mode = Mode::LiveChallenge,
         .HasScriptedBalls = true,
         .SaveFile = "LiveChallengeMatchData",
         .RecordResult = &Score::SetQuikMatchResult,
         .StartNewMatch = &Game::ShowLiveChallenge},
        {.Mode = Mode::SkillMatch,
         .IsCareerStep = true,
         .SaveFile = "CareerMatchData",
         .RecordResult = &Score::SetQuikMatchResult,
         .StartNewMatch = &Game::ChangeStateToCareerMode,
         .OpenPageAfterMatch = ReturnToCareer},
        {.Mode = Mode::CareerModeCompleteMatch,
         .IsCareerStep = true,
         .SaveFile = "CareerMatchData",
         .RecordResult = &Score::SetQuikMatchResult,
         .StartNewMatch = &Game::ChangeStateToCareerMode,
         .ShowsGoalBeforeMatch = true,
         .HasWonSeries = [] { return CCareerModeManager::Instance->HasJustCompletedCareer(); },
         .OpenPageAfterMatch = ReturnToCareer},
        {.Mode = Mode::OnlyBatting,
         .HasPresetRunTargets = true,
         .SaveFile = "OnlyBattingMatchData",
         .RecordResult = &Score::SetQuikMatchResult,
         .StartNewMatch = &Game::OnlyBattingButonPressed,
         .HasWonSeries = OnlyBatting::HasWonSeries,
         .OpenPageAfterMatch = OnlyBatting::OpenPageAfterMatch},
        {.Mode = Mode::WorldCup23,
         .DoesAIBowlNoBalls = false,
         .SaveFile = "WorldCupMatchData",
         .StartNewMatch = &Game::ChangeStateToWorldCup2023,
         .ShowsScoreCardAfterResult = false,
         .ShowsGroundBeforeToss = true,
         .OpenPageAfterMatch = &Game::ChangeStateToWorldCup2023},
        {.Mode = Mode::QPLTournament,
         .RecordResult = &Score::CheckForQPLMatchResult,
         .NameReward = &Tournaments::NamePrize,
         .CanSimulateOvers = true,
         .OpenPageAfterMatch = Tournaments::OpenPageAfterMatch,
         .DoesQuitLeadToMainMenu = true}, // each tournament has its other properties in a `CupPlan`
        {.Mode = Mode::Multiplayer, .IsOnline = true, .RecordResult = &Score::SetMultiplayerMatchResult},
        {.Mode = Mode::VPLMultiplayer,
         .IsOnline = true,
         .RecordResult = &Score::SetMultiplayerMatchResult,
         .NameReward = &CMultiplayerModes::NameLeagueReward},
        {.Mode = Mode::Nets,
         .IsPractice = true,
         .IsCareerStep = true,
         .ScoreDisplayPage = Page::Nets_Mode_HUD,
         .CountsForWeeklyGoals = false,
         .OpenPageAfterMatch = ReturnToCareer},
        {.Mode = Mode::Tutorial, .IsTutorial = true, .CountsForWeeklyGoals = false},
        {.Mode = Mode::CareerMode, .CountsForWeeklyGoals = false},
        // these two are pages without matches, and stay open
        {.Mode = Mode::Store, .OpenPageAfterMatch = [](CGameFSM&) {}},
        {.Mode = Mode::ManageTeam, .OpenPageAfterMatch = [](CGameFSM&) {}},
    };
}

const ModeInfo& ModeInfoOf(CGameFSM_EGameMode mode) {
    static const std::map<Mode, ModeInfo> infos = [] {
        std::map<Mode, ModeInfo> all;
        for (ModeInfo& row : CreateModeInfos()) all.emplace(row.Mode, std::move(row));
        for (const std::string& name : Types::EnumNames(typeid(Mode))) { // modes without a row get default values
            const auto other = static_cast<Mode>(*Types::EnumValue(typeid(Mode), name));
            all.try_emplace(other).first->second.Mode = other;
        }
        for (auto& [id, info] : all)
            if (info.ScoreDisplayPage == Page::NONE_PAGE) info.ScoreDisplayPage = Page::INGAME_SCORE_HUD_PAGE;
        return all;
    }();
    const auto info = infos.find(mode);
    return info == infos.end() ? infos.at(Mode::None) : info->second;
}
const ModeInfo& CurrentMode() { return ModeInfoOf(CGameFSM::S_FSM ? CGameFSM::S_FSM->CurrentGameMode : Mode::None); }
