#include "menus/CStadiumSelectionPage.h"

void CStadiumSelectionPage::SetAmbientLightsData() { NOT_BUILT(); }
void CStadiumSelectionPage::SetSkyBox(int) { NOT_BUILT(); }
void CStadiumSelectionPage::SetFogSettings() { NOT_BUILT(); }
