#include "presentation/MenuSounds.h"

namespace MenuSounds {
void Button() {}
void PlayMusic() {}
void StopMusic() {}
std::vector<std::string> Tracks() { return {}; }
int CurrentTrack() { return 0; }
void PlayTrack(int) {}
void Shuffle() {}
} // namespace MenuSounds
