#include "tournaments/TournamentPages.h"

#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Progress.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CCheckPointData.h"
#include "match/SavedToss.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/CTournamentModeSelection.h"
#include "tournaments/CupPlan.h"
#include "tournaments/FixturePages.h"

namespace S = CGameSettings;
using enum VQ_UIPage_EUIPageId;

void CTournamentPageState::OnEnter() {
    VQ_UIManager::Instance()->HideAllpages();
    CPageState::OnEnter();
}

void CRestTournament::ResetTournamentYesClick() {
    MenuSounds::PlayClick();
    const auto* cup = Tournaments::CurrentCup();
    const auto pages = VQ_UIManager::Instance();
    if (cup) {
        if (S::GetCheckPointData(cup->Tournament)) S::ResetCheckPointData(cup->Tournament);
        SerializedSave::DeleteFile(S::GetFileNameFromTournamentMode(cup->Tournament));
        SavedToss::Delete(S::GetFileNameFromTournamentMode(cup->Tournament));
        if (cup->HasGroups)
            GameFSM()->MatchScoreManager->RestartGroupTournament();
        else
            GameFSM()->MatchScoreManager->RestartTournament();
    }
    pages->HidePage(m_PageId);
    if (const auto page = cup ? pages->GetPage<CTournamentFixturePage>(cup->Page) : nullptr)
        return page->OnResetTounamentCalled();
    GameFSM()->ChangeStateToMainMenu();
    S::SetTournamentTeamSelection(true);
}
void CRestTournament::CancelClick() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

// Does the same as a tap on the tournament's tile, so that its lock, its set-up and its unfinished match are respected.
void CTournamentLeaguePage::Choose(const char* tournamentId) {
    const auto pages = VQ_UIManager::Instance();
    const auto* cup = Tournaments::FindCupByKey(tournamentId);
    GameFSM()->ChangeStateToTournamentSelection();
    const auto page = pages->GetPage<CTournamentModeSelection>(TOURNAMENT_SELECTION_PAGE);
    if (!page) return;
    page->OnClicked(cup->Teams);
    if (page->playButton && page->playButton->Object().IsActive()) page->OnPlayButtonClicked();
}
void CTournamentLeaguePage::OnRoundRobinClicked() { Choose("WC_2019"); }
void CTournamentLeaguePage::OnGroupFixtureClicked() { Choose("T20_WC_2016"); }

void CFixturesPage::OnClickPlay() { GameFSM()->TournamentFixtureOnClickPlayCallback(); }

DESCRIBE(CFixturesPage)
DESCRIBE_ACTIONS(CFixturesPage, OnClickPlay)
DESCRIBE(CRestTournament)
DESCRIBE(CTournamentLeaguePage)
DESCRIBE_ACTIONS(CRestTournament, ResetTournamentYesClick, CancelClick)
DESCRIBE_ACTIONS(CTournamentLeaguePage, OnRoundRobinClicked, OnGroupFixtureClicked)
DESCRIBE(CTournamentIsOver)
DESCRIBE(CTournamentSelectionPage)
DESCRIBE_PAGE_STATE(CTournamentSelectionState, TOURNAMENTSELECTION_STATE)
DESCRIBE_ACTIONS(CTournamentIsOver, OnClickOkay)
DESCRIBE_ACTIONS(CTournamentSelectionPage, OnTournamentSelection, OnBackButtonClick)
DESCRIBE_PAGE_STATE(CTournamentModeSelectionState, TOURNAMENT_MODE_SELECTION_STATE, TOURNAMENT_SELECTION_PAGE)
DESCRIBE_PAGE_STATE(CTournamentLeagueState, TOURNAMENT_LEAGUE_STATE, TOURNAMENT_LEAGUE_SELECTION)
DESCRIBE_PAGE_STATE(QPLTournamentState, QPL_TOURNAMENT_STATE, FIXTURE_PAGE)
DESCRIBE_PAGE_STATE(CGroupFixtureState, GROUP_TOURNAMENT_STATE, GROUP_FIXTURE_PAGE)
DESCRIBE_PAGE_STATE(CChampionsTrophy2013FixtureState, CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE, CHAMPIONS_TROPHY_2013_FIXTURE_PAGE)
DESCRIBE_PAGE_STATE(CChampionsTrophy2022FixtureState, CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE, CHAMPIONS_TROPHY_2022_FIXTURE_PAGE)
DESCRIBE_PAGE_STATE(CVadudoDovRoundRobinFixturesState, VADUDO_DOV_ROUND_ROBIN_STATE, VADUDO_DOV_ROUND_ROBIN_PAGE)
DESCRIBE_PAGE_STATE(CVornPremierLeagueFixtureState, VORN_PREMIER_LEAGUE_TOURNAMENT_STATE, VORN_PREMIER_LEAGUE_FIXTURE_PAGE)
