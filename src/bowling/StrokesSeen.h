#pragma once
#include "data/KeptFact.h"
#include "platform/maths/Maths.h"

class CFielderSetting;
struct CFieldingPreset;

// What the computer's captain has seen of a long innings: where the strokes went that brought runs.
class StrokesSeen {
public:
    void Forget() { Last.clear(); }
    void Add(Vec3 way, int runs);
    // He puts his men where they would have saved most, and leaves no wide gap before the wicket.
    void Cover(CFieldingPreset& field, const CFielderSetting& setting, bool isPowerPlay, bool isMirrored) const;
    // What a stroke along the ground costs as long as only this man can stop it. A soft one has a share of its speed.
    static float RunsPast(Vec3 man, Vec3 way, float hard = 1);

private:
    std::vector<Vec3> Last; // their ways
    const KeptFact AreKept{"StrokesSeen", Last};
};
