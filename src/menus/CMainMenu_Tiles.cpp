// What each tile of the main menu does.
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/DataManager.h"
#include "data/GameModeAssetName.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "foundation/WaitingCover.h"
#include "liveops/LiveChallengeManager.h"
#include "liveops/ZRTAcademyManager.h"
#include "liveops/ZRTVaultChallengeManager.h"
#include "match_screens/CResumeMatch.h"
#include "menus/CMainMenu.h"
#include "menus/CMainMenuOptions.h"
#include "menus/CPlayerOrderMainMenu.h"
#include "modes/TutorialManager.h"
#include "multiplayer/MatchMaking.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "services/PlatformServices.h"
#include "tournaments/CTournamentModeSelection.h"

using enum CGameState_StateEvents;

// Ignores a second tap while the action of the first one is still pending.
void CMainMenu::RunAfterClickDelay(std::function<void()> action) {
    if (!ClickDelayRoutine) ClickDelayRoutine = Run(WaitForClickDelay(std::move(action)));
}
Routine CMainMenu::WaitForClickDelay(std::function<void()> action) {
    const auto cover = WaitingCover::Hold(1); // another page would open without the teams that the tile has unloaded
    co_await RealSeconds(CGameSettings::clickDelayedTime);
    action();
}

bool CMainMenu::LoadTeams(Mode mode) {
    CGameFSM::S_FSM->m_TeamData = nullptr;
    const bool isWhole = DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(mode);
    CGameFSM::S_FSM->SetAllPlayerAndTeamData();
    return isWhole;
}
bool CMainMenu::SelectModeAndLoadTeams(const Option& tile, Mode mode, void (CMainMenu::*again)()) {
    CGameSettings::m_SelectedStadiumScene = CGameSettings::EGameScenes::GameScene_07_V1;
    SetCurrentMode(mode);
    ToggleSelectedOptions(tile);
    if (LoadTeams(mode)) return true;
    if (const auto dialog = CGenericDB::Get())
        dialog->SetUpDb(
            "DOWNLOAD FAILED", "The teams could not be read", {}, [this, again] { (this->*again)(); }, [] {}, "RETRY");
    VQ_UIManager::Instance()->ShowPage(EUIPageId::GENERIC_DB);
    return false;
}
void CMainMenu::OnClickOpenMatch() {
    MenuSounds::PlayClick();
    const auto page = VQ_UIManager::Instance()->GetPage<CResumeMatch>(EUIPageId::RESUME_MATCH_PAGE);
    if (page && OfferedMatch) page->GoOnWith(*OfferedMatch);
}
void CMainMenu::OnClickQuickMatch() {
    DebugUtils::Log("onClickQuickMatch");
    CGameSettings::Quick_Match_Id = "qm_" + CGameSettings::RandomString(10);
    TutorialManager::CompleteStepIfCurrent("HostOn1stLaunch");
    if (SelectModeAndLoadTeams(QuickMatch, Mode::QuickMatch, &CMainMenu::OnClickQuickMatch))
        CGameFSM::S_FSM->QuickMatchODIButonPressed();
}
void CMainMenu::OnClickTestMatch() {
    CGameSettings::Quick_Match_Id = "qm_" + CGameSettings::RandomString(10);
    if (SelectModeAndLoadTeams(TestMatch, Mode::TestMatch, &CMainMenu::OnClickTestMatch))
        CGameFSM::S_FSM->TestMatchButonPressed();
}
void CMainMenu::OnClickMatchOfTheDay() {
    if (SelectModeAndLoadTeams(MatchOfTheDay, Mode::MatchOfTheDay, &CMainMenu::OnClickMatchOfTheDay))
        CGameFSM::S_FSM->MatchoftheDayBtnClicked();
}

void CMainMenu::PrepareTournament(const Option& tile) {
    if (!std::exchange(m_IsTournamentDataInitialized, true))
        CGameFSM::S_FSM->LoadTournamentData(CGameSettings::m_UserTourProgressData);
    CGameSettings::Tournament_Match_Id = "tm_" + CGameSettings::RandomString(10);
    CGameFSM::S_FSM->m_TeamData = nullptr;
    MenuSounds::PlayClick();
    ToggleSelectedOptions(tile);
}
void CMainMenu::OnClickTournament() {
    PrepareTournament(Tournament);
    RunAfterClickDelay([] { CGameFSM::S_FSM->ChangeStateToTournamentSelection(); });
}
void CMainMenu::OnClickWorldCup2023() {
    PrepareTournament(worldCup2023);
    if (stringExtensions::ToBool(CGameSettings::GetData("WC_2023")))
        CGameFSM::S_FSM->ChangeStateToWorldCup2023();
    else // the world cup is not bought yet: the tournament page sells the entry
        OpenTournament(worldCup2023, TeamMode::Worldcup2023);
}
void CMainMenu::OpenTournament(const Option& tile, TeamMode tournament) {
    PrepareTournament(tile);
    RunAfterClickDelay([tournament] {
        CGameFSM::S_FSM->ChangeStateToTournamentSelection();
        const auto page = VQ_UIManager::Instance()->GetPage<CTournamentModeSelection>(EUIPageId::TOURNAMENT_SELECTION_PAGE);
        if (page) page->OnClicked(tournament);
    });
}
void CMainMenu::OnClickT20() { OpenTournament(ZRTT20WorldCup, TeamMode::ChampionsTrophy2022); }
void CMainMenu::OnClickVPL() { OpenTournament(VPL, TeamMode::Vorn_Premier_League); }

namespace {
std::string SeasonDataJson(CGameFSM_EGameMode mode) {
    const auto names = GameModeAssetName::Instance();
    return names ? PlatformServices::TitleDataText(names->GetSeasonDataJsonName(mode)) : "";
}
} // namespace
void CMainMenu::OnClickCareerMode() {
    MenuSounds::PlayClick();
    ToggleSelectedOptions(CarrerMode);
    DataManager::Instance()->LoadSeasonData();
    if (const auto academy = FindFirstInScenes<ZRTAcademyManager>()) academy->Initialize(SeasonDataJson(Mode::ZRTAcademy));
    CGameFSM::S_FSM->OnAcademyButtonClicked();
}
void CMainMenu::OnClickCareerMap() {
    MenuSounds::PlayClick();
    ToggleSelectedOptions(CareerMap);
    RunAfterClickDelay([] { CGameFSM::S_FSM->ChangeStateToCareerMode(); });
}
void CMainMenu::OnClickZRTVault() {
    MenuSounds::PlayClick();
    SetCurrentMode(Mode::ZRTVault);
    ToggleSelectedOptions(ZRTVault);
    DataManager::Instance()->LoadSeasonData();
    if (const auto vault = FindFirstInScenes<ZRTVaultChallengeManager>()) vault->Initialize(SeasonDataJson(Mode::ZRTVault));
    CGameFSM::S_FSM->ChangeStateToZRTVaultSeasonSelection();
}
void CMainMenu::OnClickLiveChallenge() {
    MenuSounds::PlayClick();
    if (!m_LiveChallengeManager || !m_LiveChallengeManager->FetchMatchData()) return ShowLiveChallengeTile(false);
    ToggleSelectedOptions(TurningPoint);
    VQ_UIManager::Instance()->ShowPage(EUIPageId::LIVE_CHALLENGE_PAGE);
}

void CMainMenu::OnClickNetsMode() { CGameFSM::S_FSM->QuickMatchNetsButtonClicked(); }
void CMainMenu::OnClickSuperOver() {
    MenuSounds::PlayClick();
    ToggleSelectedOptions(SuperOver);
    CGameFSM::S_FSM->SuperOverBtnClicked();
}
void CMainMenu::OnClickMultiplayer() {
    ToggleSelectedOptions(Multiplayer);
    MenuSounds::PlayClick();
    CGameSettings::ResetMultiplayerRelatedVariables();
    if (const auto search = MatchMaking::Instance) search->Leave();
    CGameFSM::S_FSM->TransitionTo(MULTIPLAYER_MODE_SELECTION_STATE);
}
void CMainMenu::OnClickTeamManagement() {
    MenuSounds::PlayClick();
    ToggleSelectedOptions(MyTeam);
    RunAfterClickDelay([this] {
        if (!CGameSettings::m_UsePlayerUpgradeSystem) return ShowCommingSoonPopup("MY TEAMS");
        LoadTeams(Mode::QuickMatch);
        CGameSettings::m_CurrentTeamIdMode = TeamMode::CareerMode;
        for (const char* step : {"HighlightManageTeam", "ClickOnMyTeamsAfterSuperStarPackPurchase"})
            TutorialManager::CompleteStepIfCurrent(step);
        CGameFSM::S_FSM->ChangeStateToMyTeam();
    });
}
void CMainMenu::OnClickUserProfile() {
    MenuSounds::PlayClick();
    RunAfterClickDelay([] { CGameFSM::S_FSM->ChangeStateToUserProfile(); });
}
void CMainMenu::OnClickStore() {
    MenuSounds::PlayClick();
    RunAfterClickDelay([] { CGameFSM::S_FSM->ChangeToStore(); });
}
void CMainMenu::OnClickADS() { ToggleSelectedOptions(EarnCoins); }
void CMainMenu::OnClickSpeechBubble() {
    if (TutorialManager::CompleteStepIfCurrent("HostOn1stLaunch"))
        TutorialManager::Instance->StartTutorial();
    else
        TutorialManager::CompleteStepIfCurrent("HighlightManageTeam");
}
void CMainMenu::onClickUpgradePlayer(const CPlayerOrderMainMenu& strip) {
    if (!CGameFSM::S_FSM->GetStateByTransitionEvent(PLAYER_UPGRADE_STATE)) return;
    RunAfterClickDelay([id = strip.m_id] {
        LoadTeams(Mode::QuickMatch); // the server may have changed the prices of upgrades since the menu opened
        CGameFSM::S_FSM->ChangeToPlayerUpgradeState(id);
    });
    MenuSounds::PlayClick();
}
void CMainMenu::onClickScoreCard() { CGameFSM::S_FSM->ChangeToScorecard(); }
void CMainMenu::_tempFunc() { CGameFSM::S_FSM->ChangeToPlayerSelection(); }
void CMainMenu::OnLiveScenario() { MenuSounds::PlayClick(); }
