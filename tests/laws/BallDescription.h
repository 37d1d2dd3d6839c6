// Describes balls in the words of score-book.txt.
#pragma once
#include "data/BallEnums.h"

struct CBallDataVO;

inline const std::map<std::string, CGameSettings_EWicketType> Wickets{
    {"bowled", CGameSettings_EWicketType::BOWLED},  {"caught", CGameSettings_EWicketType::CATCH},
    {"leg before", CGameSettings_EWicketType::LBW}, {"stumped", CGameSettings_EWicketType::STUMPING},
    {"run out", CGameSettings_EWicketType::RUNOUT}, {"hit wicket", CGameSettings_EWicketType::HIT_WICKET}};

std::string DescribeBall(const CBallDataVO& ball); // such as "no-ball, caught", "six" or "no run"
