/*
 * Names profileData as the field that the description of PlayerDefaultData covers.
 */
#include "loading/PlayerDefaultData.h"

#include "loading/CUserProfileJW.h"
#include "platform/core/Describe.h"

DESCRIBE(PlayerDefaultData, profileData)
