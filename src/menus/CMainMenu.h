#pragma once
#include "flow/CGameFSMEnums.h"
#include "foundation/VQ_UIPage.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"

class CMainMenu;
class CPlayerOrderMainMenu;
class CSettingsPanel;

// A mode on the menu. It is lit while a finger lies on it, and switched off where its mode is not there.
class CMainMenuOptions : public Behaviour {
public:
    Ref<SceneObject> selectedObj;
    Ref<CMainMenu> mainMenuUI;
    bool m_IsSelectable = true;
    void SetSelected(bool isSelected);

protected:
    void Awake() override;
    void Update() override;

private:
    Ref<Button> Pressable;
    bool WasPressed = false;
};
class ExtendedMainMenuOptionUI : public CMainMenuOptions {
public:
    Ref<SceneObject> m_CommingSoonSprite;
    Ref<Button> m_ButtonComponent;
    Ref<Group> m_Dimmed;
    void EnableOption(bool isEnabled);
};

class CMainMenu : public VQ_UIPage {
public:
    using Option = Ref<ExtendedMainMenuOptionUI>;

    Option worldCup2023, QuickMatch, Tournament, MyTeam, EarnCoins, CarrerMode, MatchOfTheDay, ZRTVault, TurningPoint;
    Option ZRTT20WorldCup, SuperOver, Multiplayer, TestMatch, VPL, Nets;
    std::vector<Ref<CPlayerOrderMainMenu>> _cPlayerOrderMainMenuRef; // the playing eleven
    Ref<CSettingsPanel> SettingPanel;
    Ref<SceneObject> canvas, coinSource;
    Ref<Picture> teamoverall; // the side's overall rating, filled as it comes up
    Ref<Label> m_TeamOverallText, m_TeamName;
    Ref<Picture> m_TeamFlag;
    float m_animTime = 1.5f, m_totaltime = 0;
    bool showanimation = true;
    bool adAvailable = false;
    Ref<Label> _adTimeHoursMins, _adTimeSecs, tileHeader, tileSubHeader, rewardsText;
    DateTime lastRewardedAdTime;
    Ref<SceneObject> m_CommingSoonPop;
    Ref<Button> m_FeedBack;
    Ref<SceneObject> m_UserProfileButton;
    std::string m_FeedbackAddress = "https://cricket.invalid/feedback";

    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void ToggleSelectedOptions(Ref<CMainMenuOptions> option = {});
    Routine setStrips();
    void setAdTile();
    void AddFinish(bool isFinished);
    void ShowCommingSoonPopup(const std::string& header);
    void HideCommingSoonPopup();

    void OnClickQuickMatch();
    void OnClickTestMatch();
    void OnClickTournament();
    void OnClickWorldCup2023();
    void OnClickT20();
    void OnClickVPL();
    void OnClickCareerMode();
    void OnClickZRTVault();
    void OnClickNetsMode();
    void OnClickTeamManagement();
    void OnClickMultiplayer();
    void OnClickSuperOver();
    void OnClickUserProfile();
    void OnClickStore();
    void OnClickMatchOfTheDay();
    void OnClickADS();
    void onClickUpgradePlayer(const CPlayerOrderMainMenu& strip);
    void onClickScoreCard();
    void OnQuitClick() {}

protected:
    void Start() override;

private:
    std::vector<Option> Options() const;
    void EnableOptions();
    void LoadSides(CGameFSM_EGameMode mode);
    void ShowTeam();
    void Later(std::function<void()> action); // once the press has been seen
    Routine Wait(std::function<void()> action);
    int Filling = 0; // counts the refills of the strip
};

// One player of the user's eleven.
class CPlayerOrderMainMenu : public Behaviour {
public:
    int m_id = 0;
    Ref<CMainMenu> _cMainMenuRef;
    Ref<Label> m_PlayerName, m_PlayerOverValue, m_TimerText;
    Ref<Picture> PlayerType, MainBG, m_AirplaneImage, m_fatigueImage, m_TimerBG;
    float m_Fatigue = 0;
    Ref<Button> m_ReplenishButton, m_ReplenishButton_Ad;
    void onClickUpgrade();
    void OnClickReplenish();
    void OnClickReplenish_WithAD() { OnClickReplenish(); }
    void ShowFatigue();
};
