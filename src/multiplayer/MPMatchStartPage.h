#pragma once
#include "menus/CTeamSelection_UIPage.h"
#include "multiplayer/Countdown.h"

class Button;
class FigurePicture;
class MPPitchPanel;
class Picture;
enum class DayMode;

// What the page before an online match shows about one of the two users.
struct MPMatchStartPage_UserProfile {
    Ref<Label> PlayerUserName;
    Ref<Picture> PlayerUserProfilePic, PlayerTeamFlag;
    Ref<Button> PlayerReadyButton;
    Ref<SceneObject> PlayerIsReady; // covers the button once the user is ready
    Ref<Label> Player_Team_Text, Player_TeamBattingLevel_Text, Player_TeamBowlingLevel_Text, Player_TeamFieldingLevel_Text;
    Ref<FigurePicture> PlayerFigure;
};

// On this page, both users see the teams and the conditions of the match, and declare that they are ready. Player A is the user
// of the room's master device, player B the other one.
class MPMatchStartPage : public CTeamSelection_UIPage {
public:
    using UserProfile = MPMatchStartPage_UserProfile;
    UserProfile m_PlayerLeftProfile, m_PlayerRightProfile;    // on each device, its own user is on the left
    UserProfile m_PlayerUserProfile, m_PlayerOpponentProfile; // the same two profiles: first player A's, then player B's
    float m_PrimaryTimeLeft = 30, m_SecondaryTimeLeft = 4;
    std::string m_DescriptionText = "TAP GET READY WITHIN";
    Countdown::Face m_TimerUIType{};
    Ref<Label> m_StadiumNameText, m_PitchTypeText, m_OversText, m_DayText;
    Ref<Picture> m_DayTimeImage; // shows one of the following sprites
    std::shared_ptr<const Sprite> m_MorningSprite, m_AfternoonSprite, m_EveningSprite, m_NightSprite;
    Ref<MPPitchPanel> m_PitchPanel;
    bool isPlayerAReady = false, isPlayerBReady = false, isPlayerAPicSet = false, isPlayerBPicSet = false;

    void ActivateOnInit() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnReadyButtonClicked();
    void TimerPage_TimerEnded();
    void RPC_SetupPitchStadiumAndMatchId(int stadium, DayMode time, const std::string& matchId);
    void RPC_MakePlayerReady(bool isPlayerA) { SetPlayerReady(isPlayerA, true); }
    void RPC_MakePlayerUnready(bool isPlayerA) { SetPlayerReady(isPlayerA, false); }
    void RPC_StartMultiplayerMatch();
    // Resets what the last opponent has sent. Called before the page opens, because the next opponent's messages may arrive
    // earlier.
    void ResetForNewOpponent();

private:
    RoutineHandle ShortenCountdownRoutine;
    void RegisterMessageHandlers();
    void SetUpPage();
    Task<> SetUpPlayingEleven();
    void ShowUserProfile(UserProfile& profile, const std::string& name, int teamId, bool isUser);
    Task<> ShowTeamSkillLevels(int teamId, bool isUser);
    void ShowReady(const UserProfile& profile, bool isReady);
    void SetMatchIdAndConditions(const std::string& matchId);
    bool IsUserReady() const;
    void SetPlayerReady(bool isPlayerA, bool isReady);
    Routine ShortenCountdownWhenBothReady();
    void InitiateGamePlay();
    Routine ContinueToToss();
    void EndSessionOfUnreadyPlayers();
};
