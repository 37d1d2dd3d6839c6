#pragma once
#include "menus/CTeamSelection_UIPage.h"
#include "multiplayer/Countdown.h"

class Button;
class FigurePicture;
class MPPitchPanel;
class Picture;
struct RelayValue;

struct MPMatchStartPage_UserProfile { // one player, as the page shows him
    Ref<Label> PlayerUserName;
    Ref<Picture> PlayerUserProfilePic, PlayerTeamFlag;
    Ref<Button> PlayerReadyButton;
    Ref<SceneObject> PlayerIsReady; // lies over the button
    Ref<Label> Player_Team_Text, Player_TeamBattingLevel_Text, Player_TeamBowlingLevel_Text, Player_TeamFieldingLevel_Text;
    Ref<FigurePicture> PlayerFigure;
};

// Both players are there: what they play with and where, and whether they are ready. A is the room's master, B the other one.
class MPMatchStartPage : public CTeamSelection_UIPage {
public:
    using UserProfile = MPMatchStartPage_UserProfile;
    using Message = std::vector<RelayValue>;
    UserProfile m_PlayerLeftProfile, m_PlayerRightProfile;    // everybody sees himself on the left
    UserProfile m_PlayerUserProfile, m_PlayerOpponentProfile; // A and B
    float m_PrimaryTimeLeft = 30, m_SecondaryTimeLeft = 4;
    std::string m_DescriptionText = "MATCH STARTS IN";
    Countdown::Face m_TimerUIType{};
    Ref<Label> m_StadiumNameText, m_PitchTypeText, m_OversText, m_DayText;
    Ref<Picture> m_DayTimeImage; // one of these
    std::shared_ptr<const Sprite> m_MorningSprite, m_AfternoonSprite, m_EveningSprite, m_NightSprite;
    Ref<MPPitchPanel> m_PitchPanel;
    bool isPlayerAReady = false, isPlayerBReady = false, isPlayerAPicSet = false, isPlayerBPicSet = false;

    void ActivateOnInit() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnReadyButtonClicked();
    void TimerPage_TimerEnded();
    void RPC_SetupPitchStadiumAndMatchId(const Message& values);
    void RPC_MakePlayerReady(const Message& values);
    void RPC_MakePlayerUnready(const Message& values);
    void RPC_StartMultiplayerMatch(const Message& values);
    void Forget(); // the last opponent: messages of the next one may come before this page opens

private:
    RoutineHandle Waiting;
    void Listen();
    void SetUp();
    Task<> SetUpEleven();
    void ShowPlayer(UserProfile& profile, const std::string& name, int teamId, bool isUser);
    Task<> ShowLevels(int teamId, bool isUser);
    void ShowReady(const UserProfile& profile, bool isReady);
    void ApplyConditions(const std::string& matchId);
    void MakeReady(bool isPlayerA, bool isReady);
    Routine WaitForBoth();
    void InitiateGamePlay();
    Routine LoadToss();
    void CloseRoom();
};
