#include "flow/ModePlan.h"
#include "data/CGameSettings_Files.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "scoring/CMatchScoreManager.h"

using Mode = CGameFSM_EGameMode;
using Page = VQ_UIPage_EUIPageId;
namespace S = CGameSettings;

static std::vector<ModePlan> Plans() {
    using Game = CGameFSM;
    using Score = CMatchScoreManager;
    std::vector<ModePlan> plans{
        {}, // default values, for modes without an entry
        {.Mode = Mode::QuickMatch,
         .Save = "CurrentQuickMatchData",
         .SetUp = S::QUICKMATCH_CHECKPOINT_DATA,
         .Book = &Score::SetQuikMatchResult,
         .EndsWithResult = true,
         .Won = "QUICKMATCH_*_OVER_WIN_REWARD", // the difficulty level is added to this name
         .Lost = "QUICKMATCH_*_OVER_LOOSE_REWARD",
         .Begin = &Game::QuickMatchODIButonPressed},
        {.Mode = Mode::TestMatch,
         .HasDays = true,
         .Save = S::m_TestMatchFileName,
         .SetUp = S::TESTMATCH_CHECKPOINT_DATA,
         .Book = &Score::SetTestMatchResult,
         .EndsWithResult = true,
         .Won = "TESTMATCH_*_OVER_WIN_REWARD", // `*` stands for the overs of a day
         .Lost = "TESTMATCH_*_OVER_LOOSE_REWARD",
         .Drawn = "TESTMATCH_*_OVER_LOOSE_REWARD", // a draw after five days earns as much as a loss
         .Begin = &Game::TestMatchButonPressed},
        {.Mode = Mode::MatchOfTheDay,
         .Save = S::m_MatchOfTheDayFileName,
         .EndsWithResult = true,
         .Won = "ITEM_*_OVER_MATCHOFTHEDAY_FEE",
         .Begin = &Game::MatchoftheDayBtnClicked},
        {.Mode = Mode::FlashbackSuperOver,
         .IsSuperOver = true,
         .Wickets = 2,
         .Save = S::m_FlashbackSuperOverFileName,
         .Won = "SUPEROVER_FLASHBACK_WIN_REWARD",
         .Begin = &Game::FlashBackSuperOverButtonClicked},
        {.Mode = Mode::CustomSuperOver,
         .IsSuperOver = true,
         .Wickets = 2,
         .Save = S::m_CustomSuperOverFileName,
         .SetUp = S::CUSTOM_SUPEROVER_CHECKPOINT_DATA,
         .Won = "SUPEROVER_CUSTOM_WIN_REWARD",
         .Begin = &Game::CustomSuperOverButtonClicked},
        {.Mode = Mode::ZRTAcademy, .Save = S::m_ZRTAcademyFileName, .Begin = &Game::ChangeStateToZRTAcademySelection},
        {.Mode = Mode::ZRTVault, .Save = "VaultMatchData", .Begin = &Game::ChangeStateToZRTVaultChallengeSelection},
        {.Mode = Mode::LiveChallenge, .Save = "LiveChallengeMatchData", .Book = &Score::SetQuikMatchResult},
        {.Mode = Mode::SkillMatch,
         .Save = "CareerMatchData",
         .Book = &Score::SetQuikMatchResult,
         .Begin = &Game::ChangeStateToCareerMode},
        {.Mode = Mode::CareerModeCompleteMatch,
         .Save = "CareerMatchData",
         .Book = &Score::SetQuikMatchResult,
         .Begin = &Game::ChangeStateToCareerMode},
        {.Mode = Mode::OnlyBatting,
         .HasOwnTargets = true,
         .Save = "OnlyBattingMatchData",
         .Book = &Score::SetQuikMatchResult,
         .Begin = &Game::OnlyBattingButonPressed},
        {.Mode = Mode::WorldCup23, .Save = "WorldCupMatchData", .Begin = &Game::ChangeStateToWorldCup2023},
        {.Mode = Mode::QPLTournament, .Book = &Score::CheckForQPLMatchResult}, // the tournament's `CupPlan` has all other values
        {.Mode = Mode::Multiplayer, .Book = &Score::SetMultiplayerMatchResult},
        {.Mode = Mode::VPLMultiplayer,
         .Book = &Score::SetMultiplayerMatchResult,
         .Won = "ITEM_VPL_MULTIPLAYER_REWARD",
         .Drawn = "ITEM_VPL_MULTIPLAYER_DRAW_PRIMARY_REWARD"},
        {.Mode = Mode::Nets, .IsPractice = true, .Board = Page::Nets_Mode_HUD, .CountsForGoals = false},
        {.Mode = Mode::Tutorial, .CountsForGoals = false},
        {.Mode = Mode::CareerMode, .CountsForGoals = false},
    };
    for (auto& plan : plans)
        if (plan.Board == Page::NONE_PAGE) plan.Board = Page::INGAME_SCORE_HUD_PAGE;
    return plans;
}

const ModePlan& PlanOf(CGameFSM_EGameMode mode) {
    static const std::vector<ModePlan> plans = Plans();
    const auto plan = std::ranges::find(plans, mode, &ModePlan::Mode);
    return plan == plans.end() ? plans.front() : *plan;
}
const ModePlan& Playing() { return PlanOf(CGameFSM::S_FSM ? CGameFSM::S_FSM->CurrentGameMode : Mode::None); }
