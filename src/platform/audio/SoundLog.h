// Logs which sounds are played, when, how loud and from which side, so that sounds can be checked on machines without a sound
// device: tools/sounds/hear mixes the log into a sound file and measures it.
#pragma once
#include "platform/audio/Speaker.h"

namespace SoundLog {
void Open(const std::string& file); // starts the log; without this call the functions below do nothing
void OnPlay(const void* owner, const std::string& recording, const Speaker::Setting& setting);
void OnChange(const void* owner, const Speaker::Setting& setting);
void OnPause(const void* owner, bool paused);
void OnStop(const void* owner);
void ForgetSound(const void* owner);
} // namespace SoundLog
