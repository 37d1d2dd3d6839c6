#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
class Label;
class Picture;
class Toggle;
struct Sprite;

class CNewPauseMenuPage : public VQ_UIPage { // the pause menu; an online match goes on behind it
public:
    Ref<Button> toggleButton; // switches the batting camera: at the bowler's end, or behind the batsman
    // Some layouts have one toggle for each setting, and no "Off" toggles. Others have a pair for ON and OFF.
    Ref<Toggle> m_MusicOnToggle, m_MusicOffToggle, m_SFXOnToggle, m_SFXOffToggle, m_HapticOnToggle, m_HapticOffToggle;
    Ref<Button> _autoplayButton, m_ScoreCardButton, m_declareButton, m_SettingsButton;
    Ref<Label> m_WhyNotDeclare;
    Ref<Picture> bgImage;
    std::shared_ptr<const Sprite> bgImageSprite;
    Colour bgImageColor, multiplayerBgImageColor;

    void Init() override;
    void DeInit() override;
    void OnStart() override;
    void OnStop() override;
    void OnResumeButtonClicked();
    void OnToggleCameraButtonClicked();
    void OnScoreCardButtonClicked();
    void OnSettingsButtonClicked();
    void OnQuitToMenuButtonClicked();
    void SFXOnOff(bool value);
    void MusicOnOff(bool value);
    void OnHapticToggleButtonClicked(bool value);
    void AutoPlayButtonClicked();
    void DeclareButtonClicked();
    void HapticToggleButtonRefresh(bool value) { Refresh(m_HapticOnToggle, m_HapticOffToggle, value); }
    void RefreshMusicUI(bool value) { Refresh(m_MusicOnToggle, m_MusicOffToggle, value); }
    void RefreshSfxUI(bool value) { Refresh(m_SFXOnToggle, m_SFXOffToggle, value); }
    void setDeclareButton();
    void m_SFXStatusChanged(bool m_IsOn);
    static const char* GetLableString(bool isOn) { return isOn ? "ON" : "OFF"; }

private:
    static void Refresh(const Ref<Toggle>& on, const Ref<Toggle>& off, bool value);
    static void DeclareInnings();
    int SfxSettingSubscription = 0;
};
