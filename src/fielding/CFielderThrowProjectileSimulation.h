#pragma once
#include "bowling/CProjectile.h"

class CFielderThrowProjectileSimulation { // computes how long a throw is on its way
public:
    explicit CFielderThrowProjectileSimulation(const CProjectileDataWithDirectionForce& ballThrow)
        : m_ProjectileData(ballThrow) {}
    float CalculateTimeAndEndPosition() const; // seconds, including the part after a bounce

private:
    CProjectileDataWithDirectionForce m_ProjectileData;
};
