#pragma once
#include "foundation/CObjectBehaviour.h"
#include "foundation/Singletons.h"

// Calls `CGameFSM::OnStart` when its scene starts, and `OnStop` when the scene is destroyed.
class CGameFSMController : public CObjectBehaviourSingleton<CGameFSMController> {
protected:
    void Start() override;
    void OnDestroy() override;
};
