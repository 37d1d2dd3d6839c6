#include "modes/Nets.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Running.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSMEnums.h"
#include "flow/GameProgram.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "modes/BasicBowlingTrainingManager.h"
#include "modes/CCareerModeManager.h"
#include "modes/ChaptersConfig.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

void CNetsGameplayState::OnEnter() {
    CGameState::OnEnter();
    VQ_UIManager::Instance()->ShowPage(Page::Nets_Mode_HUD);
    VQ_UIManager::Instance()->ShowPage(Page::PAUSE_BUTTON_PAGE);
}
void CNetsGameplayState::OnExit() {
    CGameState::OnExit();
    if (CFadeEffect::Instance) CFadeEffect::Instance->Cancel();
    VQ_UIManager::Instance()->HidePage(CurrentMode().ScoreDisplayPage);
}
Routine CNetsGameplayState::ExecuteLoading() {
    S::ECurrentInning = S::EMatchInnings::FirstInning;
    co_await ExecuteNetsLoading();
    CGameFSM::S_FSM->CurrentState->LoadingComplete();
}
Routine CNetsGameplayState::ExecuteNetsLoading() {
    const auto hub = CGameModuleHandler::Instance();
    S::LoadingText = "Constructing Stadium";
    if (const std::string scene = NameOf(S::m_SelectedStadiumScene); !Scenes::IsLoaded(scene)) co_await Scenes::Load(scene, true);
    // The match needs two batsmen and a bowler, although there is no score in the nets.
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    co_await Until([score] {
        return !score || (score->m_UserMatchData->m_TeamData.size() > 1 && score->m_OpponentMatchData->m_TeamData.size() > 1);
    });
    for (const auto& side : {score->m_UserMatchData, score->m_OpponentMatchData}) {
        side->m_CurrentStrikerId = side->m_TeamData[0]->m_ModelPlayer->m_iID;
        side->m_CurrentNonStrikerId = side->m_TeamData[1]->m_ModelPlayer->m_iID;
        side->m_CurrentBowlerId = side->m_TeamData.back()->m_ModelPlayer->m_iID;
    }
    co_await hub->SetupAllAvatarForNets();
    co_await hub->SetupAllModuleHandler();
    co_await NextFrame();
    hub->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
    hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
}
void CNetsGameplayState::LoadingComplete() {
    const auto hub = CGameModuleHandler::Instance();
    hub->ResetCutscenes();
    hub->GamePlayStartHandler();
    if (const auto cameras = hub->CameraModuleHandler()) cameras->SetCamera();
    VQ_UIManager::Instance()->HidePage(Page::Loading_PAGE);
}

void CNetsModeScoreBoardHUD::Init() {
    VQ_UIPage::Init();
    const auto career = CCareerModeManager::Instance;
    m_TotalBall = career ? career->ballsLeft : 0;
    DisplayTasksUtility();
    const auto hub = CGameModuleHandler::Instance();
    hub->OnBallResetDone.Remove(BallResetSubscription);
    BallResetSubscription = hub->OnBallResetDone.Add(this, [this] { DisplayTasksUtility(); });
}
void CNetsModeScoreBoardHUD::DeInit() {
    if (const auto hub = CGameModuleHandler::Instance()) hub->OnBallResetDone.Remove(std::exchange(BallResetSubscription, 0));
    VQ_UIPage::DeInit();
}
void CNetsModeScoreBoardHUD::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    const auto career = CCareerModeManager::Instance;
    // The panel is hidden after a hit, because it could cover the ball.
    if (S::m_bBallHit && career && career->DoesCameraFollowBall()) MatchPages::Show(m_HowToPanel, false);
}
void CNetsModeScoreBoardHUD::DisplayTasksUtility() {
    const auto career = CCareerModeManager::Instance;
    if (!career) return;
    const auto write = [](const Ref<Label>& label, std::string text) {
        if (label) label->Text = std::move(text);
    };
    const auto of = [](int part, int whole) { return std::to_string(part) + "/" + std::to_string(whole); };
    const bool isDrill = m_TotalBall > 0;
    write(m_CurrentScore, isDrill ? "TASK COMPLETION: " + of(career->taskDone, career->totalTaskToDo) : "");
    write(m_RemainBalls, isDrill ? "REMAINING BALLS: " + of(m_TotalBall - career->ballCount, m_TotalBall) : "");
    write(m_MatchTitle, career->m_SelectedMatch.m_Title);
    const std::string how = isDrill ? career->m_ChaptersConfig->GetNodeFromChapter(career->m_SelectedMatch).m_HowTo : "";
    write(m_HowTo, how);
    MatchPages::Show(m_HowToPanel, !how.empty() && career->ballCount == 0);
    const auto bowling = FindFirstInScenes<BasicBowlingTrainingManager>();
    const bool isAboveButtons = bowling || career->IsBatsmenRunningDrill();
    if (m_HowToPanel) m_HowToPanel->Get<Rectangle>()->Place = isAboveButtons ? m_PlaceAboveButtons : m_PlaceBelowBoards;
    const auto side = bowling && isDrill ? bowling->m_CurrentBowlingSideToCheck : std::nullopt;
    write(m_MatchObjective, !side ? career->m_SelectedMatch.m_Objective
                            : side->m_BowlingSide == CBowlingData_EBowlingSide::OverTheWicket
                                ? "Now over the wicket: from the left of the stumps"
                                : "Now round the wicket: from the right of the stumps");
    // there is no umpire in the nets who would signal why a ball is bowled again
    const bool isWide = std::exchange(S::IsLastBallStateWideBallNetsMode, false);
    const bool isNoBall = std::exchange(S::IsLastBallStateNoBallNetsMode, false);
    if (isDrill && (isWide || isNoBall))
        write(m_MatchObjective, isWide ? "That was a wide. It does not count" : "That was a no-ball. It does not count");
}

static void StartFreePractice(bool isBatting) {
    if (const auto career = CCareerModeManager::Instance) career->StartFreePractice(isBatting);
}
void CPracticeNetSelectionPage::StartBatting() { StartFreePractice(true); }
void CPracticeNetSelectionPage::StartBowling() { StartFreePractice(false); }
void CPracticeNetSelectionPage::BackButtonPressed() {
    SetCurrentMode(CGameFSM::EGameMode::QuickMatch);
    GameProgram::Instance()->OnPracticeSettingsBackClicked();
}
void CPracticeNetSelectionPageNew::StartPractice(bool isBatting) { StartFreePractice(isBatting); }
void CPracticeNetSelectionPageNew::BackButtonPressed() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeStateToMainMenu();
}
void CNetsGameplayState::Initialize() { m_stateEvent = StateEvents::NETS_GAMEPLEY_STATE; }

DESCRIBE(CNetsGameplayState)
DESCRIBE(CNetsModeScoreBoardHUD, m_PageId, m_MatchTitle, m_MatchObjective, m_CurrentScore, m_RemainBalls, m_HowTo, m_HowToPanel,
         m_PlaceAboveButtons, m_PlaceBelowBoards)
DESCRIBE(CPracticeNetSelectionPage, m_PageId, m_BatsmanBattingStyle, m_BatsmanTier, m_BowlerBowlingStyle, m_BowlerTier,
         m_BowlerType)
DESCRIBE_ACTIONS(CPracticeNetSelectionPage, StartBatting, StartBowling, BackButtonPressed, NextButtonPressed)
DESCRIBE(CPracticeNetSelectionPageNew, m_PageId, m_BatsmanBattingStyle, m_BatsmanTier, m_BowlerBowlingStyle, m_BowlerTier,
         m_BowlerType)
DESCRIBE_ACTIONS(CPracticeNetSelectionPageNew, BattingButtonPressed, BowlingButtonPressed, BackButtonPressed, NextButtonPressed)
