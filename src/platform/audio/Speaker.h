// Plays clips on the sound device. Without a device the game runs on in silence.
#pragma once
#include "platform/maths/Maths.h"

struct AudioClip;

// Reads only the length of the sound. Its samples are decoded when it is first played.
std::shared_ptr<void> ReadAudioClip(const std::string& file);
std::vector<int16_t> ReadSamples(const AudioClip& clip, int* channels = nullptr, int* rate = nullptr);

namespace Speaker {
struct Setting {
    float Volume = 1, Pitch = 1;
    bool Loops = false;
    float Pan = 0; // from -1 (left) to 1 (right)
};
// Each owner, usually an `AudioSource`, plays one clip at a time. The owner's address identifies the playing clip in all calls.
void Play(const void* owner, std::shared_ptr<const AudioClip> clip, const Setting& setting);
void Change(const void* owner, const Setting& setting, float position); // the position is in seconds from the start of the clip
void Pause(const void* owner, bool paused);
void Stop(const void* owner);
void PlayToEndWithoutOwner(const void* owner); // the owner has finished, but the rest of the clip is still played
void Update(); // to be called once a frame: starts delayed sounds, and reopens a lost sound device
} // namespace Speaker
