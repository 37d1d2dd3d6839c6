#pragma once
#include "platform/maths/Maths.h"

struct CBallPositionNTime { // a point on the path of a delivery; `m_time` in seconds since the release
    Vec3 m_position{0};
    float m_time = 0;
};
struct CProjectileDataWithDirectionElevation { // position, direction and speed of the ball as it leaves the bat
    Vec3 m_vecStartPos{0}, m_vecDirection{0};
    float m_elevationAngle = 0, m_forceMagnitude = 0; // the elevation in degrees, and the speed in metres a second
};
