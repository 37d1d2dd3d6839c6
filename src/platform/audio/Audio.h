// Sound runs in real time at any time scale.
#pragma once

struct Recording;

struct AudioClip {
    float Seconds = 0;
    std::shared_ptr<Recording> Recorded; // without one the clip is as long, and silent
    size_t Bytes() const;
};

class AudioSource : public Behaviour {
public:
    std::shared_ptr<const AudioClip> Sound;
    float Volume = 1, Pitch = 1;
    bool Loops = false, IsMuted = false;
    bool IsPlaced = false; // panned by its position, but never softer
    bool Leads = false;
    float Beside = 1; // ducking: its volume while a source plays that Leads

    ~AudioSource() override;
    void Play(); // from the beginning, in place of what it plays
    void Stop();
    void SetPaused(bool paused);
    bool IsPlaying() const { return Playing && !Paused; } // also where nothing can be heard
    float Position() const { return Seconds; }

protected:
    void OnDisable() override { Stop(); }
    void OnAppPause(bool paused) override;

private:
    void Step(float seconds);
    std::shared_ptr<const AudioClip> Played; // Sound may have changed since
    float Seconds = 0;
    bool Playing = false, Paused = false;
    friend struct SourceClock;
};
