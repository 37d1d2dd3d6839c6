#include "data/PlayerDefaultData.h"

#include "data/CUserProfileJW.h"
#include "platform/core/Describe.h"

DESCRIBE(PlayerDefaultData, profileData)
