#pragma once
#include "menus/CTeamSelection_UIPage.h"

class FigurePicture;
class Picture;

class MPMatchMakingPage : public CTeamSelection_UIPage { // while an opponent is looked for
public:
    bool isMatchCreated = false; // the countdown runs, or has run
    Ref<SceneObject> m_CancelButton;
    Ref<Label> m_TimerText, m_TimerDescriptionText, m_PlayerAUserName;
    Ref<Picture> m_PlayerAUserProfilePic, m_PlayerATeamFlag;
    Ref<FigurePicture> m_PlayerFigure;
    Ref<SceneObject> m_Searching; // turns while nobody is there
    float m_LocalTimerTime = 60, m_SetupTime = 1, m_TransitionTime = 0.6f;
    float m_Timer = 0;
    bool m_TimerStarted = false, m_TimerEnded = false;
    Listeners<> LocalTimerEnded;
    static constexpr int mPlayerNameNeededLength = 8;

    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void StartTimerCountdown();
    void UpdateTimerAfterPause(float seconds); // which the countdown loses
    void OnCancelButtonClicked();
    void HidePageAfterZoomInEffect();
    static std::shared_ptr<const Sprite> GuestPicture();
    static std::string ComputersName();

private:
    int Found = 0, Ended = 0; // what this page listens to
    Task<> ShowLevels(int teamId);
    void OnOpponentFound();
    void PlayTheComputer();
    Routine Close();
    Routine Cancel();
};
