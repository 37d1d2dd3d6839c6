#pragma once
#include "foundation/VQ_UIPage.h"
#include "platform/core/Time.h"

class Button;
class CMainMenuOptions;
class CPlayerOrderMainMenu;
class CSettingsPanel;
class ExtendedMainMenuOptionUI;
class Label;
class LiveChallengeEndTimer;
class LiveChallengeManager;
class Picture;
class Toggle;
enum class CGameFSM_EGameMode;
enum class CGameSettings_TeamIdMode;
struct CCareerModeMatchObjective;
struct SkillMatchData;
struct UnfinishedMatch;
namespace Tavmo::Framework::PlatformServices {}

// The main menu: a tile for each mode, the user's team, and messages that are shown when the user returns to the menu.
class CMainMenu : public VQ_UIPage {
public:
    using Option = Ref<ExtendedMainMenuOptionUI>;

    Option worldCup2023, QuickMatch, Tournament, MyTeam, EarnCoins, CarrerMode, MatchOfTheDay, ZRTVault, TurningPoint;
    Option CareerMap; // the career; `CarrerMode`, despite its name, is the academy
    Option ZRTT20WorldCup, SuperOver, Multiplayer, TestMatch, VPL, Nets;
    std::vector<Ref<CPlayerOrderMainMenu>> _cPlayerOrderMainMenuRef; // rows of the playing eleven
    Ref<CSettingsPanel> SettingPanel;
    Ref<SceneObject> canvas, coinSource;
    Ref<Picture> teamoverall; // a bar that is filled according to the team's overall rating
    Ref<Label> m_TeamOverallText, m_TeamName;
    Ref<Picture> m_TeamFlag;
    float m_animTime = 1.5f, m_totaltime = 0;
    bool showanimation = false;
    bool adAvailable = false;
    Ref<Label> _adTimeHoursMins, _adTimeSecs, tileHeader, tileSubHeader, rewardsText;
    DateTime lastRewardedAdTime;
    Ref<SceneObject> m_CommingSoonPop;
    Ref<Button> m_FeedBack;
    Ref<SceneObject> m_UserProfileButton;
    std::string m_FeedbackAddress = "https://cricket.invalid/feedback";
    bool m_IsTournamentDataInitialized = false;
    Ref<SceneObject> m_OpenMatch; // the tile that resumes an unfinished match
    Ref<Label> m_OpenMatchSides, m_OpenMatchScore;

    // --- The tile of the live challenge
    Ref<LiveChallengeManager> m_LiveChallengeManager;
    Ref<Label> m_LiveChallengeRewardAmountText, m_LiveChallengeNextDayTimerText, m_MatchTitle, m_PlayerTeamName,
        m_OpponentTeamName;
    Ref<Picture> m_PlayerFlagImage, m_OpponentFlagImage;
    Ref<LiveChallengeEndTimer> m_NextDayTimer;
    // `m_LiveChallengeComingSoon` replaces the button while there is no live challenge.
    Ref<SceneObject> m_LiveChallengeButton, m_LiveChallengeComingSoon;

    // The tiles of the modes stand in a carousel with bullets below it, or in the simple panel `m_Default_ButtonPanel`.
    Ref<SceneObject> m_CircularList, m_BulletsPanel, m_Default_ButtonPanel;
    bool m_ActivateMainmenuScrolling = true;
    int m_SelectedPageID = 0;
    std::vector<Ref<Toggle>> PageBullets() const;

    // Defined in CMainMenu.cpp: opening the page
    void Init() override;
    void DeInit() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void ActivateMainmenuscrolling(bool isActive);
    void CheckStartupPopups();
    void CheckForSurveyPopup();
    void ShowNextTutorialHint();
    void SetMatchData(std::shared_ptr<const CCareerModeMatchObjective> objective);
    void ToggleSelectedOptions(Ref<CMainMenuOptions> option = {});
    Routine setStrips();
    void setAdTile();
    void AddFinish(bool isFinished);
    void ShowCommingSoonPopup(const std::string& header);
    void HideCommingSoonPopup();

    // Defined in CMainMenu_Tiles.cpp: what the tiles and buttons do
    void OnClickOpenMatch();
    void OnClickQuickMatch();
    void OnClickTestMatch();
    void OnClickTournament();
    void OnClickWorldCup2023();
    void OnClickT20();
    void OnClickVPL();
    void OnClickCareerMode();
    void OnClickCareerMap();
    void OnClickZRTVault();
    void OnClickNetsMode();
    void OnClickTeamManagement();
    void OnClickMultiplayer();
    void OnClickSuperOver();
    void OnClickUserProfile();
    void OnClickStore();
    void OnClickMatchOfTheDay();
    void OnClickLiveChallenge();
    void OnClickADS();
    void OnClickSpeechBubble();
    void onClickUpgradePlayer(const CPlayerOrderMainMenu& strip);
    void onClickScoreCard();
    void _tempFunc();
    void OnLiveScenario();
    void OnClickDailyBonus() {}
    void OnQuitClick() {}
    void OnClickCurrencyBtn() {}

protected:
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    std::shared_ptr<SkillMatchData> ShownLiveChallenge; // null if there is none at present
    using Mode = CGameFSM_EGameMode;
    using TeamMode = CGameSettings_TeamIdMode;
    std::vector<Option> AllModeTiles() const;
    void EnableAvailableModes();
    void LoadTodaysMatches();
    void ShowUnfinishedMatchTile();
    void ShowTeam();
    void ShowTeamRating(float value);
    void RefreshLiveChallenge();
    void ShowLiveChallengeTile(bool isThere);
    void OpenTournament(const Option& tile, TeamMode tournament);
    // false if the teams could not be loaded; a dialog then offers to call `again`
    bool SelectModeAndLoadTeams(const Option& tile, Mode mode, void (CMainMenu::*again)());
    void PrepareTournament(const Option& tile);
    static bool LoadTeams(Mode mode);
    // Runs the action after a short delay, in which the user sees the pressed button.
    void RunAfterClickDelay(std::function<void()> action);
    static Routine WaitForClickDelay(std::function<void()> action);
    RoutineHandle ClickDelayRoutine;
    std::shared_ptr<const UnfinishedMatch> OfferedMatch; // the one on the tile
    int SetStripsCallCount = 0; // number of calls of `setStrips`, so that an older call stops when a new one has begun
};
