// Plays a file of tracks in order.
#pragma once
#include "platform/animation/Animator.h"

struct SequenceTrack {
    std::string Name;
    bool IsMuted = false;
};
class Director : public Behaviour {
public:
    std::vector<SequenceTrack> Tracks;
    Listeners<Director&> Stopped;
    void Play();
    void Stop();
    bool IsPlaying() const;
    double Position() const;
    void SetPosition(double seconds);
    double Length() const;
    void Bind(std::string_view track, Ref<Animator> animator);
};
