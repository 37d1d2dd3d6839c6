// Sound runs in real time at any time scale.
#pragma once

struct AudioClip {
    float Seconds = 0;
};
class AudioSource : public Behaviour {
public:
    std::shared_ptr<const AudioClip> Sound;
    float Volume = 1, Pitch = 1;
    bool Loops = false, IsMuted = false;
    void Play();
    void Stop();
    void SetPaused(bool paused);
    bool IsPlaying() const;
    float Position() const;
};
