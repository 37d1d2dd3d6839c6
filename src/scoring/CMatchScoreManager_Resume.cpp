// An interrupted match goes on.
#include "scoring/CMatchScoreManager.h"

void CMatchScoreManager::ResumeMatch(std::shared_ptr<CMatchData>) { NOT_BUILT(); }
