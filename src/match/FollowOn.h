// The follow-on: the side that leads after both first innings of a test match may make the other side bat again at once.
#pragma once

class CMatchData;
struct CMatchDataVO;

namespace FollowOn {
// Asks the user if the user's side leads. Otherwise the AI decides, and a dialog tells the user.
void Decide(const CMatchDataVO& trailing, const CMatchDataVO& leading, std::function<void(bool isEnforced)> then);
// Makes the decision about the follow-on for a saved match that was left before it, and then calls `then`. Returns false if
// there is nothing to decide.
bool ResumeDecision(std::shared_ptr<CMatchData> saved, std::function<void()> then);
} // namespace FollowOn
