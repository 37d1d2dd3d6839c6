#include "modes/FTUEPages.h"
#include "flow/CGameFSMEnums.h"
#include "flow/GameProgram.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "presentation/CGameSoundManager.h"

using MatchPages::Show;

namespace {
void PlayButtonSound() {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlaySound(CSFX_Type::old_button_over_effect);
}
} // namespace

void CHintPage::Initialize() {
    m_PageId = Id;
    if (IsInitiallyHidden) Object().SetActive(false);
}
void FTUE_BATSMAN_TIMING_PAGE::Initialize() {
    Show(Yellow_Box, false);
    CHintPage::Initialize();
}
void FTUE_TAP_TO_CONTINUE::OnClick() { Time::SetScale(1); }

void CLearnPage::onClickLearnBat() { PlayButtonSound(); }
void CLearnPage::onClickButtonSkip_Back() {
    PlayButtonSound();
    const auto game = CGameFSM::S_FSM;
    if (!game->IsCurrentState(CGameState_StateEvents::WORLD_TOUR_RESULTS_STATE) &&
        game->CurrentGameMode != CGameFSM::EGameMode::HowToPlay)
        GameModuleHandler()->GamePlayStartHandler();
}
void cManagementFtue::onNextClicked() {
    PlayButtonSound();
    Show(ftueManagement1, false);
    Show(ftueManagement2, true);
}

void CFTUEStarterPackState::OnEnter() {
    CGameState::OnEnter();
    SetCurrentMode(CGameFSM::EGameMode::WorldTour);
}
void CFTUEStarterPackState::TapToOpenClicked() {
    PlayButtonSound();
    GameProgram::Instance()->GrantFirst11Cards();
}
void CFTUEStarterPackState::OpenClicked() {
    PlayButtonSound();
    TransitionTo(StateEvents::NAME_YOUR_TEAM_STATE);
}
void CFTUEStarterPackState::Initialize() { m_stateEvent = StateEvents::FTUE_STARTER_PACK; }

DESCRIBE(FTUE_BOWLER_SPEED_PAGE)
DESCRIBE(FTUE_BOWLER_ACCURACY_PAGE)
DESCRIBE(FTUE_BOWLER_SPIN_PAGE)
DESCRIBE(FTUE_BATSMAN_POWER_PAGE)
DESCRIBE(FTUE_BATSMAN_SKILL_PAGE)
DESCRIBE(FTUE_BATSMAN_ELEVATION_PAGE)
DESCRIBE(FTUE_BATSMAN_TIMING_PAGE, Yellow_Box)
DESCRIBE(FTUEBuyAmaturePackPage)
DESCRIBE(cFtueHowToPlay)
DESCRIBE(FTUE_TAP_TO_CONTINUE)
DESCRIBE_ACTIONS(FTUE_TAP_TO_CONTINUE, OnClick)
DESCRIBE_ACTIONS(CLearnPage, onClickLearnBat, onClickLearnBowl, onClickLearnTeamManagement, onClickButtonSkip_Back)
DESCRIBE(cBowlingFtue)
DESCRIBE(cBattingFtue)
DESCRIBE(cManagementFtue, ftueManagement1, ftueManagement2)
DESCRIBE_ACTIONS(cManagementFtue, onNextClicked)
DESCRIBE(CFTUEStarterPackState)
