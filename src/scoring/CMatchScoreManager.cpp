#include "scoring/CMatchScoreManager.h"
#include "flow/CGameFSM.h"

Ref<CMatchScoreManager> CMatchScoreManager::GetMatchScoreManagerInstance() { return CGameFSM::S_FSM->MatchScoreManager; }
