#include "tournaments/WC23ResultPanelController.h"

void WC23ResultPanelController::InitializeResultPage(bool) { NOT_BUILT(); }
