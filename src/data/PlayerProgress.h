// How far the user has brought each of his players. Points bought for a skill lead over the steps of the player's record, and
// the steps reached are what he is worth in the user's side.
#pragma once

class CPlayerAttributes;
class CQBModelPlayer;

namespace PlayerProgress {
enum class Skill { Batting, Bowling, Fielding };
inline constexpr std::array Skills{Skill::Batting, Skill::Bowling, Skill::Fielding};
inline constexpr int Full = 100; // points
using Levels = std::array<int, 3>;

std::string LevelKey(int playerId, Skill skill); // in the preferences
std::string PointsKey(int playerId, Skill skill);

std::vector<int> Steps(const CQBModelPlayer& player, Skill skill); // the points at which each is reached
int Price(const CQBModelPlayer& player, Skill skill);              // of one point, in coins
int Points(const CQBModelPlayer& player, Skill skill);
int Level(const CQBModelPlayer& player, Skill skill);
Levels LevelsOf(const CQBModelPlayer& player);

int LevelWith(const CQBModelPlayer& player, Skill skill, int points);  // the step that these points lead to
int ToNextStep(const CQBModelPlayer& player, Skill skill, int points); // so many more points; 0 after the last step
bool CanLearn(const CQBModelPlayer& player, Skill skill);
// What the way between two steps brings, a line for each gain; empty where there is none.
std::string Gains(const CQBModelPlayer& player, Skill skill, int from, int to);

void Begin(const CQBModelPlayer& player); // with the values of his first steps, fresh and rested
void Rest(int playerId);                  // he is fresh at once
CPlayerAttributes Attributes(const CQBModelPlayer& player, const Levels& levels);
CPlayerAttributes Attributes(const CQBModelPlayer& player);      // as he plays for the user today
int Worth(const CQBModelPlayer& player, Skill skill, int level); // the number that the squad shows for this skill

std::string CoinText(int64_t coins); // 9000, 2.5 L, 1 CR
} // namespace PlayerProgress
