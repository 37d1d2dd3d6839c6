// Poses over time: what states, sequences and single objects are moved by.
#pragma once
#include "platform/core/BackgroundJobs.h"
#include "platform/maths/Maths.h"

struct Joint {
    std::string Name; // a descendant of the animator's object, "." for the object itself, "Root" for the way over the ground
    std::optional<Vec3> Place, Turn, Scale;
    std::optional<float> Alpha, FieldOfView;
    std::optional<bool> Active;
};
struct Pose {
    float Frame = 0;
    std::vector<Joint> Joints;
};
struct StateCall {
    float Frame = 0;
    std::string Call;
};

// One joint's values, one for each frame; an empty list where the clip leaves them alone, a single value where they stand still.
struct JointTrack {
    int Joint = 0; // JointNumber
    std::vector<Quat> Turns;
    std::vector<Vec3> Places, Scales;
    std::vector<float> Alphas, FieldsOfView;
    std::vector<float> Switches;
};
struct Clip {
    static constexpr float FramesPerSecond = 30;
    float Frames = 0;
    std::vector<Pose> Poses;
    std::vector<StateCall> Events; // of every state that plays this clip
    // Poses a whole body: the turns of all its joints, and nothing that would show through in another such clip.
    bool IsOfBody = false;
    // These give the tracks when they are first needed: many clips are never seen, and of more only the way is.
    using Baking = SlicedWork<std::vector<JointTrack>>;
    std::function<std::function<Baking()>()> Bake; // takes what it needs, and gives what any core may do
    std::function<JointTrack()> BakeRoot;          // the joint "Root" alone; only beside the other

    void AfterLoad(); // fills the tracks from the poses
    const std::vector<JointTrack>& Tracks() const;
    void BakeInBackground() const; // on another core, so that nobody waits for the tracks later
    float Seconds() const { return Frames / FramesPerSecond; }
    const JointTrack* Track(int joint) const;
    const JointTrack* RootTrack() const; // of the joint "Root"
    size_t Bytes() const;                // of its tracks, as far as somebody has needed them

private:
    mutable std::optional<JointTrack> KnownRootTrack;
    mutable std::vector<JointTrack> Known;
    mutable bool IsBaked = false;
    mutable BackgroundJobs::Future<std::vector<JointTrack>> Coming;
};

// Those that are wanted soon, some in every frame, while there is a window.
void PrepareClips(const std::vector<std::string>& names);

int JointNumber(std::string_view name); // the same number for the same name, in all clips and figures
const std::string& JointName(int joint);
int OtherSide(int joint); // "LeftHand" for "RightHand"; the same joint where there is no other side
