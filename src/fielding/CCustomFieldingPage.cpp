#include "fielding/CCustomFieldingPage.h"
#include "platform/core/Describe.h"

Vec2 MinifieldProjectionSO::GetSectorTransitionVector(ECustomFieldingSectors sector) const {
    switch (sector) {
    case ECustomFieldingSectors::SectorA: return sectorA;
    case ECustomFieldingSectors::SectorB: return sectorB;
    case ECustomFieldingSectors::SectorC: return sectorC;
    case ECustomFieldingSectors::SectorD: return sectorD;
    default: return Reset;
    }
}

DESCRIBE(CCustomFieldingPage)
DESCRIBE(MinifieldProjectionSO, sectorA, sectorB, sectorC, sectorD, Reset)
