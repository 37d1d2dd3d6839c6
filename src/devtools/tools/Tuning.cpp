// Debug switches, and the numbers that balance the game. Changes take effect at once and last until the program ends.
#include "batting/CBatsman.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Progress.h"
#include "data/CQBModelPlayer.h"
#include "data/GameplayConstants.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/tools/ToolWindows.h"
#include "tournaments/CWorldCup2023.h"

namespace S = CGameSettings;

namespace {
[[maybe_unused]] const bool IsDatePanelEnabled = CWorldCup2023::HasDeveloperTools = true;
[[maybe_unused]] const bool IsDebugSwitchWindowAdded = Tools::Add("Switches", [] {
    if (!CDebugSettings::Instance) return Tools::Text("There is no game yet");
    auto& switches = *CDebugSettings::Instance;
    Tools::Text("The game's today: " + switches.debug_TodayDate.Format("dd-MM-yyyy") +
                (switches.canBypassDateCheck ? "" : " (set canBypassDateCheck)"));
    if (Tools::Button("day back")) switches.AddDebugDay(false);
    Tools::SameLine();
    if (Tools::Button("next day")) switches.AddDebugDay(true);
    Tools::SameLine();
    if (Tools::Button("next month")) switches.AddDebugMonth(true);
    Tools::EditFields(TypeOf<CDebugSettings>(), &switches);
});

void ShowRangeFields(const std::string& label, FloatMinMax& range, float most) {
    Tools::Number(label + " from", range.Min, 0, most);
    Tools::Number(label + " to", range.Max, 0, most);
}
template <class Skills> void ShowSkillLimitFields(const std::string& label) {
    Tools::Number(label + " from", Skills::Min, 0, 100);
    Tools::Number(label + " to", Skills::Max, 0, 200);
}
[[maybe_unused]] const bool IsBalanceWindowAdded = Tools::Add("Balancing", [] {
    using Config = GameplayConstants::Config;
    Tools::Heading("Player");
    static int coins = 1000, experience = 0;
    Tools::Number("coins", coins, 0, 100000);
    Tools::SameLine();
    if (Tools::Button("give") && coins > 0) S::AddUserCurrency(std::exchange(coins, 0));
    Tools::Number("experience", experience, -S::GetPlayerXp(), 1000000);
    Tools::SameLine();
    if (Tools::Button("add")) S::SetPlayerXp(std::exchange(experience, 0));
    Tools::Heading("Batting");
    ShowRangeFields("power", Config::Batting::Power, 200);
    ShowRangeFields("defensive power", Config::Batting::DefensiveShotPower, 100);
    ShowRangeFields("elevation on the ground", Config::Batting::GroundShotElevationAngle, 90);
    ShowRangeFields("elevation in the air", Config::Batting::LoftShotElevationAngle, 90);
    Tools::Number("elevation of certain strokes", Config::Batting::NormalizedElevationForSpecificShotAnimations, -45, 90);
    ShowRangeFields("running speed", Config::Batting::RunningSpeed, 20);
    Tools::Number("seconds for a run, share", Config::SingleRunTimeFactor, 0, 5);
    Tools::Number("chance of a lofted stroke", Config::Batting::LoftShotProbability, 0, 100);
    Tools::Number("what the computer's timing costs", Config::Batting::m_MaxShotAffectingPercentageforAI, 0, 100);
    Tools::Heading("Ball");
    Tools::Number("rolls below, m/s squared", Config::Ball::SquareMagnitutudeForRolling, 0, 400);
    Tools::Number("speed when it begins to roll", Config::Ball::IncreaseFactorSpeedForRolling, 0, 5);
    Tools::Number("stops below, m/s", Config::Ball::StoppingMagnitude, 0, 5);
    Tools::Number("bounce of a stroke on the ground", Config::Ball::GroundedShotFriction, 0, 3);
    Tools::Heading("Bowling");
    ShowRangeFields("fast, km/h", Config::Bowling::Speed::FastBowler, 200);
    ShowRangeFields("medium, km/h", Config::Bowling::Speed::MediumBowler, 200);
    ShowRangeFields("spin, km/h", Config::Bowling::Speed::SpinnerBowler, 200);
    ShowRangeFields("small pitch's pointer", Config::Bowling::MiniPitchPointerSpeedLimit, 20);
    ShowRangeFields("meter's pointer", Config::Bowling::PrecisionPointerSpeedLimit, 20);
    Tools::Heading("Skills of a player");
    ShowSkillLimitFields<CPlayerAttributes::Bowling>("bowling");
    ShowSkillLimitFields<CPlayerAttributes::Fielding>("fielding");
});

[[maybe_unused]] const bool IsAttributeWindowAdded = Tools::Add("Attributes", [] {
    static float scale = 1; // the time scale before the pause
    bool isPaused = Time::Scale() == 0;
    if (Tools::Checkbox("pause", isPaused)) {
        if (isPaused) scale = Time::Scale();
        Time::SetScale(isPaused ? 0 : std::max(scale, 0.1f));
    }
    const auto show = [](const char* head, const std::shared_ptr<CQBModelPlayer>& player, auto CPlayerAttributes::* part) {
        if (!player) return;
        Tools::Heading(std::string(head) + ": " + player->m_strPlayerDisplayName);
        auto& attributes = player->m_PlayerAttributes.*part;
        Tools::EditFields(TypeOf<std::remove_reference_t<decltype(attributes)>>(), &attributes);
    };
    const auto game = CGameFSM::S_FSM;
    const auto hub = CGameModuleHandler::Instance();
    if (const auto striker = hub ? hub->GetStriker() : Ref<CBatsman>())
        show("Striker", striker->QBPlayer(), &CPlayerAttributes::m_Batting);
    const auto bowling = hub ? hub->BowlingModuleHandler() : Ref<CBowlingModuleHandler>();
    if (const auto bowler = bowling ? bowling->Bowler() : Ref<CBowler>())
        show("Bowler", bowler->QBPlayer(), &CPlayerAttributes::m_Bowling);
    if (!game || !game->m_DifficultyConfig) return Tools::Text("The computer's part of it comes with a match.");
    Tools::Heading("The computer's side, per cent more");
    Tools::EditFields(TypeOf<PlayerAttributeDifficultyConfig>(), game->m_DifficultyConfig.get());
});
} // namespace
