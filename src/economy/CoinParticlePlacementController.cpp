/*
 * Registers isGC for description; the fields of the running flight are left out.
 */
#include "economy/CoinParticlePlacementController.h"
#include "platform/core/Describe.h"

DESCRIBE(CoinParticlePlacementController, isGC)
