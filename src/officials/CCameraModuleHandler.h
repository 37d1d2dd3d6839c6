#pragma once
#include "match/CBaseModuleHandler.h"
#include "officials/OfficialsEnums.h"

class CinematicHandler;

class CCameraModuleHandler : public CBaseModuleHandler {
public:
    Ref<CinematicHandler> CinematicHandler_;
    void ChangeStateTo(CCameraState_StateEvents a_event);
    void ReParent(); // the main camera back to its holder
    void SetCameraForUmpire();
};
