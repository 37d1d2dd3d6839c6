#include "fielding/CWicketKeeper.h"

void CWicketKeeper::SetDefaultPosition() { NOT_BUILT(); }
void CWicketKeeper::SetWicketKeeperAngle(float) { NOT_BUILT(); }
void CWicketKeeper::ResetCounters() { NOT_BUILT(); }
void CWicketKeeper::Reset_WicketKeeperState() { NOT_BUILT(); }
