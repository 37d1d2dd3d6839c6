#include "foundation/ModeInfo.h"
#include "data/CGameSettings_Files.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchScoreManager.h"

using Mode = CGameFSM_EGameMode;
using Page = VQ_UIPage_EUIPageId;
namespace S = CGameSettings;

static std::vector<ModeInfo> CreateModeInfos() {
    using Game = CGameFSM;
    using Score = CMatchScoreManager;
    return {
        {.Mode = Mode::QuickMatch,
         .SaveFile = "CurrentQuickMatchData",
         .MatchSetUpKey = S::QUICKMATCH_CHECKPOINT_DATA,
         .RecordResult = &Score::SetQuikMatchResult,
         .ShouldDeleteSaveAfterResult = true,
         .WinRewardItem = "QUICKMATCH_*_OVER_WIN_REWARD", // `*` stands for the overs; the difficulty level is appended
         .LossRewardItem = "QUICKMATCH_*_OVER_LOOSE_REWARD",
         .StartNewMatch = &Game::QuickMatchODIButonPressed},
        {.Mode = Mode::TestMatch,
         .IsTestMatch = true,
         .SaveFile = S::m_TestMatchFileName,
         .MatchSetUpKey = S::TESTMATCH_CHECKPOINT_DATA,
         .RecordResult = &Score::SetTestMatchResult,
         .ShouldDeleteSaveAfterResult = true,
         .WinRewardItem = "TESTMATCH_*_OVER_WIN_REWARD", // `*` stands for the overs of a day
         .LossRewardItem = "TESTMATCH_*_OVER_LOOSE_REWARD",
         .DrawRewardItem = "TESTMATCH_*_OVER_LOOSE_REWARD", // a draw after five days earns as much as a loss
         .StartNewMatch = &Game::TestMatchButonPressed},
        {.Mode = Mode::MatchOfTheDay,
         .SaveFile = S::m_MatchOfTheDayFileName,
         .ShouldDeleteSaveAfterResult = true,
         .WinRewardItem = "ITEM_*_OVER_MATCHOFTHEDAY_FEE",
         .StartNewMatch = &Game::MatchoftheDayBtnClicked},
        {.Mode = Mode::FlashbackSuperOver,
         .IsSuperOver = true,
         .Wickets = 2,
         .SaveFile = S::m_FlashbackSuperOverFileName,
         .WinRewardItem = "SUPEROVER_FLASHBACK_WIN_REWARD",
         .StartNewMatch = &Game::FlashBackSuperOverButtonClicked},
        {.Mode = Mode::CustomSuperOver,
         .IsSuperOver = true,
         .Wickets = 2,
         .SaveFile = S::m_CustomSuperOverFileName,
         .MatchSetUpKey = S::CUSTOM_SUPEROVER_CHECKPOINT_DATA,
         .WinRewardItem = "SUPEROVER_CUSTOM_WIN_REWARD",
         .StartNewMatch = &Game::CustomSuperOverButtonClicked},
        {.Mode = Mode::ZRTAcademy, .SaveFile = S::m_ZRTAcademyFileName, .StartNewMatch = &Game::ChangeStateToZRTAcademySelection},
        {.Mode = Mode::ZRTVault, .SaveFile = "VaultMatchData", .StartNewMatch = &Game::ChangeStateToZRTVaultChallengeSelection},
        {.Mode = Mode::LiveChallenge,
         .HasScriptedBalls = true,
         .SaveFile = "LiveChallengeMatchData",
         .RecordResult = &Score::SetQuikMatchResult,
         .StartNewMatch = &Game::ShowLiveChallenge},
        {.Mode = Mode::SkillMatch,
         .SaveFile = "CareerMatchData",
         .RecordResult = &Score::SetQuikMatchResult,
         .StartNewMatch = &Game::ChangeStateToCareerMode},
        {.Mode = Mode::CareerModeCompleteMatch,
         .SaveFile = "CareerMatchData",
         .RecordResult = &Score::SetQuikMatchResult,
         .StartNewMatch = &Game::ChangeStateToCareerMode},
        {.Mode = Mode::OnlyBatting,
         .HasPresetRunTargets = true,
         .SaveFile = "OnlyBattingMatchData",
         .RecordResult = &Score::SetQuikMatchResult,
         .StartNewMatch = &Game::OnlyBattingButonPressed},
        {.Mode = Mode::WorldCup23,
         .DoesAIBowlNoBalls = false,
         .SaveFile = "WorldCupMatchData",
         .StartNewMatch = &Game::ChangeStateToWorldCup2023},
        {.Mode = Mode::QPLTournament,
         .RecordResult = &Score::CheckForQPLMatchResult}, // each tournament has its other properties in a `CupPlan`
        {.Mode = Mode::Multiplayer, .IsOnline = true, .RecordResult = &Score::SetMultiplayerMatchResult},
        {.Mode = Mode::VPLMultiplayer,
         .IsOnline = true,
         .RecordResult = &Score::SetMultiplayerMatchResult,
         .WinRewardItem = "ITEM_VPL_MULTIPLAYER_REWARD",
         .DrawRewardItem = "ITEM_VPL_MULTIPLAYER_DRAW_PRIMARY_REWARD"},
        {.Mode = Mode::Nets, .IsPractice = true, .ScoreDisplayPage = Page::Nets_Mode_HUD, .CountsForWeeklyGoals = false},
        {.Mode = Mode::Tutorial, .CountsForWeeklyGoals = false},
        {.Mode = Mode::CareerMode, .CountsForWeeklyGoals = false},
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
