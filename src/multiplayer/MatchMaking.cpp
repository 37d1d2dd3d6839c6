#include "multiplayer/MatchMaking.h"
#include "platform/core/Log.h"

void MatchMaking::Leave() { NOT_BUILT(); }
