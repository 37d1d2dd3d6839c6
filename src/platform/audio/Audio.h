// Sounds play in real time, whatever the time scale of the game.
#pragma once

struct SoundFile;

struct AudioClip {
    float Seconds = 0;
    std::shared_ptr<SoundFile> File; // if missing, the clip is silent, but lasts just as long
    size_t MemorySize() const;
};

class AudioSource : public Behaviour {
public:
    std::shared_ptr<const AudioClip> Sound;
    float Volume = 1, Pitch = 1;
    bool Loops = false, IsMuted = false;
    bool IsPlaced = false; // pans the sound by the object's position; distance does not change the volume
    bool Leads = false;    // while this source plays, other sources with a `Beside` below 1 are quieter
    float Beside = 1;      // ducking: the share of its volume that is left while a source with `Leads` plays

    ~AudioSource() override;
    void Play(); // starts the clip from the beginning; stops what this source was playing
    void Stop();
    void SetPaused(bool paused);
    bool IsPlaying() const { return Playing && !Paused; } // true even if there is no sound device
    float Position() const { return PlaybackTime; }

protected:
    void OnDisable() override { Stop(); }
    void OnAppPause(bool paused) override;

private:
    void Step(float seconds);
    std::shared_ptr<const AudioClip> PlayingClip; // `Sound` may change while this clip still plays
    float PlaybackTime = 0;
    bool Playing = false, Paused = false;
    friend struct AudioSourceUpdater;
};
