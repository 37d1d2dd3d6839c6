#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/CWicketKeeper.h"

bool CWicketKeeperModuleHandler::IsOriginalKeeperKeeping() const {
    return m_OriginalWicketkeeperID == -1 || m_OriginalWicketkeeperID == m_WicketKeeperInstance->PlayerId();
}
