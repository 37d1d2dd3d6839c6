#include "fielding/CWicketKeeper.h"

void CWicketKeeper::SetDefaultPosition() { NOT_BUILT(); }
void CWicketKeeper::SetWicketKeeperAngle(float) { NOT_BUILT(); }
void CWicketKeeper::ResetCounters() { NOT_BUILT(); }
