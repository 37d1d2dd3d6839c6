#pragma once
#include "data/CGameSettings_Delivery.h"

// A hit ball that gets over the rope counts six or four by the place where it comes down first. It is asked here for everybody,
// at the stroke: the score, the fielders and the commentator, the nets.
inline bool IsSix(Vec3 landing) { return glm::length(Vec2(landing.x, landing.z)) >= CGameSettings::m_BoundaryCheck; }
