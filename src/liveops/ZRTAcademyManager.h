#pragma once
#include "modes/LiveOpsChallengeManager.h"

class ZRTAcademyManager : public LiveOpsChallengeManager { // tasks against famous sides, season by season
public:
    void ClearCachedData();
};
