/*
 * Overwrites the two inner split distances of the scene's `CascadedShadowRenderer`, which reads
 * them before each camera draws. `IsChanged` tells whether the saved originals are waiting to be
 * restored.
 */
#include "presentation/CascadedShadowHandler.h"

#include "platform/core/Describe.h"
#include "presentation/CascadedShadowRenderer.h"

DESCRIBE(CascadedShadowSettings, m_Cascade1ShadowDistance, m_Cascade2ShadowDistance)
DESCRIBE(CascadedShadowHandler, originalCascade1Dist, originalCascade2Dist)

void CascadedShadowHandler::SetShadowSettings(float cascade1, float cascade2) {
    if (!shadowRenderer) {
        shadowRenderer = FindFirstInScenes<CascadedShadowRenderer>();
        // Originals saved from an earlier renderer do not apply to the new one.
        IsChanged = false;
    }
    if (!shadowRenderer) return;
    auto& splits = shadowRenderer->m_SplitDepths;
    // Only the first change saves: if the ground has 20 and two shots set 30 and then 50, `Reset`
    // still returns to 20.
    if (!std::exchange(IsChanged, true)) { // saves the ground's own distances, which `Reset` restores after the camera shot
        originalCascade1Dist = splits[1];
        originalCascade2Dist = splits[2];
    }
    splits[1] = cascade1;
    splits[2] = cascade2;
}

void CascadedShadowHandler::Reset() {
    if (!shadowRenderer || !std::exchange(IsChanged, false)) return;
    shadowRenderer->m_SplitDepths[1] = originalCascade1Dist;
    shadowRenderer->m_SplitDepths[2] = originalCascade2Dist;
}
