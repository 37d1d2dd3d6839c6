// The side that leads after both first innings of a test match may have the other one bat again at once.
#pragma once

class CMatchData;
struct CMatchDataVO;

namespace FollowOn {
// Asks the player when his side leads. The computer decides for its own, and he is told.
void Decide(const CMatchDataVO& trailing, const CMatchDataVO& leading, std::function<void(bool isEnforced)> then);
// The match was left while that was to be decided: then it goes on with the answer.
bool DecideFor(std::shared_ptr<CMatchData> saved, std::function<void()> then);
} // namespace FollowOn
