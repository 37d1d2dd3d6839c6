#include "laws/BallDescription.h"

#include "scoring/CBallDataVO.h"

#include <fmt/format.h>

std::string DescribeBall(const CBallDataVO& ball) {
    std::vector<std::string> words;
    if (ball.m_BallType == CGameSettings_EBallType::NO_BALL) words.push_back("no-ball");
    if (ball.m_BallType == CGameSettings_EBallType::WIDE_BALL) words.push_back("wide");
    for (const auto& [name, wicket] : Wickets)
        if (ball.m_Wicket == wicket) words.push_back(name);
    if (const int runs = ball.m_RunsScored; runs > 0)
        words.push_back(runs == 1 ? "1 run" : runs == 4 ? "four" : runs == 6 ? "six" : std::to_string(runs) + " runs");
    return words.empty() ? "no run" : fmt::format("{}", fmt::join(words, ", "));
}
