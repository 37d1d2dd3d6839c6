// The progress of the user's players. The user buys points for a player's skill; at certain numbers of points the player reaches
// the next upgrade step, and the steps determine how well the player plays in the user's team.
#pragma once

class CPlayerAttributes;
class CQBModelPlayer;

namespace PlayerProgress {
enum class Skill { Batting, Bowling, Fielding };
inline constexpr std::array AllSkills{Skill::Batting, Skill::Bowling, Skill::Fielding};
inline constexpr int MaxSkillPoints = 100;
using Levels = std::array<int, 3>;

// Under these keys the preferences store a player's skill level and skill points.
std::string SkillLevelKey(int playerId, Skill skill);
std::string SkillPointsKey(int playerId, Skill skill);

// The numbers of points at which the upgrade steps are reached
std::vector<int> UpgradeThresholds(const CQBModelPlayer& player, Skill skill);
int PriceOfSkillPoint(const CQBModelPlayer& player, Skill skill); // in coins
int Points(const CQBModelPlayer& player, Skill skill);
int Level(const CQBModelPlayer& player, Skill skill);
Levels LevelsOf(const CQBModelPlayer& player);

int LevelReachedWith(const CQBModelPlayer& player, Skill skill, int points);
// Returns 0 if `points` are enough for the last upgrade step.
int PointsToNextUpgrade(const CQBModelPlayer& player, Skill skill, int points);
bool CanImprove(const CQBModelPlayer& player, Skill skill);
// Describes what a player gains between two upgrade steps, one line for each value; empty if nothing improves.
std::string DescribeGains(const CQBModelPlayer& player, Skill skill, int from, int to);

// Sets a new player to the first upgrade step of each skill, without fatigue.
void ResetSkillProgress(const CQBModelPlayer& player);
void ClearFatigue(int playerId);
CPlayerAttributes Attributes(const CQBModelPlayer& player, const Levels& levels);
// The player's skills with all upgrades that the user has bought; in online matches without upgrades
CPlayerAttributes Attributes(const CQBModelPlayer& player);
// overall value of the skill at this level, as the upgrade pages show it
int SkillRating(const CQBModelPlayer& player, Skill skill, int level);

std::string ShortenCoins(int64_t coins); // short form of an amount, such as 9000, 2.5 L (lakh) or 1 CR (crore)
} // namespace PlayerProgress
