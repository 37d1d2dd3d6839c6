// Plays several tracks of animation clips at the same time, for cinematics.
#pragma once

struct Clip;

struct SequenceClip {
    float Start = 0, Seconds = 0; // `Seconds`: 0 means as long as the clip
    std::string Clip;
    bool Loop = false, Mirrored = false;
};
struct SequenceTrack {
    std::string Name;
    bool IsMuted = false;
    // The path of an object below the director, which this track poses and shows. If it is empty, an animator is bound to the
    // track with `Bind`.
    std::string Object;
    std::vector<SequenceClip> Parts;
};
class Director : public Behaviour {
public:
    std::vector<SequenceTrack> Tracks;
    bool PlaysAtOnce = false; // the sequence starts when its object is enabled
    Listeners<Director&> Stopped;

    Director();
    ~Director() override;
    void PreloadClips() const; // loads the clips, to be called some time before `Play`
    void Play();
    void Stop();
    void KeepLastPose(); // to be called after the sequence has ended: bound animators keep their pose until `Bind` releases them
    bool IsPlaying() const { return Playing; }
    double Position() const { return SequencePlaybackTime; }
    void SetPlaybackTime(double seconds);
    double Length() const;
    void Bind(std::string_view track, Ref<Animator> animator);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Binding;
    void ApplyPoses();
    void ReleaseAnimators();
    bool Playing = false;
    double SequencePlaybackTime = 0;
    std::vector<std::unique_ptr<Binding>> TrackBindings;
    friend struct DirectorUpdater;
};
