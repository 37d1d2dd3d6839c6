#include "data/PlayerProgress.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Players.h"
#include "data/CQBModelPlayer.h"
#include "data/Upgrade.h"
#include "foundation/ModeInfo.h"
#include "platform/maths/Maths.h"
#include "platform/storage/Storage.h"

namespace PlayerProgress {
namespace {
constexpr size_t IndexOf(Skill skill) { return static_cast<size_t>(skill); }
std::string PreferenceKey(int playerId, const char* what) { return std::to_string(playerId) + what; }

template <class Steps> auto& UpgradeStepAt(const Steps& steps, int level) {
    return steps[static_cast<size_t>(std::clamp(level, 0, static_cast<int>(steps.size()) - 1))];
}

constexpr std::array ExtraShotsByUpgradeStep{0, 4, 7, 11, 15}; // number of additional shots at each upgrade step of batting
} // namespace

std::string SkillLevelKey(int playerId, Skill skill) {
    return PreferenceKey(playerId, std::array{"_BT", "_BO", "_FD"}[IndexOf(skill)]);
}
std::string SkillPointsKey(int playerId, Skill skill) {
    return PreferenceKey(playerId, std::array{"_Current_BT", "_Current_BO", "_Current_FD"}[IndexOf(skill)]);
}

std::vector<int> UpgradeThresholds(const CQBModelPlayer& player, Skill skill) {
    std::vector<int> values;
    const auto add = [&](const auto& steps) {
        for (const auto& step : steps) values.push_back(step.UpgradeValue);
    };
    if (skill == Skill::Batting) add(player.ListOfBattingUpgrade);
    if (skill == Skill::Bowling) add(player.ListOfBowlingUpgrade);
    if (skill == Skill::Fielding) add(player.ListOfFieldingUpgrade);
    return values;
}
int PriceOfSkillPoint(const CQBModelPlayer& player, Skill skill) {
    return std::array{player.PerUPBat, player.PerUPBowl, player.PerUPField}[IndexOf(skill)];
}
int Level(const CQBModelPlayer& player, Skill skill) { return Preferences::Get(SkillLevelKey(player.m_iID, skill), 0); }
int Points(const CQBModelPlayer& player, Skill skill) {
    const auto steps = UpgradeThresholds(player, skill);
    // a newer player record may require more points for the level that the player has already reached
    const int least = steps.empty() ? 0 : UpgradeStepAt(steps, Level(player, skill));
    return std::max(Preferences::Get(SkillPointsKey(player.m_iID, skill), 0), least);
}
Levels LevelsOf(const CQBModelPlayer& player) {
    return {Level(player, Skill::Batting), Level(player, Skill::Bowling), Level(player, Skill::Fielding)};
}

int LevelReachedWith(const CQBModelPlayer& player, Skill skill, int points) {
    const auto steps = UpgradeThresholds(player, skill);
    const int level = Level(player, skill);
    int reached = 0;
    for (size_t i = static_cast<size_t>(std::max(0, level)) + 1; i < steps.size(); ++i) reached += steps[i] <= points;
    return level + reached;
}
int PointsToNextUpgrade(const CQBModelPlayer& player, Skill skill, int points) {
    const auto steps = UpgradeThresholds(player, skill);
    const auto next = std::ranges::find_if(steps, [points](int step) { return step > points; });
    return next == steps.end() ? 0 : *next - points;
}
bool CanImprove(const CQBModelPlayer& player, Skill skill) {
    return !UpgradeThresholds(player, skill).empty() && Points(player, skill) < MaxSkillPoints;
}

std::string DescribeGains(const CQBModelPlayer& player, Skill skill, int from, int to) {
    std::string lines;
    const auto add = [&](const char* what, int before, int after) {
        if (after > before) lines += what + std::to_string(after - before) + "\n";
    };
    const auto compare = [&](const auto& steps, auto&&... gains) {
        if (!steps.empty())
            (add(gains.first, UpgradeStepAt(steps, from).*gains.second, UpgradeStepAt(steps, to).*gains.second), ...);
    };
    if (skill == Skill::Batting) {
        compare(player.ListOfBattingUpgrade, std::pair("Skill +", &BattingUpgrade::m_BattingAbility),
                std::pair("Timing +", &BattingUpgrade::m_BattingAccuracy), std::pair("Power +", &BattingUpgrade::m_BattingPower));
        add("Shots +", UpgradeStepAt(ExtraShotsByUpgradeStep, from), UpgradeStepAt(ExtraShotsByUpgradeStep, to));
    }
    if (skill == Skill::Bowling)
        compare(player.ListOfBowlingUpgrade, std::pair("Ability +", &BowlingUpgrade::m_BowlingAbility),
                std::pair("Accuracy +", &BowlingUpgrade::m_BowlingAccuracy),
                std::pair("Speed +", &BowlingUpgrade::m_BowlingPower));
    if (skill == Skill::Fielding)
        compare(player.ListOfFieldingUpgrade, std::pair("Throwing +", &FieldingUpgrade::m_FieldingThrowing),
                std::pair("Catching +", &FieldingUpgrade::m_FieldingCatching),
                std::pair("Speed +", &FieldingUpgrade::m_FieldingRunningSpeed),
                std::pair("Dexterity +", &FieldingUpgrade::m_FieldingDexterity));
    return lines;
}

void ResetSkillProgress(const CQBModelPlayer& player) {
    const int id = player.m_iID;
    CGameSettings::SetPlayerID_Prefs(id);
    for (const Skill skill : AllSkills) {
        if (skill != Skill::Batting && player.ListOfBattingUpgrade.empty()) continue;
        Preferences::Set(SkillLevelKey(id, skill), 0);
        if (const auto steps = UpgradeThresholds(player, skill); !steps.empty())
            Preferences::Set(SkillPointsKey(id, skill), steps.front());
    }
    CGameSettings::SetPlayerSH(id, 0);
    ClearFatigue(id);
    CGameSettings::SetPlayerFTMoney(id, 0);
}
void ClearFatigue(int playerId) {
    CGameSettings::SetPlayerCurrentFatigue(playerId, 0);
    CGameSettings::SetPlayerStartFatigueTime(playerId, "");
    CGameSettings::SetPlayerEndFatigueTime(playerId, "");
    CGameSettings::SetIsPlayerFatigue(playerId, false);
}

// An upgrade step replaces the skills in the player's record. The record's bowling precision stays if it is better, because
// some steps contain no precision.
CPlayerAttributes Attributes(const CQBModelPlayer& player, const Levels& levels) {
    CPlayerAttributes attributes(player.m_PlayerAttributes);
    if (levels[0] > 0 && !player.ListOfBattingUpgrade.empty()) {
        const auto& step = UpgradeStepAt(player.ListOfBattingUpgrade, levels[0]);
        attributes.m_Batting = {step.m_BattingPower, step.m_BattingAbility, step.m_BattingElevation, step.m_BattingAccuracy};
    }
    if (levels[1] > 0 && !player.ListOfBowlingUpgrade.empty()) {
        const auto& step = UpgradeStepAt(player.ListOfBowlingUpgrade, levels[1]);
        attributes.m_Bowling = {step.m_BowlingPower, step.m_BowlingAbility,
                                std::max(step.m_BowlingPrecision, attributes.m_Bowling.Precision), step.m_BowlingAccuracy};
    }
    if (levels[2] > 0 && !player.ListOfFieldingUpgrade.empty()) {
        const auto& step = UpgradeStepAt(player.ListOfFieldingUpgrade, levels[2]);
        attributes.m_Fielding = {step.m_FieldingRunningSpeed, step.m_FieldingCatching};
    }
    attributes.CalculateOverallScore();
    return attributes;
}
CPlayerAttributes Attributes(const CQBModelPlayer& player) {
    // Online, each device knows only its own user's upgrades, so no upgrades count there.
    const bool isOnline = CurrentMode().IsOnline;
    return Attributes(player, isOnline || !CGameSettings::m_UsePlayerUpgradeSystem ? Levels{} : LevelsOf(player));
}
int SkillRating(const CQBModelPlayer& player, Skill skill, int level) {
    Levels levels{};
    levels[IndexOf(skill)] = level;
    const auto attributes = Attributes(player, levels);
    return skill == Skill::Batting   ? attributes.m_Batting.GetOverAllBatting()
           : skill == Skill::Bowling ? attributes.m_Bowling.GetOverAllBowling()
                                     : attributes.m_Fielding.GetOverAllFielding();
}

std::string ShortenCoins(int64_t coins) {
    const auto in = [&](double unit, const char* name) {
        std::string text = std::to_string(Round(static_cast<double>(coins) / unit, 2));
        text.erase(text.find_last_not_of('0') + 1);
        if (text.back() == '.') text.pop_back();
        return text + name;
    };
    return coins < 99999 ? std::to_string(coins) : coins < 9999999 ? in(1e5, " L") : in(1e7, " CR");
}
} // namespace PlayerProgress
