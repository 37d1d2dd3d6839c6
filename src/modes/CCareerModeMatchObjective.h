#pragma once

struct CCareerModeMatchObjective { // what a scripted match asks for
    std::string m_MatchTitle, m_MatchDescription, m_MatchObjective;
    int m_LeftSideFlag = 0, m_RightSideFlag = 0; // the user's side and the other
};
