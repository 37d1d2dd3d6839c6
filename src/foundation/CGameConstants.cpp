/*
 * Answers the question for the current platform with the name of the device's system, and
 * describes the card tiers and `CGameHUD`.
 */
#include "foundation/CGameConstants.h"

#include "platform/application/Application.h"
#include "platform/core/Describe.h"

std::string QB::CPlatform::GetCurrentRuntimePlatform() { return Device::System(); }

DESCRIBE_ENUM(CGameConstants::CardType, CARD_TYPE_BRONZE, CARD_TYPE_SILVER, CARD_TYPE_GOLD, CARD_TYPE_PLATINUM,
              CARD_TYPE_LEGENDARY)
DESCRIBE(CGameHUD, hudUp, upArrow, downArrow)
DESCRIBE_ACTIONS(CGameHUD, onArrowClick)
