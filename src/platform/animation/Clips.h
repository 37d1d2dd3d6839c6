// Animation clips: poses over time, for characters, cinematics and single objects.
#pragma once
#include "platform/core/BackgroundJobs.h"
#include "platform/maths/Maths.h"

struct Joint {
    std::string Name; // the moved object's name; ".": the animator's own object; "Root": the movement over the ground
    std::optional<Vec3> Place, Turn, Scale;
    std::optional<float> Alpha, FieldOfView;
    std::optional<bool> Active;
};
struct Pose {
    float Frame = 0;
    std::vector<Joint> Joints;
};
struct AnimationEvent {
    float Frame = 0;
    std::string Call;
};

// The values of one joint for each frame. A list is empty if the clip does not change this value, and may have only one element
// if the value is constant.
struct JointTrack {
    int Joint = 0; // as returned by `JointNumber`
    std::vector<Quat> Rotations;
    std::vector<Vec3> Positions, Scales;
    std::vector<float> Alphas, FieldsOfView;
    std::vector<float> ActiveStateByFrame;
};
struct Clip {
    static constexpr float AnimationFramesPerSecond = 30;
    float Frames = 0;
    std::vector<Pose> Poses;
    std::vector<AnimationEvent> Events; // called in every state that plays this clip, but in a blend only if it is the first clip
    // True if the clip rotates all joints of a body, and changes nothing else that would remain after the clip. The next clip
    // of this kind then replaces the pose completely.
    bool IsWholeBodyClip = false;
    // `PrepareTrackBaking` and `BakeRoot` calculate the tracks when they are first needed. Many clips are never shown, and of
    // many others only the movement over the ground is used.
    using TrackBaking = SlicedWork<std::vector<JointTrack>>;
    std::function<std::function<TrackBaking()>()>
        PrepareTrackBaking;               // prepares the input, and returns the work that may run on another thread
    std::function<JointTrack()> BakeRoot; // calculates only the joint "Root"; set only together with `PrepareTrackBaking`

    void AfterLoad(); // calculates the tracks from the poses
    const std::vector<JointTrack>& Tracks() const;
    void BakeInBackground() const; // calculates the tracks on another thread, so that later no frame has to wait for them
    float Seconds() const { return Frames / AnimationFramesPerSecond; }
    const JointTrack* Track(int joint) const;
    const JointTrack* RootTrack() const; // faster than `Track`, because it does not calculate the other joints
    size_t MemorySize() const;           // memory that the tracks take, as far as they have been calculated

private:
    mutable std::optional<JointTrack> CachedRootTrack;
    mutable std::vector<JointTrack> CachedTracks;
    mutable bool AreTracksBaked = false;
    mutable BackgroundJobs::Future<std::vector<JointTrack>> TracksBeingBaked;
};

// Loads clips that will soon be needed, a few in each frame. Without a window it does nothing.
void QueueClipsToPreload(const std::vector<std::string>& names);

int JointNumber(std::string_view name); // each name has the same number in all clips and character models
const std::string& JointName(int joint);
int MirroredJoint(int joint); // "LeftHand" for "RightHand"; the same joint if it is on neither side
