// What the menus ask of the sound manager, if there is one.
#pragma once

namespace MenuSounds {
constexpr const char* ChosenTrack = "MenuTrack"; // what it is called in the store, under this key

void Button();
void PlayMusic(bool alsoInMatch = false);
void StopMusic();
std::vector<std::string> Tracks(); // those that the player may choose, in capitals
int CurrentTrack();
void PlayTrack(int option);
void KeepTrack(); // the one that plays is chosen from now on
void Shuffle();
} // namespace MenuSounds
