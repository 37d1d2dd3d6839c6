// Marks on the pitch that change the path of a ball that bounces on them.
#pragma once

class CBowlingData;

class PitchMark : public Behaviour {
public:
    float AreaRadius = 0;        // in metres
    float EffectInPecentage = 0; // effect in the middle of the mark; falls to 0 at its edge
    // returns whether the mark has changed the delivery
    virtual bool EffectBallAsPerTheMark(CBowlingData&) const { return false; }
};

class PitchRoughPatches : public PitchMark { // a rough patch, which increases the turn of a spin bowler's ball
public:
    PitchRoughPatches() {
        AreaRadius = 0.75f;
        EffectInPecentage = 10;
    }
    bool EffectBallAsPerTheMark(CBowlingData& delivery) const override;
};

class PitchMarksManager : public Behaviour {
public:
    static Ref<PitchMarksManager> Instance;
    std::vector<Ref<PitchMark>> _pitchMarks;
    void ProcessEffectOfPitchMarks(CBowlingData& delivery) const; // only the first mark that the ball touches has an effect

protected:
    void Awake() override { Instance = this; }
    void Start() override;
};
