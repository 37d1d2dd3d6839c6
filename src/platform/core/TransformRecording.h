// Records where objects are drawn, and draws them there again later.
#pragma once

class TransformRecording {
public:
    // Begins a new recording of these objects and their descendants. An object inside another one, such as a ball in a hand, must
    // come later in the list.
    void Start(const std::vector<Ref<SceneObject>>& objects);
    void AddFrame(); // records where this frame draws the objects
    // Removes what was recorded between two times. What came before follows later by so much, so that no gap remains.
    void CutOut(double from, double to);
    size_t FrameCount() const { return FrameTimes.size(); }

    // Moves the objects to where they were drawn at this time, which is one of `Time::Now`. `Hide` moves them back.
    void Show(double time);
    void Hide();
    Vec3 PositionAt(const SceneObject& object, double time) const; // only for objects that were given to `Start`

private:
    using PackedRotation = std::array<int16_t, 4>;
    // The values of all frames; only one if they are all the same, as are the positions of most joints.
    template <class V> struct Values {
        std::vector<V> All;
        void Add(size_t frame, const V& value);
        const V& At(size_t frame) const { return All[std::min(frame, All.size() - 1)]; }
    };
    struct Transform {
        Vec3 Position{0}, Scale{1};
        Quat Rotation{1, 0, 0, 0};
    };
    struct Track {
        Ref<SceneObject> Object;
        bool IsInWorld = false; // position and rotation are recorded in the world, because the parent may change
        Values<Vec3> Positions, Scales;
        Values<PackedRotation> Rotations;
        Transform Real, Shown; // while the recording is shown: the object's own transform, and the one that replaces it
    };
    struct Moment {
        size_t Frame;
        float Share; // from 0 at this frame to 1 at the next one
    };
    void AddTracks(SceneObject& object, const std::vector<Ref<SceneObject>>& separate);
    Moment MomentAt(double time) const;
    static Vec3 Mix(const Values<Vec3>& values, Moment moment);
    static Quat Mix(const Values<PackedRotation>& values, Moment moment);

    std::vector<Track> Tracks; // more than `TrackCount` if an earlier recording had more; their memory is used again
    size_t TrackCount = 0;
    std::vector<double> FrameTimes;
    bool IsShown = false;
};
