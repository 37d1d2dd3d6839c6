/*
 * Passes the menus' wishes to the sound manager and keeps the chosen track in
 * CGameSettings::m_LastPlayingBackgroundMusic, which the functions share. Names, current index and
 * selection all number the tracks by the same list of unlocked ones. An option is therefore valid
 * only as long as no track is unlocked in between.
 */
#include "presentation/MenuSounds.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Screens.h"
#include "foundation/CUtilities_Text.h"
#include "platform/storage/Storage.h"
#include "presentation/CBackgroundMusic.h"
#include "presentation/CGameSoundManager.h"

namespace {
// The unlocked tracks, in the order in which the menu lists them.
std::vector<Ref<CBackgroundMusic>> UnlockedTracks() {
    std::vector<Ref<CBackgroundMusic>> tracks;
    if (const auto sounds = CGameSoundManager::Instance)
        for (const auto& track : sounds->m_BackgroundMusics)
            if (track->IsUnlocked()) tracks.push_back(track);
    return tracks;
}
} // namespace

void MenuSounds::PlayClick() {
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(CSFX::Type::sfx_cricket_zentrabo_button_press1_03);
}
void MenuSounds::PlayMusic(bool alsoInMatch) {
    const auto last = CGameSettings::m_LastPlayingBackgroundMusic;
    // With shuffle on, the last track goes on instead of the manager choosing; during a match this
    // needs alsoInMatch.
    if (last && CGameSettings::m_IsMusicShuffleToggleOn() && (alsoInMatch || !CGameSoundManager::IsInMatch()))
        return last->Play();
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlayBackgroundMusic(alsoInMatch);
}
void MenuSounds::StopMusic() {
    if (const auto sounds = CGameSoundManager::Instance) sounds->StopBackgroundMusic();
}
std::vector<std::string> MenuSounds::UnlockedTrackNames() {
    std::vector<std::string> names;
    for (const auto& track : UnlockedTracks()) names.push_back(CUtilities::ToUpper(track->m_StoreInfo.m_TrackName));
    return names;
}
int MenuSounds::CurrentTrackIndex() {
    const auto tracks = UnlockedTracks();
    const auto found = std::find(tracks.begin(), tracks.end(), CGameSettings::m_LastPlayingBackgroundMusic);
    // A track that is missing from the list, or none at all, shows as the first entry.
    return found == tracks.end() ? 0 : static_cast<int>(found - tracks.begin());
}
void MenuSounds::SelectAndPlayTrack(int option) {
    const auto tracks = UnlockedTracks();
    if (option < 0 || option >= static_cast<int>(tracks.size())) return;
    // A reference, so the assignment below changes the shared setting itself. The old track must
    // be stopped before that, while it can still be reached.
    auto& last = CGameSettings::m_LastPlayingBackgroundMusic;
    if (last) last->StopAtOnce();
    last = tracks[static_cast<size_t>(option)];
    SaveCurrentMusicTrack();
    // The manager needs no check: without it the list is empty and the range test has already
    // returned.
    CGameSoundManager::Instance->PlayBackgroundMusic(false);
}
void MenuSounds::SaveCurrentMusicTrack() {
    // Stores the store id rather than the index, which shifts when another track is unlocked.
    if (const auto track = CGameSettings::m_LastPlayingBackgroundMusic)
        Preferences::Set(SelectedTrackPreference, track->m_StoreInfo.m_StoreItemID);
}
void MenuSounds::Shuffle() {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    // The old track is stopped before the manager makes its new order.
    if (const auto last = CGameSettings::m_LastPlayingBackgroundMusic) last->StopAtOnce();
    sounds->GetShuffledBackgroundMusicTrackList();
}
