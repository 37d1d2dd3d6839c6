#include "multiplayer/CMultiplayerLeaderboard.h"
#include "platform/core/Describe.h"

DESCRIBE(CMultiplayerLeaderboard)
