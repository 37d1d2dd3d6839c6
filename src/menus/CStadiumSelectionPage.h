#pragma once
#include "foundation/VQ_UIPage.h"

class CStadiumSelectionPage : public VQ_UIPage {
public:
    void SetAmbientLightsData();
    void SetSkyBox(int dayMode);
    void SetFogSettings();
};
