/*
 * Lets marks on the pitch change a delivery. The manager collects the marks once, in `Start`, and
 * asks them in that order until one reports a change.
 */
#include "older/PitchMarks.h"
#include "bowling/CBowlingData.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "platform/core/Describe.h"

Ref<PitchMarksManager> PitchMarksManager::Instance;

bool PitchRoughPatches::EffectBallAsPerTheMark(CBowlingData& delivery) const {
    if (!CGameSettings::IsBowlerSpinner) return false;
    const Vec3 away = delivery.BouncePosition() - Object().Position();
    // 1 in the middle and 0 at the edge, ignoring height. With the default values, a bounce 0.375
    // m away gives 0.5 and multiplies the spin angle by 1.05.
    const float closeness = 1 - glm::length(Vec2(away.x, away.z)) / AreaRadius;
    // Written this way, the test also rejects the NaN that a radius of 0 can produce.
    if (!(closeness > 0)) return false;
    delivery.SetSpinAngle(delivery.SpinAngle() * (1 + closeness * EffectInPecentage / 100));
    return true;
}

void PitchMarksManager::Start() { _pitchMarks = FindAllInScenes<PitchMark>(); }
void PitchMarksManager::ProcessEffectOfPitchMarks(CBowlingData& delivery) const {
    // a replay already contains the effect in its recorded path
    if (CGameSettings::ReplayMode) return;
    for (const auto& mark : _pitchMarks)
        if (mark && mark->EffectBallAsPerTheMark(delivery)) return;
}

DESCRIBE(PitchMark, AreaRadius, EffectInPecentage)
DESCRIBE(PitchRoughPatches)
DESCRIBE(PitchMarksManager)
