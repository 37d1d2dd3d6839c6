#pragma once
#include "bowling/CProjectile.h"

class CFielderThrowProjectileSimulation { // tells how long a throw takes
public:
    explicit CFielderThrowProjectileSimulation(const CProjectileDataWithDirectionForce& ballThrow)
        : m_ProjectileData(ballThrow) {}
    float CalculateTimeAndEndPosition() const; // seconds, over its bounce where it has one

private:
    CProjectileDataWithDirectionForce m_ProjectileData;
};
