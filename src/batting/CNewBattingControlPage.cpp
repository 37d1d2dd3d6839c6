#include "batting/CNewBattingControlPage.h"

void CNewBattingControlPage::EnableStrokeButton() { NOT_BUILT(); }
