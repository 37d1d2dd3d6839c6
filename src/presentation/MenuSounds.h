// What the menus ask of the sound manager, if there is one.
#pragma once

namespace MenuSounds {
void Button();
void PlayMusic();
void StopMusic();
std::vector<std::string> Tracks(); // those that the player may choose, in capitals
int CurrentTrack();
void PlayTrack(int option);
void Shuffle();
} // namespace MenuSounds
