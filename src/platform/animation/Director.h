// Plays tracks of clips side by side: the cinematics.
#pragma once

struct Clip;

struct SequencePart {
    float Start = 0, Seconds = 0; // 0: as long as its clip
    std::string Clip;
    bool Loop = false, Mirrored = false;
};
struct SequenceTrack {
    std::string Name;
    bool IsMuted = false;
    std::string Object; // a path below the director, posed and shown by this track; without one an animator is bound to it
    std::vector<SequencePart> Parts;
};
class Director : public Behaviour {
public:
    std::vector<SequenceTrack> Tracks;
    bool PlaysAtOnce = false; // when its object is switched on
    Listeners<Director&> Stopped;

    Director();
    ~Director() override;
    void Prepare() const; // its clips, some time before it plays
    void Play();
    void Stop();
    void Hold(); // after its end: whoever played stays as he is until nothing binds him
    bool IsPlaying() const { return Playing; }
    double Position() const { return Now; }
    void SetPosition(double seconds);
    double Length() const;
    void Bind(std::string_view track, Ref<Animator> animator);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Bound;
    void Show();
    void Release();
    bool Playing = false;
    double Now = 0;
    std::vector<std::unique_ptr<Bound>> Bindings;
    friend struct Directors;
};
