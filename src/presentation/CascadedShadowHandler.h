// Lets a camera shot change how far the detailed shadows reach.
#pragma once
#include "foundation/Singletons.h"

class CascadedShadowRenderer;

struct CascadedShadowSettings { // the distances in metres up to which shadows are detailed in one camera shot
    float m_Cascade1ShadowDistance = 30, m_Cascade2ShadowDistance = 150;
};

class CascadedShadowHandler : public MBSingleton<CascadedShadowHandler> {
public:
    float originalCascade1Dist = 0, originalCascade2Dist = 130;
    Ref<CascadedShadowRenderer> shadowRenderer;

    void SetShadowSettings(float cascade1, float cascade2);
    void Reset();

private:
    bool IsChanged = false;
};
