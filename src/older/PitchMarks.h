// Places on the pitch that do something to a ball that bounces there.
#pragma once

class CBowlingData;

class PitchMark : public Behaviour {
public:
    float AreaRadius = 0;                                                      // metres
    float EffectInPecentage = 0;                                               // at its middle; nothing is left of it at the edge
    virtual bool EffectBallAsPerTheMark(CBowlingData&) const { return false; } // whether it has
};

class PitchRoughPatches : public PitchMark { // a spinner's friend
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
    void ProcessEffectOfPitchMarks(CBowlingData& delivery) const; // of the first that has one

protected:
    void Awake() override { Instance = this; }
    void Start() override;
};
