#pragma once
#include "foundation/CObjectBehaviour.h"

class CFieldingModuleHandler : public CObjectBehaviour {
public:
    void ResetFieldSetWithBackUp();
};
