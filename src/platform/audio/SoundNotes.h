// Writes down what is played, when, how loud and from which side. So a match can be heard where there is no sound device:
// tools/sounds/hear mixes the notes, and measures them.
#pragma once
#include "platform/audio/Speaker.h"

namespace SoundNotes {
void Open(const std::string& file); // until the program ends; without it the others do nothing
void Begin(const void* owner, const std::string& recording, const Speaker::Setting& setting);
void Set(const void* owner, const Speaker::Setting& setting);
void Pause(const void* owner, bool paused);
void End(const void* owner);
void RunOut(const void* owner);
} // namespace SoundNotes
