#include "menus/COrderPlayerSelectionPage.h"

void COrderPlayerSelectionPage::OnClick(PlayerTile&) { NOT_BUILT(); }
