#include "menus/CPlayerNameEditManager.h"

void CPlayerNameEditManager::LoadPlayerDetails(const PlayerCard&) { NOT_BUILT(); }
