// The device that sounds come from. Without one nothing is heard and everything else goes on.
#pragma once
#include "platform/maths/Maths.h"

struct AudioClip;

// Reads the length only; the sound itself is read when it is first played.
std::shared_ptr<void> ReadAudioClip(const std::string& file);
std::vector<int16_t> ReadSamples(const AudioClip& clip, int* channels = nullptr, int* rate = nullptr);

namespace Speaker {
struct Setting {
    float Volume = 1, Pitch = 1;
    bool Loops = false;
    float Pan = 0; // -1: left, 1: right
};
// A voice belongs to whoever began it.
void Begin(const void* owner, std::shared_ptr<const AudioClip> clip, const Setting& setting);
void Set(const void* owner, const Setting& setting, float position); // seconds from the start of the clip
void Pause(const void* owner, bool paused);
void End(const void* owner);
void RunOut(const void* owner); // the clip plays to its end, though its owner has finished
void Step();                    // once a frame
} // namespace Speaker
