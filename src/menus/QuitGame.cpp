#include "menus/QuitGame.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/GameProgram.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match_screens/MatchPages.h"
#include "menus/UnfinishedMatches.h"
#include "modes/CGameAssistModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/MenuSounds.h"
#include "services/AnalyticsParameters.h"

using enum CGameState_StateEvents;

namespace {
void Unmute() {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->SetAudioMute(false);
}
bool IsInMatch() {
    // online, the pause menu stays open between two innings
    return std::ranges::any_of(std::initializer_list{NETS_GAMEPLEY_STATE, GAMEPLAY_STATE, SCORECARD_STATE, SETTINGS_STATE,
                                                     SECOND_INNING_ENTRY_STATE, LOADING_STATE},
                               [](CGameState_StateEvents state) { return CGameFSM::S_FSM->IsCurrentState(state); });
}
} // namespace

void QuitGame::Init() {
    VQ_UIPage::Init();
    MatchPages::WriteText(m_Question, !IsInMatch() ? "Do you want to quit the game?"
                                      : UnfinishedMatches::IsCurrentMatchKept()
                                          ? "Do you want to leave this match?\nYou can go on with it later."
                                          : "Do you want to give this up?");
}
void QuitGame::onClickYes() {
    VQ_UIManager::Instance()->HidePage(m_PageId);
    const auto& game = *CGameFSM::S_FSM;
    if (!IsInMatch()) return Application::Quit();
    const auto hub = CGameModuleHandler::Instance();
    if (game.IsMultiplayerGame()) {
        Unmute();
        return hub->ForceDeclareWinnerOnMultiplayerDisconnection(
            AnalyticsParameters::EMultiplayerMatchDisconnectionReasons::win_opponent_quit_game, false, false);
    }
    QuitMatch();
    hub->showInterstitialAd(CGameModuleHandler::MatchStates::MATCH_QUIT, 0);
}
void QuitGame::onClickCancel() {
    Unmute();
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
    Time::SetScale(1);
    CGameFSM::S_FSM->PauseGame = false;
    if (GameProgram::Instance()->IsInMatchOrNets()) GameplayManager::Instance()->OnResumeButtonClicked();
}
void QuitGame::QuitMatch() {
    auto& game = *CGameFSM::S_FSM;
    const auto hub = CGameModuleHandler::Instance();
    const auto pages = VQ_UIManager::Instance();
    MenuSounds::PlayClick();
    if (const auto coach = hub->GameAssistModuleHandler(); coach && coach->CanAssist())
        coach->ChangeStateTo(CGameAssistState_StateEvents::AssistNone);
    pages->HideAllpages();
    CGameSettings::m_bGameForceQuit = true;
    game.PauseGame = false;
    CGameSettings::m_MaxWickets = 10;
    hub->InGameChangeStateTo(CInGameState_StateEvents::None);
    if (const auto cameras = hub->CameraModuleHandler()) cameras->ChangeStateTo(CCameraState_StateEvents::CameraIdleState);
    pages->HidePage(EUIPageId::BATTING_CONTROL_PAGE);
    pages->HidePage(CurrentMode().ScoreDisplayPage);
    GameplayManager::Instance()->EnableBowlingMarker(false);
    hub->DestroyAllAvatar();
    GameplayManager::Instance()->autoTapToContinueOn = true;
    hub->ResetGameSettingAllVariables();
    CUtilities::ReleaseMemory();
    game.QuitToGame();
}

DESCRIBE(QuitGame, m_PageId, m_Question)
DESCRIBE_ACTIONS(QuitGame, onClickYes, onClickCancel, QuitMatch)
