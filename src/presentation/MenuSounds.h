// Sounds and music of the menus. These functions do nothing in a game without sounds.
#pragma once

namespace MenuSounds {
// preference that holds the store id of the track that the user chose
constexpr const char* SelectedTrackPreference = "MenuTrack";

void PlayClick();
void PlayMusic(bool alsoInMatch = false);
void StopMusic();
std::vector<std::string> UnlockedTrackNames(); // names of the tracks that the user may choose, in capitals
int CurrentTrackIndex();
void SelectAndPlayTrack(int option);
void SaveCurrentMusicTrack(); // saves the current track as the user's choice
void Shuffle();
} // namespace MenuSounds
