#pragma once
#include "platform/maths/Maths.h"

class BallBatHitRPCModel { // the moment at which the bat reaches the ball, as the other device hears of it
public:
    Vec3 m_BallPos{0}, m_BatsmanPos{0}, m_BallPosAtStumps{0};
    float m_StrikerStrength = 0, m_ElevationAngle = 0;
    bool m_bIsBallInBowlingState = false;
    Vec3 m_SwipeDirection{0};
};
