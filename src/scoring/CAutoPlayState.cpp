#include "scoring/CAutoPlayState.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CQBTeamManagement.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/Overs.h"
#include "match_screens/CAutoPlayPage.h"
#include "match_screens/CNewIngameEventPopups.h"
#include "match_screens/CScoreCardPage.h"
#include "modes/CGameAssistModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/UmpireSignals.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CommentaryManager.h"
#include "scoring/AutoPlaySim.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/ScoringEnums.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Mode = CGameFSM_EGameMode;
using P = AnalyticsParameters;
using PopUp = CNewIngameEventPopups_eInGamePopUp;

namespace {
Ref<CMatchScoreManager> MatchScoreManager() { return CGameFSM::S_FSM->MatchScoreManager; }
void Unpause() {
    CGameFSM::S_FSM->PauseGame = false;
    Time::SetScale(1);
}
void UnmuteSounds() {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    sounds->SetAudioMute(false);
    if (const auto commentary = sounds->m_CommentaryManager()) {
        commentary->ResumeLastPlayedCommentary();
        commentary->StopLastPlayedCommentary(false);
    }
}
} // namespace

void CAutoPlayState::StopAllPlayers() {
    const auto hub = CGameModuleHandler::Instance();
    hub->CancelInvoke_StartBowling();
    hub->StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    hub->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingNone);
    hub->WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::None);
    hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
    hub->FieldingChangeStateTo(CFieldingState_StateEvents::None);
    if (const auto cameras = hub->CameraModuleHandler()) cameras->ChangeStateTo(CCameraState_StateEvents::CameraIdleState);
    hub->StumpsModuleHandler()->ChangeStrikerStateTo(CStumpsState_StateEvents::StrikerIdle);
    hub->StumpsModuleHandler()->ChangeNonStrikerStateTo(CStumpsState_StateEvents::NonStrikerIdle);
    hub->UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::Alert);
    if (const auto coach = hub->GameAssistModuleHandler()) coach->ChangeStateTo(CGameAssistState_StateEvents::AssistNone);
}
void CAutoPlayState::OnEnter() {
    CInGameState::OnEnter();
    StopAllPlayers();
    const auto score = MatchScoreManager();
    score->m_autoplay_Used = true;
    _autoPlaySim =
        std::make_shared<AutoPlaySim>(score->BattingSide(), score->BowlingSide(), Overs::CompletedIn(S::MaxBallToLoopAGame));
    const auto pages = VQ_UIManager::Instance();
    pages->HideAllpages();
    pages->ShowPage(Page::SCORECARD);
    _scoreCardPage = pages->GetPage<CScoreCardPage>(Page::SCORECARD);
    if (_scoreCardPage) _scoreCardPage->ShowSkipSimulationRelatedUI();
    S::SkipAutoPlay = S::ContinueAfterAutoPlay = false;
    MatchSimulationRoutine = Run(SimulateAutoPlayCoroutine());
    SendGameplayBIEvent();
}
void CAutoPlayState::OnExit() {
    CInGameState::OnExit();
    Stop(MatchSimulationRoutine);
}
void CAutoPlayState::UpdateScorecardUI() {
    if (_scoreCardPage) _scoreCardPage->UpdateScoreCardData();
}

Routine CAutoPlayState::SimulateAutoPlayCoroutine() {
    const auto sim = _autoPlaySim;
    const auto update = [self = Ref<CAutoPlayState>(this)] {
        if (self) self->UpdateScorecardUI();
    };
    co_await RealSeconds(1);
    const int first = sim->BowlingTeam()->m_BallsBowled;
    int balls = sim->GetNoOfBallsToSimulate(S::AutoPlayType);
    // The game may have been closed during five overs. Then only the rest of them is paid.
    if (const int paid = CAutoPlayPage::CountPaidBalls(); paid > 0) balls = std::min(balls, paid);
    while (sim->BowlingTeam()->m_BallsBowled < first + balls && sim->BattingTeam()->m_TotalWickets < 10) {
        if (S::SkipAutoPlay)
            co_await NextFrame();
        else
            co_await RealSeconds(0.167f);
        const bool isLast = sim->BowlingTeam()->m_BallsBowled + 1 == first + balls;
        co_await sim->SimulateAutoPlayBallByBall(update, update, isLast);
        // saves after each ball, so that closing the game does not undo what the user has seen
        CGameModuleHandler::Instance()->SavingLogic();
        if (sim->IsInningEnd() || sim->IsDayEnd()) balls = 0;
    }
    sim->UpdateAvatars();
    if (_scoreCardPage && _scoreCardPage->skipSimulationButton) _scoreCardPage->skipSimulationButton->SetActive(false);
    co_await RealSeconds(1);
    if (_scoreCardPage) _scoreCardPage->ShowContinueAfterSimulationRelatedUI();
    co_await Until([] { return S::ContinueAfterAutoPlay; });
    ContinueMatch();
}
void CAutoPlayState::ContinueMatch() {
    const auto pages = VQ_UIManager::Instance();
    pages->HidePage(Page::SCORECARD);
    pages->HideAllpages();
    Unpause();
    UnmuteSounds();
    // No transition is needed, because a cut-scene follows that fades in from black.
    if (CurrentMode().IsTestMatch || _autoPlaySim->IsInningEnd()) {
        pages->HidePage(Page::PAUSE_PAGE);
        pages->HidePage(Page::INGAME_EVENT_POPUPS_PAGE);
        return _autoPlaySim->SimulationComplete();
    }
    const auto popups = pages->GetPage<CNewIngameEventPopups>(Page::INGAME_EVENT_POPUPS_PAGE);
    if (!popups) return _autoPlaySim->SimulationComplete();
    popups->InitializeEventPopUp(
        PopUp::SceneTransition,
        [self = Ref<CAutoPlayState>(this)](PopUp popup) {
            if (self) self->OnVFXCompletedCallBack(popup);
        },
        [self = Ref<CAutoPlayState>(this)](PopUp popup) {
            if (self) self->OnNextStepExecuteCallBack(popup);
        });
    pages->ShowPage(Page::INGAME_EVENT_POPUPS_PAGE);
}
void CAutoPlayState::OnVFXCompletedCallBack(PopUp) {
    Unpause();
    VQ_UIManager::Instance()->HidePage(Page::PAUSE_PAGE);
}
void CAutoPlayState::OnNextStepExecuteCallBack(PopUp) {
    VQ_UIManager::Instance()->HidePage(Page::INGAME_EVENT_POPUPS_PAGE);
    _autoPlaySim->SimulationComplete();
}

void CAutoPlayState::SendGameplayBIEvent() {
    const auto& game = *CGameFSM::S_FSM;
    const ModeInfo& mode = CurrentMode();
    if (!mode.AddMatchToReport) return;
    const auto nameOf = [](int team) { return CUtilities::ToLower(CQBTeamManagement::NameOfTeam(team)); };
    const auto score = MatchScoreManager();
    const std::string overs = std::to_string(Overs::CompletedIn(S::MaxBallToLoopAGame)),
                      bowled = std::to_string(Overs::CompletedIn(score->BowlingSide()->m_BallsBowled));
    AnalyticsEventParameters values{{P::Param_Role, S::IsPlayerBatting ? "bat" : "bowl"},
                                    {P::Param_Player_Team, nameOf(game.UserTeamID())},
                                    {P::Param_Opponent_Team, nameOf(game.OppositionTeamID())},
                                    {P::Param_Selected_Overs, overs},
                                    {P::Param_Overs_Passed, bowled + "/" + overs},
                                    {P::Param_Skip_At_Over, bowled},
                                    {P::Param_Autoplay_Fee_Gc, std::to_string(S::Autoplay_Amount_GC)},
                                    {P::Param_Balance_Gc, std::to_string(S::GetUserCurrency())},
                                    {P::Param_Balance_Pc, std::to_string(S::GetUserPremiumCurrency())}};
    mode.AddMatchToReport(values);
    if (mode.Mode == Mode::QuickMatch) {
        values.Add(P::Param_Innings, std::to_string(static_cast<int>(S::ECurrentInning) + 1));
        values.Add(P::Param_Run_Rate, score->m_CurrentRunRate);
    }
    const std::string what = S::AutoPlayType == EAutoPlayType::Inning ? "innings" : "over";
    Tavmo::Analytics::AnalyticsController::LogEvents(mode.EventPrefix + what + "_complete_autoplay", values);
}
void CAutoPlayState::Initialize() { m_stateEvent = StateEvents::AutoPlay; }

DESCRIBE(CAutoPlayState)
