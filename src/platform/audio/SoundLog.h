// Logs which sounds are played, when, how loud and from which side. So a match can be checked where there is no sound device:
// tools/sounds/hear mixes and measures the log.
#pragma once
#include "platform/audio/Speaker.h"

namespace SoundLog {
void Open(const std::string& file); // until the program ends; without it the others do nothing
void Begin(const void* owner, const std::string& recording, const Speaker::Setting& setting);
void Set(const void* owner, const Speaker::Setting& setting);
void Pause(const void* owner, bool paused);
void End(const void* owner);
void RunOut(const void* owner);
} // namespace SoundLog
