// What follows an innings or a match: the next innings, or the menu.
#include "batting/StrokeNote.h"
#include "bowling/CBowlingData.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Screens.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CEventsManager.h"
#include "loading/CUserProfileJW.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match_screens/CNewTossPage.h"
#include "modes/CCareerModeManager.h"
#include "modes/CGameAssistModuleHandler.h"
#include "modes/LiveOpsChallengeManager.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/MPMatchMakingPage.h"
#include "multiplayer/MPTimerPage.h"
#include "multiplayer/MatchMaking.h"
#include "multiplayer/MatchMakingController.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "services/AnalyticsParameters.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Phase = CInGameState_StateEvents;
using Innings = CGameSettings_EMatchInnings;
using enum CGameSettings_EGameScenes;

namespace {
void HidePage(Page page) { VQ_UIManager::Instance()->HidePage(page); }
// After a whole match of the career, its own page shows the reward of the step or offers another try, and then leaves the match.
void ShowResultOfCareerStepOrLeaveMatch(CGameFSM& game) {
    game.RemoveSkipPage();
    const auto career = CCareerModeManager::Instance;
    const bool hasNews = career && (!career->IsSuccess || career->HasUnlockedNextStep); // otherwise the step was won before
    if (game.CurrentGameMode == CGameFSM_EGameMode::CareerModeCompleteMatch && hasNews)
        return game.ModuleHandler()->InGameChangeStateTo(Phase::CareerModeResultState);
    game.ModuleHandler()->DestroyAllAvatar();
    game.AfterMatchOver();
}
} // namespace

void CGameFSM::ScoreClickSkipCallback() {
    if (!S::bMatchEnded) return AfterMatchOver();
    const ModeInfo& mode = CurrentMode();
    if (CDebugSettings::IsOn(&CDebugSettings::m_bShowWorldCupCutscene) || (mode.FinishSeriesIfWon && mode.FinishSeriesIfWon()))
        return ShowCelebrationCutscene();
    ShowResultOfCareerStepOrLeaveMatch(*this);
}
void CGameFSM::BeginInnings(Innings innings, bool changesSides, StateEvents entry) {
    S::ECurrentInning = innings;
    if (changesSides) S::IsPlayerBatting = !S::IsPlayerBatting;
    if (innings == Innings::ThirdInning) MatchScoreManager->ResetRecordsForThirdInnings();
    ModuleHandler()->BowlingData()->bowlingSide = {}; // forgets whether the previous bowler came over or round the wicket
    // the device of the user who bats decides the outcome of each ball
    if (IsMultiplayerOnlineGame() && S::IsPlayerBatting) {
        Service<Relay>().RequestToBecomeMaster();
        Service<Relay>().Flush();
    }
    SortBattingAndBowlingOrders();
    ModuleHandler()->InGameChangeStateTo(Phase::None);
    TransitionTo(entry);
}
namespace {
void StartNextDayOfTest(CGameFSM& game) {
    game.RemoveSkipPage(); // shows the score again
    game.SortBattingAndBowlingOrders();
    if (const auto keeper = game.ModuleHandler()->WicketKeeperModuleHandler()->m_WicketKeeperInstance)
        keeper->Reset_WicketKeeperState();
    S::m_AfterScoreCard = false; // if this flag stayed set, the match would not pause when the user leaves the game
    // if the last ball of the previous day took a wicket, the next batsman must come in before play goes on
    const auto side = game.MatchScoreManager->BattingSide();
    const auto isOut = [&](int id) {
        const auto player = side->GetPlayerByID(id);
        return player && player->m_WicketType != CGameSettings_EWicketType::NOT_OUT;
    };
    if (isOut(side->m_CurrentStrikerId) || isOut(side->m_CurrentNonStrikerId)) return game.ContinueAfterBatsmanExit();
    game.ModuleHandler()->InGameChangeStateTo(S::IsPlayerBatting ? Phase::BattingEntryState : Phase::BowlingSelectionState);
}
} // namespace
void CGameFSM::AfterMatchOver() {
    MenuSounds::PlayClick();
    if (!S::bMatchEnded) {
        if (std::exchange(S::IsDayEnded, false)) return; // the page shown at the end of a day continues the match itself
        if (std::exchange(S::IsDayStarted, false)) return StartNextDayOfTest(*this);
        if (S::ECurrentInning == Innings::FirstInning)
            return BeginInnings(Innings::SecondInning, true, StateEvents::SECOND_INNING_ENTRY_STATE);
        if (S::ECurrentInning == Innings::SecondInning && CurrentMode().IsTestMatch)
            return BeginInnings(Innings::ThirdInning, !S::isFollowOn, StateEvents::THIRD_INNING_ENTRY_STATE);
        if (S::ECurrentInning == Innings::ThirdInning)
            return BeginInnings(Innings::FourthInning, true, StateEvents::FOURTH_INNING_ENTRY_STATE);
    }
    QuitMatchFromPause();
    DestroyMultiplayerRoom();
}
void CGameFSM::QuitMatchFromPause() {
    OnQuitToMenuButtonClicked();
    Time::SetScale(1);
    // a training drill can end while the marker for its next ball is visible
    GameplayManager::Instance()->EnableBowlingMarker(false);
    ModuleHandler()->CleanUpAfterMatch();
    CSceneLoadingHandler::Instance()->SwitchLevel(GameSceneUI, EmptyScene);
}
void CGameFSM::FielderCupCeremonyCompleted() {
    ModuleHandler()->FieldingChangeStateTo(CFieldingState_StateEvents::FielderAlertState);
    ShowResultOfCareerStepOrLeaveMatch(*this);
}
void CGameFSM::ShowCelebrationCutscene() { GameplayManager::Instance()->ShowCelebrationCutscene(); }

void CGameFSM::SetupMatchExit() {
    const auto hub = ModuleHandler();
    MenuSounds::PlayClick();
    if (const auto coach = hub->GameAssistModuleHandler(); coach && coach->CanAssist())
        coach->ChangeStateTo(CGameAssistState_StateEvents::AssistNone);
    VQ_UIManager::Instance()->HideAllpages();
    S::m_bGameForceQuit = true;
    PauseGame = false;
    hub->InGameChangeStateTo(Phase::None);
    if (const auto cameras = hub->CameraModuleHandler()) cameras->ChangeStateTo(CCameraState_StateEvents::CameraIdleState);
    HidePage(Page::BATTING_CONTROL_PAGE);
    HidePage(CurrentMode().ScoreDisplayPage);
    GameplayManager::Instance()->EnableBowlingMarker(false);
    hub->DestroyAllAvatar();
    GameplayManager::Instance()->autoTapToContinueOn = true;
    hub->ResetGameSettingAllVariables();
    QuitToGame();
}
void CGameFSM::QuitToGame() {
    OnQuitToMenuButtonClicked();
    DestroyGameRelatedAssets();
    Time::SetScale(1);
    ModuleHandler()->CleanUpAfterMatch();
    if (CurrentMode().IsRunByCareer && CCareerModeManager::Instance) CCareerModeManager::Instance->CleanupOnQuit();
    CSceneLoadingHandler::Instance()->SwitchLevel(GameSceneUI, EmptyScene);
    if (m_CurrentLiveOpsChallengeManager) m_CurrentLiveOpsChallengeManager->Cleanup();
}

void CGameFSM::OnScoreBackClick() {
    MenuSounds::PlayClick();
    const auto phases = CInGameFSM::InGameFSM();
    if (phases->m_previousInGameState) phases->TransitionTo(phases->m_previousInGameState);
    if (std::exchange(S::ComingFromResultPageToScoreCard, false)) S::ComingToResultPageFromScoreCard = true;
}
void CGameFSM::ResultClickSkipCallback() { ModuleHandler()->InGameChangeStateTo(Phase::ScoreState); }
// Skips the weather report, because its page does not exist.
void CGameFSM::StadiumViewClickSkipCallback() { ModuleHandler()->InGameChangeStateTo(Phase::Idle); }
void CGameFSM::OnQuitToMenuButtonClicked() {
    const auto sounds = CGameSoundManager::Instance;
    if (sounds) sounds->SetAudioMute(false); // here, because an advert may follow, which mutes the sounds again
    MenuSounds::PlayClick();
    if (StrokeNote::Instance) StrokeNote::Instance->Hide(); // not a page, so nobody else hides it
    if (sounds) {
        sounds->StopEntireCrowdSound(true);
        sounds->StopCrowdHumming(true);
    }
    Commentary::Stop(true);
}
void CGameFSM::DestroyGameRelatedAssets() {
    HidePage(Page::PAUSE_BUTTON_PAGE);
    CSceneLoadingHandler::Instance()->UnloadScene(GameScene_05);
}
// Called after the score page has closed, because that page still needs `isUserPlayerOfMultiplayer`.
void CGameFSM::DestroyMultiplayerRoom() {
    const bool isOnline = IsMultiplayerOnlineGame();
    S::isUserPlayerOfMultiplayer = S::isMultiplayerMatchWithBot = false;
    if (!isOnline) return;
    Service<Relay>().Leave();
    ModuleHandler()->m_matchdata = nullptr;
}
void CGameFSM::StopRunningCommentry() { Commentary::Stop(); }
void CGameFSM::ResetIsUserInGameBool() { S::IsUserInGame = false; }
void CGameFSM::SetObjectiveAfterMatch() { CUserProfileJW::Instance().SaveAllData(); }
Routine CGameFSM::EndMultiplayerSession(std::string title, std::string explanation) {
    if (IsCurrentState(StateEvents::TOSS_STATE))
        if (const auto toss = VQ_UIManager::Instance()->GetPage<CNewTossPage>(Page::TossResult_PAGE))
            co_await Until([toss] { return !toss || toss->m_IsFadeOutEffectCompleted; });
    CGameSettings::IsAiChoose = false;
    ChangeStateToMainMenu();
    CGenericDB::ShowMessage(std::move(title), std::move(explanation));
}
