// Reviews of leg-before decisions, and their effect on the scorecard.
#pragma once

class CMatchData;
struct CBallDataVO;
struct CMatchDataVO;

namespace LegBeforeReview {
enum class Reviewer { Nobody, User, AI };
Reviewer WhoMayReview(const CBallDataVO& ball); // `ball` must be the last ball of the running match
struct Scorecard {
    CMatchDataVO &Batting, &Bowling;
    std::vector<std::string>& Over;
    int16_t WicketsInARowBeforeBall; // the bowler's wickets in a row before this ball, for hat-tricks
};
void ApplyReviewVerdictToScore(const Scorecard& card, CBallDataVO& ball, bool isOut);
// For a match that was left during a review: asks the user for the answer, or shows the result, and then calls `then`. Returns
// false if no review is open.
bool ResumeReview(std::shared_ptr<CMatchData> saved, std::function<void()> then);
} // namespace LegBeforeReview
