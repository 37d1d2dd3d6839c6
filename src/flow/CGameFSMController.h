#pragma once
#include "foundation/CObjectBehaviour.h"
#include "foundation/Singletons.h"

class CGameFSMController
    : public CObjectBehaviourSingleton<CGameFSMController> { // tells the machine that the game begins and ends
protected:
    void Start() override;
    void OnDestroy() override;
};
