// The follow-on: the side that leads after both first innings of a test match may make the other side bat again at once.
#pragma once

class CMatchData;
struct CMatchDataVO;

namespace FollowOn {
// Asks the user if `isUserAhead`. Otherwise the AI decides, and a dialog tells the user.
void Decide(const CMatchDataVO& trailing, const CMatchDataVO& leading, bool isUserAhead,
            std::function<void(bool isEnforced)> then);
// Resumes a match that was left before the follow-on was decided: calls `Decide`, then `then`. Returns false if nothing is to be
// decided.
bool ResumeDecision(std::shared_ptr<CMatchData> saved, std::function<void()> then);
} // namespace FollowOn
