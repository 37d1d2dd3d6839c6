#include "platform/audio/SoundLog.h"

#include <fstream>
#include <iomanip>

#include "platform/core/Time.h"

namespace {
struct LoggedSound {
    int Number = 0;
    Speaker::Setting Setting;
};
std::ofstream SoundLogStream;
std::map<const void*, LoggedSound> LoggedSounds;
int LastLoggedSoundNumber = 0;

// Each line of the log is an event: the time in seconds, the number of the sound, what happened, and the sound's setting if that
// has changed. A sound's first line ends with the path of its file, because a path may contain spaces.
std::ostream& BeginLogLine(const LoggedSound& voice) { return SoundLogStream << Time::RealNow() << ' ' << voice.Number << ' '; }
std::ostream& WriteSetting(const Speaker::Setting& setting) {
    return SoundLogStream << setting.Volume << ' ' << setting.Pitch << ' ' << setting.Loops << ' ' << setting.Pan;
}
bool AreSimilar(const Speaker::Setting& one, const Speaker::Setting& other) {
    return std::abs(one.Volume - other.Volume) < 0.005f && std::abs(one.Pan - other.Pan) < 0.05f && one.Pitch == other.Pitch &&
           one.Loops == other.Loops;
}
} // namespace

void SoundLog::Open(const std::string& file) {
    SoundLogStream.open(file);
    SoundLogStream << std::fixed << std::setprecision(3);
}
void SoundLog::OnPlay(const void* owner, const std::string& recording, const Speaker::Setting& setting) {
    if (!SoundLogStream.is_open()) return;
    const LoggedSound& voice = LoggedSounds[owner] = {++LastLoggedSoundNumber, setting};
    BeginLogLine(voice) << "plays ";
    WriteSetting(setting) << ' ' << recording << std::endl;
}
void SoundLog::OnChange(const void* owner, const Speaker::Setting& setting) {
    const auto found = LoggedSounds.find(owner);
    if (found == LoggedSounds.end() || AreSimilar(found->second.Setting, setting)) return;
    found->second.Setting = setting;
    BeginLogLine(found->second) << "has ";
    WriteSetting(setting) << std::endl;
}
void SoundLog::OnPause(const void* owner, bool paused) {
    if (const auto found = LoggedSounds.find(owner); found != LoggedSounds.end())
        BeginLogLine(found->second) << (paused ? "waits" : "goes-on") << std::endl;
}
void SoundLog::OnStop(const void* owner) {
    const auto found = LoggedSounds.find(owner);
    if (found == LoggedSounds.end()) return;
    BeginLogLine(found->second) << "ends" << std::endl;
    LoggedSounds.erase(found);
}
void SoundLog::ForgetSound(const void* owner) { LoggedSounds.erase(owner); }
