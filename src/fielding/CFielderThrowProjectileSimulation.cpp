#include "fielding/CFielderThrowProjectileSimulation.h"
#include "data/CGameSettings_Delivery.h"
#include "foundation/CUtilities_Ranges.h"

float CFielderThrowProjectileSimulation::CalculateTimeAndEndPosition() const {
    const auto& flight = m_ProjectileData;
    const float slowest = 1; // km/h, so that a throw without speed does not take forever
    const auto time = [slowest](Vec3 from, Vec3 to, float speed) {
        return glm::length(Vec2(to.x - from.x, to.z - from.z)) / CUtilities::ConvertMeterPerSecondFrom(std::max(speed, slowest));
    };
    if (!flight.useBounceForThrowing) return time(flight.m_vecStartPos, flight.m_vecEndPos, flight.m_forceMagnitude);
    return time(flight.m_vecStartPos, flight.m_vecBouncePos, flight.m_forceMagnitude) +
           time(flight.m_vecBouncePos, flight.m_vecEndPos, flight.m_forceMagnitude * CGameSettings::m_FrictionFactor);
}
