#pragma once

struct CChallengersInfo { // a row in the list of challengers
    std::string m_OpponentID;
    int m_PointsDeducted = 0, m_scoredPoint = 0;
};
