#include "menus/CMainMenu.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "data/GameModeAssetName.h"
#include "data/QWTeamData.h"
#include "economy/ConsumableItem.h"
#include "economy/Inventory.h"
#include "economy/Owed.h"
#include "economy/PlayerCard.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CSurveyPopUpDataManager.h"
#include "liveops/CrossPromoManager.h"
#include "liveops/LiveChallengeEndTimer.h"
#include "liveops/LiveChallengeManager.h"
#include "liveops/WeeklyGoalsManager.h"
#include "liveops/WeeklyGoalsUI.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "menus/CLevelingModule.h"
#include "menus/CMainMenuOptions.h"
#include "menus/CPlayerOrderMainMenu.h"
#include "menus/CSettingsPanel.h"
#include "menus/FigurePicture.h"
#include "menus/IntMainmenuListBox.h"
#include "menus/RateUS.h"
#include "menus/SquadPages.h"
#include "menus/UnfinishedMatches.h"
#include "menus/UpgradeOrRestPurchase.h"
#include "modes/CCareerModeMatchObjective.h"
#include "modes/MatchOfTheDayManager.h"
#include "modes/MatchOfTheDayPages.h"
#include "modes/SkillMatchData.h"
#include "modes/SuperOverManager.h"
#include "modes/TutorialManager.h"
#include "multiplayer/MatchMaking.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/CNetworkManager.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"
#include "tournaments/OnlyBatting.h"

#include <fmt/format.h>

using MatchPages::Show, MatchPages::WriteText;
using enum CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;
using Tavmo::Framework::PlatformServices::ITitleDataService;

namespace {
constexpr const char* AdTimePattern = "MM/dd/yyyy HH:mm:ss";
constexpr int AdRewardInCoins = 50000;
// the team rating that the menu showed last, from which the bar moves to the new one
constexpr const char* ShownTeamRatingKey = "MenuOverall";

bool HasPage(Page page) { return bool(VQ_UIManager::Instance()->GetPagebyID(page)); }
// New users see neither surveys nor the popup for the partner's match.
bool IsExperiencedUser() { return Preferences::Get("TotalMatchesCompleted", 0) >= 5; }
// At most one of these popups is shown a day: the request for a rating, the hint about custom fields, a survey, the partner's
// match.
constexpr const char *LastPopupTimeKey = "MenuLastAsked", *PopupTimePattern = "dd-MM-yyyy HH:mm:ss";
constexpr int64_t SecondsPerDay = 24 * 60 * 60;
bool CanShowPopupToday() {
    const auto last = DateTime::Parse(Preferences::Get(LastPopupTimeKey, ""), PopupTimePattern);
    if (last && DateTime::Utc().Seconds - last->Seconds < SecondsPerDay) return false;
    const auto owed = FindFirstInScenes<WeeklyGoalsRewardPopUp>(); // the popup with the reward for last week's goals goes first
    return !(owed && owed->m_Panel->IsActive());
}
void SaveTimeIfAnyPopupIsOpen() {
    const auto isOpen = [](Page page) { return HasPage(page) && VQ_UIManager::Instance()->GetPagebyID(page)->Active; };
    if (CGameSettings::m_IsRateUsPopUpVisible || isOpen(Page::CUSTOM_FIELDING_INTRO_POPUP) || isOpen(Page::SURVEY_POPUP) ||
        isOpen(Page::BRIMLUX_PROMO_POPUP_PAGE))
        Preferences::Set(LastPopupTimeKey, DateTime::Utc().Format(PopupTimePattern));
}
void AskForRatingIfDue() {
    if (CanShowPopupToday())
        if (const auto rating = FindFirstInScenes<RateUS>()) rating->ShowRateUsScreen();
    SaveTimeIfAnyPopupIsOpen();
}
// Shown once, after the user's first match, but not beside the tile of an unfinished match, which the hint would cover.
bool ShowCustomFieldHintIfDue(const std::shared_ptr<ITitleDataService>& titleData) {
    if (!titleData || !titleData->IsCustomFieldingEnabled() || Preferences::Get("TotalMatchesCompleted", 0) <= 0 ||
        Preferences::Get("HasCustomFieldingIntroPopupShown", false) || !HasPage(Page::CUSTOM_FIELDING_INTRO_POPUP) ||
        !CanShowPopupToday() || UnfinishedMatches::FindLastUnfinishedMatch())
        return false;
    VQ_UIManager::Instance()->ShowPage(Page::CUSTOM_FIELDING_INTRO_POPUP);
    Preferences::Set("HasCustomFieldingIntroPopupShown", true);
    SaveTimeIfAnyPopupIsOpen();
    return true;
}
} // namespace

std::vector<CMainMenu::Option> CMainMenu::AllModeTiles() const {
    return {TestMatch, worldCup2023, QuickMatch,     Tournament, MyTeam,      EarnCoins, MatchOfTheDay, CarrerMode,
            ZRTVault,  TurningPoint, ZRTT20WorldCup, SuperOver,  Multiplayer, VPL,       Nets,          CareerMap};
}
std::vector<Ref<Toggle>> CMainMenu::PageBullets() const {
    return m_BulletsPanel ? m_BulletsPanel->InChildren<Toggle>() : std::vector<Ref<Toggle>>();
}
void CMainMenu::Awake() { ActivateMainmenuscrolling(m_ActivateMainmenuScrolling); }
void CMainMenu::ActivateMainmenuscrolling(bool isActive) {
    Show(m_CircularList, isActive);
    Show(m_BulletsPanel, isActive);
    Show(m_Default_ButtonPanel, !isActive);
}

void CMainMenu::Start() {
    CGameFSM::S_FSM->m_OnFetchDateInit.Add(this, [this](DateTime) {
        if (!Active) return;
        EnableAvailableModes(); // the server may have switched some on or off
        for (const auto& page : Object().InChildren<IntMainmenuListBox>()) page->MarkNewModes();
        ShowUnfinishedMatchTile(); // a match that belongs to yesterday cannot go on any more
        // The menu knows the matches of a month. After a longer sleep all of them have ended.
        if (!ShownLiveChallenge) {
            LoadTodaysMatches();
            RefreshLiveChallenge();
            for (const auto& tile : Object().InChildren<MatchoftheDayUI>()) tile->SetUpMatchTile();
        }
    });
    if (m_FeedBack)
        m_FeedBack->Clicked.Add(this, [this] {
            Application::OpenLink(m_FeedbackAddress);
            MenuSounds::PlayClick();
        });
    const auto balance = [](const char* currency) {
        return std::to_string(ZRTCurrency::Instance() ? ZRTCurrency::Instance()->GetUpdatedCurrency(currency) : 0);
    };
    const std::string login = Preferences::Get("LOGIN_TYPE", "");
    GenericAnalyticsEvents::sessonStartAndEndEvent("c_session_start", balance(ZRTCurrency::GC), balance(ZRTCurrency::PC),
                                                   CGameSettings::GetUserGameName(), login.empty() ? "guest_login" : login);
    if (const auto rating = FindFirstInScenes<RateUS>()) rating->addContinuousLogin();
    AskForRatingIfDue();
    if (const auto search = MatchMaking::Instance) search->Leave();
}

void CMainMenu::Init() {
    VQ_UIPage::Init();
    const auto lastTeams = CGameSettings::m_CurrentTeamIdMode;
    SetCurrentMode(Mode::None);
    CConsumableItemsDataManager<CDurationBasedConsumableItem>::Init("consumableitemjson");
    if (!SettingPanel) SettingPanel = CSettingsPanel::Instance;
    if (SettingPanel) SettingPanel->OnMenuInit();
    if (const auto levels = CGameModuleHandler::LevelModule()) levels->LoadGameXp();
    if (const auto goals = WeeklyGoalsManager::Instance) goals->OnMainMenuActivated();
    AskForRatingIfDue();
    LoadTodaysMatches();
    EnableAvailableModes();

    if (!ShowCustomFieldHintIfDue(PlatformServices::TitleData()) && !CGameSettings::m_IsRateUsPopUpVisible) {
        CheckForSurveyPopup();
        if (Preferences::Get("TotalMatchesCompleted", 0) > 0) Application::RequestPersistentSaves();
    }
    Show(m_UserProfileButton,
         CGameSettings::UserProfileEnabled() && CGameFSM::S_FSM->GetStateByTransitionEvent(USER_PROFILE_STATE));
    if (Preferences::Has(ShownTeamRatingKey)) ShowTeamRating(static_cast<float>(Preferences::Get(ShownTeamRatingKey, 0)));
    showanimation = false; // the bar of the team's rating does not move until `setStrips` has loaded the current rating
    for (size_t k = 0; k < _cPlayerOrderMainMenuRef.size() && k < 11; ++k) _cPlayerOrderMainMenuRef[k]->_cMainMenuRef = this;
    if (const std::string last = Preferences::Get("LastRewardedAd", ""); !last.empty()) {
        if (const auto time = DateTime::Parse(last, AdTimePattern)) lastRewardedAdTime = *time;
    } else {
        WriteText(_adTimeHoursMins, "00:00");
        WriteText(_adTimeSecs, ":00");
    }
    if (const auto shared = UIManager::Instance(); shared && canvas)
        for (size_t k = 0; k < std::min<size_t>(20, shared->coinAnimation.size()); ++k) {
            shared->coinAnimation[k]->SetActive(false);
            shared->coinAnimation[k]->SetParent(canvas);
        }
    if (Preferences::Get("PlayerUpgradePush", 0) == 1) Preferences::Set("PlayerUpgradePush", 0);

    RefreshLiveChallenge();
    ShowUnfinishedMatchTile(); // after `RefreshLiveChallenge`, because the unfinished match may be today's live challenge
    ShowNextTutorialHint();
    ToggleSelectedOptions();
    if (Inventory::isLoaded)
        CheckStartupPopups();
    else
        Inventory::InventoryLoaded.Connect(this, &CMainMenu::CheckStartupPopups);

    // The menu shows the user's own team, even if the last match was played with another one.
    CGameSettings::SetUserTeamID(CGameSettings::QuickMatchTeamID());
    CGameFSM::S_FSM->SetUserTeamPlayerData();
    const bool isKept = lastTeams == TeamMode::QuickMatch || lastTeams == TeamMode::CareerMode || lastTeams == TeamMode::NONE;
    if (!CGameFSM::S_FSM->m_UserCQBTeam || !isKept) LoadTeams(Mode::QuickMatch);
    ShowTeam();
    // The `RoutineHost` runs `setStrips`, because this page is not active yet.
    Scenes::RoutineHost().Run(setStrips());
}
void CMainMenu::DeInit() {
    WriteText(m_LiveChallengeNextDayTimerText, "");
    VQ_UIPage::DeInit();
}

void CMainMenu::LoadTodaysMatches() {
    const auto titleData = PlatformServices::TitleData();
    const auto matches = [&](Mode mode) {
        const auto names = GameModeAssetName::Instance();
        return titleData && names ? titleData->GetData(names->GetSkillMatchDataJsonName(mode)) : "";
    };
    if (!m_LiveChallengeManager) m_LiveChallengeManager = FindFirstInScenes<LiveChallengeManager>();
    if (m_LiveChallengeManager) m_LiveChallengeManager->Initialize(matches(Mode::LiveChallenge));
    if (const auto today = FindFirstInScenes<MatchOfTheDayManager>()) {
        DataManager::Instance()->SetTeamDataInDictionary(Mode::MatchOfTheDay, TeamMode::MatchOfTheDay);
        today->Initialize(matches(Mode::MatchOfTheDay));
    }
}

void CMainMenu::ShowUnfinishedMatchTile() {
    const auto match = UnfinishedMatches::FindLastUnfinishedMatch();
    Show(m_OpenMatch, match.has_value());
    if (!match) return;
    OfferedMatch = std::make_shared<UnfinishedMatch>(*match);
    WriteText(m_OpenMatchSides, UnfinishedMatches::TeamsText(*match));
    WriteText(m_OpenMatchScore, UnfinishedMatches::ScoreText(*match));
}

// A tile is enabled if the first screen of its mode exists and the server's settings have not switched the mode off.
void CMainMenu::EnableAvailableModes() {
    const auto titleData = PlatformServices::TitleData();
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
    const auto data = DataManager::Instance();
    data->LoadSeasonData();
    enable(CarrerMode, ZRT_ACADEMY_SEASON_SELECTION_STATE, !data->academySeasonData.empty());
    enable(CareerMap, CAREER_MODE_STATE);
    enable(ZRTVault, ZRT_VAULT_SEASON_SELECTION_STATE, !data->vaultSeasonData.empty());
    enable(MatchOfTheDay, MATCH_OF_THE_DAY_TEAMSELECTION_STATE);
    enable(Multiplayer, MULTIPLAYER_MODE_SELECTION_STATE,
           titleData && (titleData->IsMultiplayerEnabled() || titleData->IsVPLMultiplayerEnabled()));
    enable(Nets, PRACTICE_NETS_SETTINGS_PAGE_STATE);
    if (SuperOver) SuperOver->EnableOption(HasPage(Page::SUPER_OVER_SELECTION_PAGE));
    if (TurningPoint) TurningPoint->EnableOption(HasPage(Page::LIVE_CHALLENGE_PAGE));
    if (EarnCoins) EarnCoins->EnableOption(adAvailable);
    setAdTile();
}

void CMainMenu::ShowNextTutorialHint() {
    // Only one hint is shown at a time, and none beside an unfinished match, whose tile already says what to do next.
    const auto fields = VQ_UIManager::Instance()->GetPagebyID(Page::CUSTOM_FIELDING_INTRO_POPUP);
    if ((fields && fields->Active) || (m_OpenMatch && m_OpenMatch->IsActive())) return TutorialManager::HideCurrentStep();
    if (Preferences::Get("TotalMatchesCompleted", 0) > 0)
        // this hint explains how to begin a first match, so later it is not needed
        TutorialManager::CompleteStepIfCurrent("HostOn1stLaunch");
    TutorialManager::StartTutorialStepIfCurrent("HostOn1stLaunch");
    for (const char* step :
         {"HighlightManageTeam", "HighlightCareerModeAFterPlayerSwap", "ClickOnMyTeamsAfterSuperStarPackPurchase"})
        TutorialManager::StartTutorialStepIfCurrent(step);
}

void CMainMenu::CheckStartupPopups() {
    // Disconnected first, so that this function runs only once each time the menu opens.
    Inventory::InventoryLoaded.Disconnect(this, &CMainMenu::CheckStartupPopups);
    if (CGameSettings::HasUserSelectedTeam() && !CGameSettings::IsCatalogItemInInventory("WelcomeReward") &&
        HasPage(Page::WELCOME_REWARD_POPUP_PAGE))
        VQ_UIManager::Instance()->ShowPage(Page::WELCOME_REWARD_POPUP_PAGE);
    else if (IsExperiencedUser() && CanShowPopupToday())
        CrossPromoManager::CheckForBrimluxLiveMatch();
    SaveTimeIfAnyPopupIsOpen();
}
void CMainMenu::CheckForSurveyPopup() {
    const auto remote = RemoteConfigController::Instance;
    // A survey's reward that the user has earned is shown without waiting for the next day.
    if (remote && remote->GetBooleanValue(RemoteConfigKey::EnableSurveyPopUp, false) && HasPage(Page::SURVEY_POPUP) &&
        IsExperiencedUser() && (CanShowPopupToday() || CSurveyPopUpDataManager::IsRewardDue()))
        CSurveyPopUpDataManager().CheckForSurveyStatus();
    SaveTimeIfAnyPopupIsOpen();
}

// --- The live challenge's tile

void CMainMenu::ShowLiveChallengeTile(bool isThere) {
    Show(m_LiveChallengeButton, isThere);
    Show(m_LiveChallengeComingSoon, !isThere);
}
void CMainMenu::SetMatchData(std::shared_ptr<const CCareerModeMatchObjective> objective) {
    const auto data = DataManager::Instance();
    const std::string& match = CGameSettings::LiveChallenge_Match_Id;
    ShownLiveChallenge = m_LiveChallengeManager ? m_LiveChallengeManager->FetchMatchData() : nullptr;
    const bool isThere =
        data && ShownLiveChallenge && data->CheckTeamDataAndPlayerDataExistsForLiveChallenge(Mode::LiveChallenge, match);
    ShowLiveChallengeTile(isThere);
    if (!isThere || !objective) return;
    WriteText(m_MatchTitle, objective->m_MatchTitle);
    data->ReSetTeamDataInDictionary(TeamMode::LiveChallenge);
    data->SetTeamDataInDictionary(Mode::LiveChallenge, TeamMode::LiveChallenge);
    const auto show = [&](int id, const Ref<Picture>& flag, const Ref<Label>& name) {
        const auto team = data->GetTeamDataByID(id, TeamMode::LiveChallenge);
        if (!team) return;
        if (flag) flag->Shown = Load<Sprite>("Country/Flags/" + team->Flag);
        WriteText(name, team->ScoreboardName);
    };
    show(objective->m_LeftSideFlag, m_PlayerFlagImage, m_PlayerTeamName);
    show(objective->m_RightSideFlag, m_OpponentFlagImage, m_OpponentTeamName);
    WriteText(m_LiveChallengeRewardAmountText, "+" + std::to_string(m_LiveChallengeManager->GetSoftCurrencyReward(match)));
}
void CMainMenu::RefreshLiveChallenge() {
    if (!m_LiveChallengeManager) return ShowLiveChallengeTile(false);
    m_LiveChallengeManager->SetMatchObjectives();
    SetMatchData(m_LiveChallengeManager->m_MatchObjectives);
}
void CMainMenu::Update() {
    if (!ShownLiveChallenge) return;
    const DateTime now = CGameFSM::S_FSM->GetCurrentServerTime();
    if (!ShownLiveChallenge->IsAvailable(now)) return RefreshLiveChallenge();
    const int64_t left = ShownLiveChallenge->EndTimeUTC - now.Seconds;
    WriteText(m_LiveChallengeNextDayTimerText, fmt::format("{:02}:{:02}:{:02}", left / 3600 % 24, left / 60 % 60, left % 60));
}

// --- The user's side

void CMainMenu::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    if (!showanimation) return;
    m_totaltime += a_fDeltaTime;
    const int now = CGameSettings::TeamOverall, seen = Preferences::Get(ShownTeamRatingKey, now);
    showanimation = seen != now && m_totaltime <= m_animTime;
    ShowTeamRating(showanimation ? std::lerp(static_cast<float>(seen), static_cast<float>(now), m_totaltime / m_animTime)
                                 : static_cast<float>(now));
    if (!showanimation) Preferences::Set(ShownTeamRatingKey, now);
}
void CMainMenu::ShowTeamRating(float value) {
    if (teamoverall) teamoverall->Fill = value / 100;
    WriteText(m_TeamOverallText, std::to_string(std::lround(value)));
}
void CMainMenu::ToggleSelectedOptions(Ref<CMainMenuOptions> chosen) {
    for (const Option& option : AllModeTiles())
        if (option) option->SetSelected(chosen && option.Get() == chosen.Get());
}
void CMainMenu::ShowTeam() {
    const auto team = DataManager::Instance()
                          ? DataManager::Instance()->GetTeamDataByID(CGameSettings::UserTeamID(), TeamMode::DefaultMode)
                          : nullptr;
    WriteText(m_TeamName, team ? CUtilities::ToUpper(team->Name) : "YOUR TEAM");
    if (m_TeamFlag) {
        m_TeamFlag->Object().SetActive(team != nullptr);
        if (team) m_TeamFlag->Shown = Load<Sprite>("Country/Flags/" + team->Flag);
    }
    if (team)
        for (const auto& figure : Object().InChildren<FigurePicture>())
            figure->Show(team->ID, CUtilities::ToLower(team->AssetExtension));
}

Routine CMainMenu::setStrips() {
    const Ref<CMainMenu> self(this);
    const int filling = ++SetStripsCallCount;
    // `SetInitialPlaying11` does nothing if the account already has an eleven
    co_await CGameFSM::S_FSM->SetInitialPlaying11(CGameSettings::UserTeamID());
    co_await CGameSettings::SetTeamOverallValue();
    if (!self) co_return;
    m_totaltime = 0;
    showanimation = true;
    const auto cards = co_await CGameSettings::GetPlayerCardsFromServer(CGameSettings::UserTeamID());
    if (!cards) co_return;
    SquadPages::InitialiseNewPlayers(cards);
    UpgradeOrRestPurchase::ReturnCoinsOfSavedPurchase();
    Owed::Pay();
    // Pays rewards of the mode Only Batting that are still due, for example after the game was closed during a match.
    Run(OnlyBatting::PayReward());
    const bool canUpgrade = bool(CGameFSM::S_FSM->GetStateByTransitionEvent(PLAYER_UPGRADE_STATE));
    size_t next = 0;
    for (const PlayerCard& card : *cards) {
        if (!card.m_IsInPlaying11 || next >= std::min<size_t>(11, _cPlayerOrderMainMenuRef.size())) continue;
        if (!SquadPages::FindPlayer(card.m_PlayerId)) continue; // the player database no longer has this player
        const float level = co_await CGameSettings::GetPlayerCurrentLevel(card.m_PlayerId);
        // the menu was unloaded, or opened again, while the player's rating was loading
        if (!self || filling != SetStripsCallCount) co_return;
        CPlayerOrderMainMenu& strip = *_cPlayerOrderMainMenuRef[next];
        strip.m_id = card.m_PlayerId;
        const auto& game = *CGameFSM::S_FSM;
        if (strip.MainBG)
            if (const auto background = game.GetAlternatingButtonBackground(static_cast<int>(next)))
                strip.MainBG->Shown = background;
        if (strip.m_Face) strip.m_Face->Shown = game.GetPlayerImageById(card.m_PlayerId);
        SquadPages::ShowRoleIcon(strip.PlayerType, card.m_PlayerId);
        WriteText(strip.m_PlayerName, SquadPages::NameOf(card.m_PlayerId));
        WriteText(strip.m_PlayerOverValue, std::to_string(std::lround(level)));
        strip.ShowFatigue();
        if (strip.m_AirplaneImage) strip.m_AirplaneImage->Object().SetActive(false);
        if (const auto button = strip.Object().Get<Button>()) button->SetEnabled(canUpgrade);
        strip.Object().SetActive(true);
        ++next;
    }
    for (; next < _cPlayerOrderMainMenuRef.size(); ++next) _cPlayerOrderMainMenuRef[next]->Object().SetActive(false);
}

// --- The advert that pays coins

void CMainMenu::setAdTile() {
    const Colour white, grey{0.5f, 0.5f, 0.5f, 1}, black{0, 0, 0, 1};
    for (const auto& text : {_adTimeHoursMins, _adTimeSecs})
        if (text) text->Object().SetActive(!adAvailable);
    if (tileHeader) tileHeader->Tint = adAvailable ? white : grey;
    if (tileSubHeader) tileSubHeader->Tint = adAvailable ? grey : black;
    WriteText(tileSubHeader, adAvailable ? "WATCH A VIDEO TO EARN COINS" : "NEXT REWARD IN:");
    if (adAvailable) WriteText(rewardsText, std::to_string(AdRewardInCoins));
}
void CMainMenu::AddFinish(bool isFinished) {
    const auto network = CNetworkManager::Instance();
    if (!isFinished || !network || network->reward_type != 1) return;
    adAvailable = false;
    Preferences::Set("LastRewardedAd", CNetworkManager::getCurrentServerTime().Format(AdTimePattern));
    network->reward_type = 0;
    if (!ZRTCurrency::Instance()) return;
    ZRTCurrency::Instance()->AddCurrency(ZRTCurrency::GC, AdRewardInCoins, [self = Ref<CMainMenu>(this)](bool isPaid) {
        const auto shared = UIManager::Instance();
        if (!isPaid || !self || !shared) return;
        if (self->coinSource && shared->coinDestination)
            for (const auto& coin : shared->coinAnimation)
                VQ_UIManager::Instance()->playBerzirEffectRandom(coin, self->coinSource->Position(),
                                                                 shared->coinDestination->Position());
        shared->ShowTextAnim("+" + std::to_string(AdRewardInCoins) + " COINS", 57, Vec3(0), {0, 175, 0}, 1.5f, 1, 1);
    });
}

void CMainMenu::ShowCommingSoonPopup(const std::string& header) { CGameFSM::S_FSM->ShowCommingSoonPopup(header); }
void CMainMenu::HideCommingSoonPopup() { Show(m_CommingSoonPop, false); }

DESCRIBE(CMainMenu, m_PageId, worldCup2023, QuickMatch, Tournament, MyTeam, EarnCoins, CarrerMode, CareerMap, MatchOfTheDay,
         ZRTVault, TurningPoint, ZRTT20WorldCup, SuperOver, Multiplayer, TestMatch, VPL, Nets, _cPlayerOrderMainMenuRef,
         SettingPanel, canvas, coinSource, teamoverall, m_TeamOverallText, m_TeamName, m_TeamFlag, m_animTime, _adTimeHoursMins,
         _adTimeSecs, tileHeader, tileSubHeader, rewardsText, m_CommingSoonPop, m_FeedBack, m_UserProfileButton,
         m_FeedbackAddress, m_LiveChallengeRewardAmountText, m_LiveChallengeNextDayTimerText, m_MatchTitle, m_PlayerTeamName,
         m_OpponentTeamName, m_PlayerFlagImage, m_OpponentFlagImage, m_NextDayTimer, m_LiveChallengeButton,
         m_LiveChallengeComingSoon, m_OpenMatch, m_OpenMatchSides, m_OpenMatchScore, m_CircularList, m_BulletsPanel,
         m_Default_ButtonPanel, m_ActivateMainmenuScrolling)
DESCRIBE_ACTIONS(CMainMenu, HideCommingSoonPopup, OnClickOpenMatch, OnClickQuickMatch, OnClickTestMatch, OnClickTournament,
                 OnClickWorldCup2023, OnClickT20, OnClickVPL, OnClickCareerMode, OnClickCareerMap, OnClickZRTVault,
                 OnClickNetsMode, OnClickTeamManagement, OnClickMultiplayer, OnClickSuperOver, OnClickUserProfile, OnClickStore,
                 OnClickMatchOfTheDay, OnClickLiveChallenge, OnClickADS, OnClickSpeechBubble, onClickScoreCard, OnLiveScenario)
