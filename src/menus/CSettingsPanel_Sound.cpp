/*
 * Connects the sound part of the settings panel to the stored preferences and to the menu music.
 * The toggle handlers read their toggle and pass its value to a matching ButtonClicked method,
 * which stores it in CGameSettings. The track dropdown is filled from the inventory's unlocked
 * tracks and is usable while music is on and shuffle is off.
 */
#include "data/CGameSettings_Preferences.h"
#include "economy/Inventory.h"
#include "menus/CSettingsPanel.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

// Works from the stored settings, not from the toggles, so a new value must be stored before this
// is called. With music on and shuffle on, the shuffle toggle is usable but the dropdown is not.
void CSettingsPanel::RefreshMusicUI() {
    const bool isOn = CGameSettings::m_CanPlayMusic();
    if (m_TrackPanelDisabledImage) m_TrackPanelDisabledImage->SetActive(!isOn);
    if (m_MusicTrackShuffleToggle) m_MusicTrackShuffleToggle->IsUsable = isOn;
    if (m_BackgroundMusicTrackSelectionDropdown)
        m_BackgroundMusicTrackSelectionDropdown->IsUsable = isOn && !CGameSettings::m_IsMusicShuffleToggleOn();
}

namespace {
// A toggle that is not set in the panel counts as switched off.
bool IsOn(const Ref<Toggle>& toggle) { return toggle && toggle->Value(); }
} // namespace
void CSettingsPanel::OnMusicToggle() { OnMusicToggleButtonClicked(IsOn(m_MusicOnToggle)); }
void CSettingsPanel::OnSFXToggle() { OnSFXToggleButtonClicked(IsOn(m_SFXOnToggle)); }
void CSettingsPanel::OnVibrationToggle() { OnVibrationToggleButtonClicked(IsOn(m_VibrateOnToggle)); }
void CSettingsPanel::OnCommentaryToggle() { OnCommentaryToggleButtonClicked(IsOn(m_CommentaryOnToggle)); }

void CSettingsPanel::OnMusicToggleButtonClicked(bool isOn) {
    CGameSettings::SetCanPlayMusic(isOn);
    RefreshMusicUI();
}
void CSettingsPanel::OnSFXToggleButtonClicked(bool isOn) { CGameSettings::SetCanPlaySfx(isOn); }
void CSettingsPanel::OnVibrationToggleButtonClicked(bool isOn) {
    CGameSettings::SetIsHapticFeedBackOn(isOn);
    if (isOn) VibrateBriefly(); // a short vibration shows what has been switched on
}
void CSettingsPanel::OnCommentaryToggleButtonClicked(bool isOn) { CGameSettings::SetCanPlayCommentary(isOn); }

void CSettingsPanel::ShowTracksAfterInventoryLoads() { // which tracks the user owns is only known once the inventory is loaded
    if (Inventory::isLoaded)
        InitializeBackgroundMusicTrackSelection();
    else
        Inventory::InventoryLoaded.Connect(this, &CSettingsPanel::InitializeBackgroundMusicTrackSelection);
}
void CSettingsPanel::InitializeBackgroundMusicTrackSelection() {
    // Dropping the connection first makes this a one-time fill: later loads of the inventory do
    // not reset the dropdown.
    Inventory::InventoryLoaded.Disconnect(this, &CSettingsPanel::InitializeBackgroundMusicTrackSelection);
    if (!m_BackgroundMusicTrackSelectionDropdown) return;
    // The options go in before the index, because the index refers to a position in this list.
    m_BackgroundMusicTrackSelectionDropdown->SetOptions(MenuSounds::UnlockedTrackNames());
    m_BackgroundMusicTrackSelectionDropdown->SetSilently(MenuSounds::CurrentTrackIndex());
}
void CSettingsPanel::OnToggleMusicTrackShuffle(bool isOn) {
    CGameSettings::SetIsMusicShuffleToggleOn(isOn);
    // This comes before CurrentTrackIndex is read below, so that the dropdown shows the track that
    // is current after the switch.
    isOn ? MenuSounds::Shuffle() : MenuSounds::SaveCurrentMusicTrack();
    if (m_BackgroundMusicTrackSelectionDropdown) {
        m_BackgroundMusicTrackSelectionDropdown->IsUsable = !isOn;
        m_BackgroundMusicTrackSelectionDropdown->SetSilently(MenuSounds::CurrentTrackIndex());
    }
}
void CSettingsPanel::HandleBackgroundMusicSelection(int option) { MenuSounds::SelectAndPlayTrack(option); }
