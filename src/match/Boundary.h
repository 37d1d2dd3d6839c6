#pragma once
#include "data/CGameSettings_Delivery.h"

// A hit ball that crosses the rope scores six if it first lands beyond the boundary, else four. Score, fielders, commentary and
// nets all use this function, so that they agree.
inline bool IsSix(Vec3 landing) { return glm::length(Vec2(landing.x, landing.z)) >= CGameSettings::m_BoundaryCheck; }
