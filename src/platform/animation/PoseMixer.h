// Blends animation clips into one pose, and applies it to the joints below an object.
#pragma once

struct Clip;

class PoseMixer {
public:
    explicit PoseMixer(SceneObject& object) : Top(&object) {}

    struct Step { // a place and a turn of the joint "Root" since the clip's beginning
        Vec3 Place{0};
        Quat Turn{1, 0, 0, 0};
        Step Since(const Step& earlier) const;
        Step Then(const Step& later) const;
    };
    static Step RootAt(const Clip& clip, float frame, bool isMirrored);

    void Begin();
    // Mixes a clip in; the first one of a pose counts whole. Without its way the joint "Root" rests at the object.
    void Add(const Clip& clip, float frame, float share, bool isMirrored, bool hasWay);
    void KeepForFade(); // the pose that is seen now
    void Fade(float share);
    void Apply();
    Ref<SceneObject> Find(int joint);

private:
    enum : uint8_t { Turned = 1, Placed = 2, Scaled = 4, Shaded = 8, Zoomed = 16, Switched = 32 };
    struct Values {
        Quat Turn{1, 0, 0, 0};
        Vec3 Place{0}, Scale{1};
        float Alpha = 1, FieldOfView = 60, Switch = 1;
        uint8_t Has = 0;
    };
    struct Part {
        Ref<SceneObject> Object;
        Values Now, Before;
    };
    Part* PartFor(int joint);

    SceneObject* Top;
    std::vector<int> PartOf; // by joint number; -1 unknown yet, -2 there is none
    std::vector<Part> Parts;
};
