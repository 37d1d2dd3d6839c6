#include "economy/CIAPInsufficientFundsPopup.h"

#include "platform/core/Describe.h"

DESCRIBE(CIAPInsufficientFundsPopup)
