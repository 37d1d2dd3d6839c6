/*
 * Lists the fields of two message types for `DESCRIBE`.
 */
#include "older/PartnerMessages.h"
#include "platform/core/Describe.h"

DESCRIBE(PromoGameData, gamerId, eventName)
DESCRIBE(CErrorPromoCode, code, msg, value)
