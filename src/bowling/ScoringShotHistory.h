#pragma once
#include "data/SavedMatchVariable.h"
#include "platform/maths/Maths.h"

class CFielderSetting;
struct CFieldingPreset;

// The AI captain's memory of a long innings: the directions of the shots that scored runs.
class ScoringShotHistory {
public:
    void Clear() { ScoringShotDirections.clear(); }
    void Add(Vec3 way, int runs);
    // Moves fielders to where they would have saved the most runs, without leaving wide gaps in front of the wicket.
    // `keepsSlip`: the first slip stays, although hardly any run goes there.
    void AdjustField(CFieldingPreset& field, const CFielderSetting& setting, bool isPowerPlay, bool isMirrored,
                     bool keepsSlip = false) const;
    // The runs that a ground shot scores if only this fielder can stop it. `power` scales the speed of the shot.
    static float RunsConceded(Vec3 fielder, Vec3 direction, float power = 1);

private:
    std::vector<Vec3> ScoringShotDirections; // directions of the last shots that scored
    const SavedMatchVariable SavedShotDirections{"StrokesSeen", ScoringShotDirections};
};
