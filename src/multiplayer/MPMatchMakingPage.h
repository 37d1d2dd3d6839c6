#pragma once
#include "menus/CTeamSelection_UIPage.h"

class FigurePicture;
class Picture;

// Shown while the game is looking for an opponent.
class MPMatchMakingPage : public CTeamSelection_UIPage {
public:
    bool isMatchCreated = false; // true once the countdown has started
    Ref<SceneObject> m_CancelButton;
    Ref<Label> m_TimerText, m_TimerDescriptionText, m_PlayerAUserName;
    Ref<Picture> m_PlayerAUserProfilePic, m_PlayerATeamFlag;
    Ref<FigurePicture> m_PlayerFigure;
    Ref<SceneObject> m_Searching; // an icon that spins during the search
    float m_LocalTimerTime = 60, m_SetupTime = 1, m_TransitionTime = 0.6f;
    float m_Timer = 0;
    bool m_TimerStarted = false, m_TimerEnded = false;
    Listeners<> LocalTimerEnded;
    static constexpr int mPlayerNameNeededLength = 8;

    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void StartTimerCountdown();
    // Reduces the remaining time by the seconds for which the game was paused.
    void UpdateTimerAfterPause(float seconds);
    void OnCancelButtonClicked();
    void HidePageAfterZoomInEffect();
    static std::shared_ptr<const Sprite> GuestPicture();
    static std::string RandomGuestName();

private:
    int OpponentFoundListenerId = 0, TimerEndedListenerId = 0;
    Task<> ShowTeamSkillLevels(int teamId);
    void OnOpponentFound();
    void PlayAgainstAI();
    Routine Close();
    Routine Cancel();
};
