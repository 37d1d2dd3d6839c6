#pragma once
#include "data/CGameSettings_Delivery.h"

// A hit ball that crosses the rope scores six if it first lands beyond the boundary, else four. Score, fielders, commentary and
// nets all use this function, so that they agree.
inline bool IsSix(Vec3 landing) { return glm::length(Vec2(landing.x, landing.z)) >= CGameSettings::m_BoundaryCheck; }

// Some distances from the middle of the field are made for a ground whose rope is 99 metres away. Returns the distance that is as
// near to the rope of this ground.
inline float AsNearToRope(float distance) { return distance - 99 + CGameSettings::m_BoundaryCheck; }
