#include "menus/CMainMenu.h"
#include "data/CGameSettings.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBPlayerManagement.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "economy/ConsumableItem.h"
#include "economy/PlayerCard.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "menus/CLevelingModule.h"
#include "menus/CSettingsPanel.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/CNetworkManager.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/IServices.h"
#include "services/PlatformServices.h"

using enum CGameState_StateEvents;
using EGameMode = CGameFSM_EGameMode;
using TeamIdMode = CGameSettings_TeamIdMode;

void CMainMenuOptions::Awake() {
    for (auto above = Object().Parent(); above && !mainMenuUI; above = above->Parent()) mainMenuUI = above->Get<CMainMenu>();
    Pressable = Object().Get<Button>();
}
void CMainMenuOptions::Update() {
    const bool isPressed = Pressable && Pressable->IsPressed();
    if (isPressed != std::exchange(WasPressed, isPressed) && mainMenuUI)
        mainMenuUI->ToggleSelectedOptions(isPressed ? Ref<CMainMenuOptions>(this) : Ref<CMainMenuOptions>());
}
void CMainMenuOptions::SetSelected(bool isSelected) {
    if (selectedObj && m_IsSelectable) selectedObj->SetActive(isSelected);
}
void ExtendedMainMenuOptionUI::EnableOption(bool isEnabled) {
    m_IsSelectable = isEnabled;
    if (m_ButtonComponent) m_ButtonComponent->IsUsable = isEnabled;
    if (m_CommingSoonSprite) m_CommingSoonSprite->SetActive(!isEnabled);
    if (m_Dimmed) m_Dimmed->Alpha = isEnabled ? 1 : 0.8f; // the button itself is dimmed already
}

std::vector<CMainMenu::Option> CMainMenu::Options() const {
    return {TestMatch, worldCup2023, QuickMatch,     Tournament, MyTeam,      EarnCoins, MatchOfTheDay, CarrerMode,
            ZRTVault,  TurningPoint, ZRTT20WorldCup, SuperOver,  Multiplayer, VPL,       Nets};
}

void CMainMenu::Start() {
    if (m_FeedBack)
        m_FeedBack->Clicked.Add(this, [this] {
            Application::OpenLink(m_FeedbackAddress);
            MenuSounds::Button();
        });
    const auto balance = [](const char* currency) {
        return std::to_string(ZRTCurrency::Instance() ? ZRTCurrency::Instance()->GetUpdatedCurrency(currency) : 0);
    };
    const std::string login = Preferences::Get("LOGIN_TYPE", "");
    GenericAnalyticsEvents::sessonStartAndEndEvent("c_session_start", balance(ZRTCurrency::GC), balance(ZRTCurrency::PC),
                                                   CGameSettings::GetUserGameName(), login.empty() ? "guest_login" : login);
}

void CMainMenu::Init() {
    VQ_UIPage::Init();
    CConsumableItemsDataManager<CDurationBasedConsumableItem>::Init("consumableitemjson");
    if (SettingPanel) SettingPanel->OnMenuInit();
    if (const auto levels = CGameModuleHandler::LevelModule()) levels->LoadGameXp();
    EnableOptions();
    if (CGameSettings::m_CanPlayMusic()) MenuSounds::PlayMusic();
    m_totaltime = 0;
    showanimation = true;
    for (size_t k = 0; k < _cPlayerOrderMainMenuRef.size() && k < 11; ++k) _cPlayerOrderMainMenuRef[k]->_cMainMenuRef = this;
    if (const std::string last = Preferences::Get("LastRewardedAd", ""); !last.empty()) {
        if (const auto time = DateTime::Read(last, "MM/dd/yyyy HH:mm:ss")) lastRewardedAdTime = *time;
    } else {
        if (_adTimeHoursMins) _adTimeHoursMins->Text = "00:00";
        if (_adTimeSecs) _adTimeSecs->Text = ":00";
    }
    if (const auto shared = UIManager::Instance(); shared && canvas)
        for (size_t k = 0; k < std::min<size_t>(20, shared->coinAnimation.size()); ++k) {
            shared->coinAnimation[k]->SetActive(false);
            shared->coinAnimation[k]->SetParent(canvas);
        }
    if (Preferences::Get("PlayerUpgradePush", 0) == 1) Preferences::Set("PlayerUpgradePush", 0);
    setAdTile();
    ToggleSelectedOptions();
    if (!CGameFSM::S_FSM->m_UserCQBTeam) LoadSides(EGameMode::QuickMatch); // a returning player's first menu
    ShowTeam();
    Scenes::Keeper().Run(setStrips()); // this page is not active yet
    CGameSettings::m_CurrentTeamIdMode = TeamIdMode::NONE;
}

// A mode can be chosen once its first screen exists, and where the game's owner has not switched it off.
void CMainMenu::EnableOptions() {
    const auto& titleData =
        PlatformServices::Instance()
            ? PlatformServices::Instance()->GetService<Tavmo::Framework::PlatformServices::ITitleDataService>()
            : nullptr;
    const auto enable = [](const Option& option, CGameState_StateEvents screen, bool isWanted = true) {
        if (option) option->EnableOption(isWanted && CGameFSM::S_FSM->GetStateByTransitionEvent(screen));
    };
    enable(QuickMatch, TEAMSELECTION_STATE);
    enable(TestMatch, TEST_MATCH_TEAM_SELECTION_STATE, titleData && titleData->IsTestMatchEnabled());
    enable(Tournament, TOURNAMENT_MODE_SELECTION_STATE);
    enable(worldCup2023, WORLD_CUP_2023);
    enable(ZRTT20WorldCup, TOURNAMENT_MODE_SELECTION_STATE);
    enable(VPL, TOURNAMENT_MODE_SELECTION_STATE);
    enable(MyTeam, MY_TEAM_STATE);
    enable(CarrerMode, ZRT_ACADEMY_SEASON_SELECTION_STATE);
    enable(ZRTVault, ZRT_VAULT_SEASON_SELECTION_STATE);
    enable(MatchOfTheDay, MATCH_OF_THE_DAY_TEAMSELECTION_STATE);
    enable(SuperOver, SUPER_OVER_SELECTION_STATE);
    enable(Multiplayer, MULTIPLAYER_MODE_SELECTION_STATE,
           titleData && (titleData->IsMultiplayerEnabled() || titleData->IsVPLMultiplayerEnabled()));
    enable(Nets, PRACTICE_NETS_SETTINGS_PAGE_STATE);
    if (TurningPoint) TurningPoint->EnableOption(bool(VQ_UIManager::Instance()->GetPagebyID(EUIPageId::LIVE_CHALLENGE_PAGE)));
    if (EarnCoins) EarnCoins->EnableOption(adAvailable);
    if (m_UserProfileButton) m_UserProfileButton->SetActive(CGameSettings::UserProfileEnabled());
}

void CMainMenu::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    if (!teamoverall || !showanimation) return;
    m_totaltime += a_fDeltaTime;
    showanimation = m_totaltime <= m_animTime;
    const float whole = static_cast<float>(CGameSettings::TeamOverall) / 100;
    teamoverall->Fill = showanimation ? whole * m_totaltime / m_animTime : whole;
    if (m_TeamOverallText) m_TeamOverallText->Text = std::to_string(std::lround(teamoverall->Fill * 100));
}

void CMainMenu::ToggleSelectedOptions(Ref<CMainMenuOptions> chosen) {
    for (const Option& option : Options())
        if (option) option->SetSelected(chosen && option.Get() == chosen.Get());
}

void CMainMenu::ShowTeam() {
    const auto team = DataManager::Instance()
                          ? DataManager::Instance()->GetTeamDataByID(CGameSettings::UserTeamID(), TeamIdMode::DefaultMode)
                          : nullptr;
    if (m_TeamName) m_TeamName->Text = team ? CUtilities::ToUpper(team->Name) : "YOUR TEAM";
    if (m_TeamFlag) {
        m_TeamFlag->Object().SetActive(team != nullptr);
        if (team) m_TeamFlag->Shown = Load<Sprite>("Country/Flags/" + team->Flag);
    }
}

Routine CMainMenu::setStrips() {
    const Ref<CMainMenu> self(this);
    const int filling = ++Filling;
    co_await CGameFSM::S_FSM->SetInitialPlaying11(CGameSettings::UserTeamID()); // for a new account
    co_await CGameSettings::SetTeamOverallValue();
    if (!self) co_return;
    const auto cards = co_await CGameSettings::GetPlayerCardsFromServer(CGameSettings::UserTeamID());
    if (!cards) co_return;
    size_t next = 0;
    for (const PlayerCard& card : *cards) {
        if (!card.m_IsInPlaying11 || next >= std::min<size_t>(11, _cPlayerOrderMainMenuRef.size())) continue;
        const float level = co_await CGameSettings::GetPlayerCurrentLevel(card.m_PlayerId);
        if (!self || filling != Filling) co_return; // closed, or opened again
        CPlayerOrderMainMenu& strip = *_cPlayerOrderMainMenuRef[next];
        strip.m_id = card.m_PlayerId;
        const auto& game = *CGameFSM::S_FSM;
        if (strip.MainBG)
            if (const auto background = game.GetAlternatingButtonBackground(static_cast<int>(next)))
                strip.MainBG->Shown = background;
        if (strip.PlayerType) strip.PlayerType->Shown = game.GetPlayerType(card.m_PlayerId);
        const std::string given = Preferences::Get(std::to_string(card.m_PlayerId), "No Name");
        if (strip.m_PlayerName) strip.m_PlayerName->Text = given != "No Name" ? given : card.m_PlayerName;
        if (strip.m_PlayerOverValue) strip.m_PlayerOverValue->Text = std::to_string(std::lround(level));
        strip.ShowFatigue();
        if (strip.m_AirplaneImage) strip.m_AirplaneImage->Object().SetActive(false);
        strip.Object().SetActive(true);
        ++next;
    }
    for (; next < _cPlayerOrderMainMenuRef.size(); ++next) _cPlayerOrderMainMenuRef[next]->Object().SetActive(false);
}

void CMainMenu::setAdTile() {
    const Colour white, grey{0.5f, 0.5f, 0.5f, 1};
    for (const auto& text : {_adTimeHoursMins, _adTimeSecs})
        if (text) text->Object().SetActive(!adAvailable);
    if (tileHeader) tileHeader->Tint = adAvailable ? white : grey;
    if (tileSubHeader) tileSubHeader->Text = adAvailable ? "WATCH AD TO EARN COINS" : "NEXT REWARD IN:";
    if (rewardsText && adAvailable) rewardsText->Text = "50000";
}
void CMainMenu::AddFinish(bool) {} // no service reports such a reward any more

void CMainMenu::ShowCommingSoonPopup(const std::string& header) { CGameFSM::S_FSM->ShowCommingSoonPopup(header); }
void CMainMenu::HideCommingSoonPopup() {
    if (m_CommingSoonPop) m_CommingSoonPop->SetActive(false);
}

void CMainMenu::Later(std::function<void()> action) { Run(Wait(std::move(action))); }
Routine CMainMenu::Wait(std::function<void()> action) {
    co_await Seconds(0.3f);
    action();
}

void CMainMenu::LoadSides(EGameMode mode) {
    CGameFSM::S_FSM->m_TeamData = nullptr;
    DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(mode);
    CGameFSM::S_FSM->SetAllPlayerAndTeamData();
}

void CMainMenu::OnClickQuickMatch() {
    DebugUtils::Log("onClickQuickMatch");
    CGameSettings::m_bGameForceQuit = false;
    CGameSettings::m_SelectedStadiumScene = CGameSettings::EGameScenes::GameScene_07_V1;
    CGameSettings::Quick_Match_Id = "qm_" + CGameSettings::RandomString(10);
    CGameSettings::m_CurrentTeamIdMode = TeamIdMode::QuickMatch;
    ToggleSelectedOptions(QuickMatch);
    LoadSides(EGameMode::QuickMatch);
    CGameFSM::S_FSM->QuickMatchODIButonPressed();
}
void CMainMenu::OnClickTestMatch() {
    CGameSettings::m_bGameForceQuit = false;
    CGameSettings::m_SelectedStadiumScene = CGameSettings::EGameScenes::GameScene_07_V1;
    CGameSettings::Quick_Match_Id = "qm_" + CGameSettings::RandomString(10);
    CGameSettings::m_CurrentTeamIdMode = TeamIdMode::TestMatch;
    ToggleSelectedOptions(TestMatch);
    LoadSides(EGameMode::TestMatch);
    CGameFSM::S_FSM->TestMatchButonPressed();
}
void CMainMenu::OnClickTournament() {
    CGameSettings::m_bGameForceQuit = false;
    CGameSettings::Tournament_Match_Id = "tm_" + CGameSettings::RandomString(10);
    CGameFSM::S_FSM->m_TeamData = nullptr;
    MenuSounds::Button();
    ToggleSelectedOptions(Tournament);
    Later([] { CGameFSM::S_FSM->ChangeStateToTournamentSelection(); });
}
void CMainMenu::OnClickWorldCup2023() {
    CGameSettings::m_bGameForceQuit = false;
    CGameSettings::Tournament_Match_Id = "tm_" + CGameSettings::RandomString(10);
    CGameFSM::S_FSM->m_TeamData = nullptr;
    MenuSounds::Button();
    ToggleSelectedOptions(worldCup2023);
    CGameFSM::S_FSM->ChangeStateToWorldCup2023();
}
void CMainMenu::OnClickT20() {
    CGameSettings::m_bGameForceQuit = false;
    MenuSounds::Button();
    ToggleSelectedOptions(ZRTT20WorldCup);
    Later([] { CGameFSM::S_FSM->ChangeStateToTournamentSelection(); });
}
void CMainMenu::OnClickVPL() {
    CGameSettings::m_bGameForceQuit = false;
    MenuSounds::Button();
    ToggleSelectedOptions(VPL);
    Later([] { CGameFSM::S_FSM->ChangeStateToTournamentSelection(); });
}
void CMainMenu::OnClickCareerMode() {
    CGameSettings::m_bGameForceQuit = false;
    ToggleSelectedOptions(CarrerMode);
    CGameSettings::m_CurrentTeamIdMode = TeamIdMode::ZRTAcademy;
    DataManager::Instance()->LoadSeasonData();
    CGameFSM::S_FSM->OnAcademyButtonClicked();
}
void CMainMenu::OnClickZRTVault() {
    CGameSettings::m_bGameForceQuit = false;
    CGameSettings::m_CurrentTeamIdMode = TeamIdMode::ZRTVault;
    ToggleSelectedOptions(ZRTVault);
    DataManager::Instance()->LoadSeasonData();
    CGameFSM::S_FSM->ChangeStateToZRTVaultSeasonSelection();
}
void CMainMenu::OnClickNetsMode() {
    ToggleSelectedOptions(Nets);
    CGameFSM::S_FSM->QuickMatchNetsButtonClicked();
}
void CMainMenu::OnClickTeamManagement() {
    MenuSounds::Button();
    ToggleSelectedOptions(MyTeam);
    Later([this] {
        if (!CGameSettings::m_UsePlayerUpgradeSystem) return ShowCommingSoonPopup("MY TEAMS");
        CGameSettings::m_CurrentTeamIdMode = TeamIdMode::CareerMode;
        CGameFSM::S_FSM->ChangeStateToMyTeam();
    });
}
void CMainMenu::OnClickMultiplayer() {
    ToggleSelectedOptions(Multiplayer);
    CGameSettings::m_bGameForceQuit = false;
    MenuSounds::Button();
    CGameSettings::ResetMultiplayerRelatedVariables();
    CGameFSM::S_FSM->ChangeStateToMultiplayerModeSelection();
}
void CMainMenu::OnClickSuperOver() {
    MenuSounds::Button();
    ToggleSelectedOptions(SuperOver);
    CGameFSM::S_FSM->SuperOverBtnClicked();
}
void CMainMenu::OnClickUserProfile() {
    MenuSounds::Button();
    Later([] { CGameFSM::S_FSM->ChangeStateToUserProfile(); });
}
void CMainMenu::OnClickStore() {
    MenuSounds::Button();
    Later([] { CGameFSM::S_FSM->ChangeToStore(); });
}
void CMainMenu::OnClickMatchOfTheDay() {
    CGameSettings::m_bGameForceQuit = false;
    CGameSettings::m_SelectedStadiumScene = CGameSettings::EGameScenes::GameScene_07_V1;
    CGameSettings::m_CurrentTeamIdMode = TeamIdMode::MatchOfTheDay;
    ToggleSelectedOptions(MatchOfTheDay);
    LoadSides(EGameMode::MatchOfTheDay);
    CGameFSM::S_FSM->MatchoftheDayBtnClicked();
}
void CMainMenu::OnClickADS() { ToggleSelectedOptions(EarnCoins); }
void CMainMenu::onClickUpgradePlayer(const CPlayerOrderMainMenu& strip) {
    MenuSounds::Button();
    if (!CGameFSM::S_FSM->GetStateByTransitionEvent(PLAYER_UPGRADE_STATE)) return;
    Later([id = strip.m_id] { CGameFSM::S_FSM->ChangeToPlayerUpgradeState(id); });
}
void CMainMenu::onClickScoreCard() { CGameFSM::S_FSM->ChangeToScorecard(); }

void CPlayerOrderMainMenu::onClickUpgrade() {
    if (_cMainMenuRef) _cMainMenuRef->onClickUpgradePlayer(*this);
}
void CPlayerOrderMainMenu::OnClickReplenish() {
    MenuSounds::Button();
    CGameFSM::S_FSM->ShowReplenishPopup(m_id);
    ShowFatigue();
}
void CPlayerOrderMainMenu::ShowFatigue() {
    m_Fatigue = 1 - CGameSettings::GetPlayerCurrentFatigue(m_id) / 100;
    if (m_fatigueImage) m_fatigueImage->Fill = m_Fatigue;
    const bool isTired = CGameSettings::GetPlayerID_HasKey(m_id) && CGameSettings::GetIsPlayerFatigue(m_id);
    if (m_ReplenishButton_Ad) m_ReplenishButton_Ad->Object().SetActive(false);
    if (m_ReplenishButton) m_ReplenishButton->Object().SetActive(isTired);
    if (m_TimerBG) m_TimerBG->Object().SetActive(isTired);
    if (m_TimerText) m_TimerText->Object().SetActive(isTired);
}

DESCRIBE(CMainMenuOptions, selectedObj, m_IsSelectable)
DESCRIBE(ExtendedMainMenuOptionUI, m_CommingSoonSprite, m_ButtonComponent, m_Dimmed)
DESCRIBE(CMainMenu, m_PageId, worldCup2023, QuickMatch, Tournament, MyTeam, EarnCoins, CarrerMode, MatchOfTheDay, ZRTVault,
         TurningPoint, ZRTT20WorldCup, SuperOver, Multiplayer, TestMatch, VPL, Nets, _cPlayerOrderMainMenuRef, SettingPanel,
         canvas, coinSource, teamoverall, m_TeamOverallText, m_TeamName, m_TeamFlag, m_animTime, _adTimeHoursMins, _adTimeSecs,
         tileHeader, tileSubHeader, rewardsText, m_CommingSoonPop, m_FeedBack, m_UserProfileButton, m_FeedbackAddress)
DESCRIBE_ACTIONS(CMainMenu, HideCommingSoonPopup, OnClickQuickMatch, OnClickTestMatch, OnClickTournament, OnClickWorldCup2023,
                 OnClickT20, OnClickVPL, OnClickCareerMode, OnClickZRTVault, OnClickNetsMode, OnClickTeamManagement,
                 OnClickMultiplayer, OnClickSuperOver, OnClickUserProfile, OnClickStore, OnClickMatchOfTheDay, OnClickADS,
                 onClickScoreCard)
DESCRIBE(CPlayerOrderMainMenu, m_PlayerName, m_PlayerOverValue, m_TimerText, PlayerType, MainBG, m_AirplaneImage, m_fatigueImage,
         m_TimerBG, m_ReplenishButton, m_ReplenishButton_Ad)
DESCRIBE_ACTIONS(CPlayerOrderMainMenu, onClickUpgrade, OnClickReplenish, OnClickReplenish_WithAD)
