#pragma once

struct CChallengersInfo { // a row of the list of challengers
    std::string m_OpponentID;
    int m_PointsDeducted = 0, m_scoredPoint = 0;
};
