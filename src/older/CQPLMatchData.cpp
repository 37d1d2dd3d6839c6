/*
 * Fills the bowling data through the batting method with both sides swapped.
 */
#include "liveops/CQPLMatchData.h"

void CInning::setInningBowlingData(CMatchDataVO& own, CMatchDataVO& opponent) const { setInningBattingData(opponent, own); }
