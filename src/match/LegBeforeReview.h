// A leg-before decision that one side may have looked at again, and what that makes of the card.
#pragma once

class CMatchData;
struct CBallDataVO;
struct CMatchDataVO;

namespace LegBeforeReview {
enum class By { Nobody, User, Computer };
By MayAsk(const CBallDataVO& ball); // the last one of the running match
struct Card {
    CMatchDataVO &Batting, &Bowling;
    std::vector<std::string>& Over;
    int16_t RowBefore; // see ScoreBook
};
void Correct(const Card& card, CBallDataVO& ball, bool isOut);
// The match was left before the user had answered, or had heard what was found: he does now, and then it goes on.
bool DecideFor(std::shared_ptr<CMatchData> saved, std::function<void()> then);
} // namespace LegBeforeReview
