// Lets a camera shot change how far the detailed shadows reach.
#pragma once
#include "foundation/Singletons.h"

class CascadedShadowRenderer;

struct CascadedShadowSettings { // how far the first two shadow cascades reach in one camera shot, in metres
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
