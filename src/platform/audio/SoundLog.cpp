#include "platform/audio/SoundLog.h"

#include <fstream>
#include <iomanip>

#include "platform/core/Time.h"

namespace {
struct Voice {
    int Number = 0;
    Speaker::Setting Setting;
};
std::ofstream Notes;
std::map<const void*, Voice> Voices;
int Count = 0;

// Each line of the log is an event: the time in seconds, the number of the voice, what happened, and the voice's setting if that
// has changed. A voice's first line ends with the path of its sound file, because a path may contain blanks.
std::ostream& Line(const Voice& voice) { return Notes << Time::RealNow() << ' ' << voice.Number << ' '; }
std::ostream& WriteSetting(const Speaker::Setting& setting) {
    return Notes << setting.Volume << ' ' << setting.Pitch << ' ' << setting.Loops << ' ' << setting.Pan;
}
bool AreAlike(const Speaker::Setting& one, const Speaker::Setting& other) {
    return std::abs(one.Volume - other.Volume) < 0.005f && std::abs(one.Pan - other.Pan) < 0.05f && one.Pitch == other.Pitch &&
           one.Loops == other.Loops;
}
} // namespace

void SoundLog::Open(const std::string& file) {
    Notes.open(file);
    Notes << std::fixed << std::setprecision(3);
}
void SoundLog::Begin(const void* owner, const std::string& recording, const Speaker::Setting& setting) {
    if (!Notes.is_open()) return;
    const Voice& voice = Voices[owner] = {++Count, setting};
    Line(voice) << "plays ";
    WriteSetting(setting) << ' ' << recording << std::endl;
}
void SoundLog::Set(const void* owner, const Speaker::Setting& setting) {
    const auto found = Voices.find(owner);
    if (found == Voices.end() || AreAlike(found->second.Setting, setting)) return;
    found->second.Setting = setting;
    Line(found->second) << "has ";
    WriteSetting(setting) << std::endl;
}
void SoundLog::Pause(const void* owner, bool paused) {
    if (const auto found = Voices.find(owner); found != Voices.end())
        Line(found->second) << (paused ? "waits" : "goes-on") << std::endl;
}
void SoundLog::End(const void* owner) {
    const auto found = Voices.find(owner);
    if (found == Voices.end()) return;
    Line(found->second) << "ends" << std::endl;
    Voices.erase(found);
}
void SoundLog::RunOut(const void* owner) { Voices.erase(owner); }
