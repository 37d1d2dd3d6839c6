#include "batting/CNewBattingControlPage.h"

void CNewBattingControlPage::EnableStrokeButton() { NOT_BUILT(); }
bool CNewBattingControlPage::IsMovementTutorialComplete() const {
    NOT_BUILT();
    return true;
}
