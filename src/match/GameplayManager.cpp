#include "match/GameplayManager.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingMarker.h"
#include "bowling/CBall.h"
#include "bowling/CBallBowlingProjectile.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CNewBowlingControlPage.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsFSM.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "fielding/CCustomFieldingPage.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "foundation/WaitingCover.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match_screens/MatchPages.h"
#include "modes/CGameAssistModuleHandler.h"
#include "modes/ChallengeInstructionPage.h"
#include "officials/CCameraFSM.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CCameraSetting.h"
#include "officials/CinematicHandler.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"
#include "platform/core/EaseInGameTime.h"
#include "platform/core/Time.h"
#include "platform/storage/Storage.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/Commentary.h"
#include "presentation/Crowd.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using Page = VQ_UIPage_EUIPageId;
using Phase = CInGameState_StateEvents;

namespace {
void Show(Page page, bool isSeen) {
    const auto pages = VQ_UIManager::Instance();
    if (!pages) return;
    if (isSeen)
        pages->ShowPage(page);
    else
        pages->HidePage(page);
}
void PlayClickSound() { CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::sfx_cricket_zentrabo_button_press1_03); }

// True while a dialog or a review waits for the user, or his payment for its answer. What follows continues the match without the
// RESUME button, so a pause opened behind it would never end.
bool IsWaitingForUserChoice() {
    const auto phases = CInGameFSM::InGameFSM();
    if ((phases && phases->IsCurrentState(Phase::DRSState)) || WaitingCover::IsHeld()) return true;
    const auto pages = VQ_UIManager::Instance();
    return pages && std::ranges::any_of(pages->m_lstOfPages, [](const auto& page) {
               const auto dialog = page.template As<CGenericDB>();
               const auto task = page.template As<ChallengeInstructionPage>();
               return (dialog && dialog->IsOpen()) || (task && task->Active);
           });
}
} // namespace

// The match cannot be paused while a page waits for the user, or while batsmen walk on or off the field.
bool GameplayManager::CanPause() {
    if (IsWaitingForUserChoice()) return false;
    const auto hub = CGameModuleHandler::Instance();
    const auto phases = CInGameFSM::InGameFSM();
    for (const auto phase :
         {Phase::ResultState, Phase::ScoreState, Phase::BowlingSelectionState, Phase::BattingSelectionState, Phase::HawkEyeState,
          Phase::CheerleadersState, Phase::CareerModeResultState, Phase::TestMatchDayEndState})
        if (phases && phases->IsCurrentState(phase)) return false;
    if (CGameSettings::m_AfterScoreCard) return false;
    if (const auto coach = hub->GameAssistModuleHandler(); coach && coach->IsShowingMessage()) return false;
    if (CurrentMode().IsPractice) return true;
    for (const auto state : {hub->GetStrikerFSMCurrentState(), hub->GetNonStrikerFSMCurrentState()})
        if (state == CBatsmanState_StateEvents::Entry || state == CBatsmanState_StateEvents::Exit) return false;
    return true;
}

void GameplayManager::OnPauseButtonClicked() {
    auto& game = *CGameFSM::S_FSM;
    if (game.IsMultiplayerGame()) { // an online match continues during the pause, because the other user plays on
        Show(Page::PAUSE_PAGE, true);
        return;
    }
    const bool stopsAnywhere = CurrentMode().IsTestMatch;
    if (game.PauseGame || IsWaitingForUserChoice() || (!stopsAnywhere && !CanPause())) return;
    // Ends the scene in which the captain sends the fielders to their positions: after the pause, the controls would cover it.
    const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler();
    if (cameras && cameras->CinematicHandler_ && CInGameFSM::InGameFSM()->IsCurrentState(Phase::BowlingControlState))
        cameras->CinematicHandler_->StopCinematic(CinematicScene::NONE);
    game.PauseGame = true;
    Time::SetScale(0);
    PlayClickSound();
    const auto meter = VQ_UIManager::Instance()->GetPagebyID(Page::BATTING_PRECISION_TIMER_PAGE);
    WasTimingMeterShownAtPause = meter && meter->Active;
    if (CGameSettings::IsPlayerBatting)
        for (const auto page : {Page::BATTING_CONTROL_PAGE, Page::RUNNING_CONTROL_PAGE, Page::BATTING_PRECISION_TIMER_PAGE,
                                Page::MP_WAITING_FOR_BOWLER_TEXT})
            Show(page, false);
    Show(Page::PAUSE_BUTTON_PAGE, false);
    if (CGameSettings::m_userPlayedTutorial) Show(MatchPages::ScoreDisplayPage(), false);
    CGameModuleHandler::Instance()->InGameChangeStateTo(Phase::PauseState);
}
void GameplayManager::OnResumeButtonClicked() {
    Show(Page::PAUSE_PAGE, false);
    if (CGameFSM::S_FSM->IsMultiplayerGame()) return;
    const auto phases = CInGameFSM::InGameFSM();
    // if the ball ended in the same frame in which the user paused, another phase has already begun
    const bool isPaused = phases && phases->IsCurrentState(Phase::PauseState);
    if (isPaused && phases->m_previousInGameState) phases->TransitionTo(phases->m_previousInGameState);
    PlayClickSound();
    // The timing meter returns only if it was visible before. Otherwise the next ball shows it once the batsman is ready.
    Show(Page::BATTING_PRECISION_TIMER_PAGE,
         WasTimingMeterShownAtPause && phases && phases->IsCurrentState(Phase::BattingControlState));
    // The user's thumb is still on the pause button. So the ball is bowled again and starts slowly, to leave time for finding the
    // controls. It reaches the batsman at normal speed, because slow balls are easier to hit and repeated pauses would be an
    // advantage.
    const auto flight =
        CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState().As<CBallBowlingProjectile>() : Ref<CBallBowlingProjectile>();
    if (CGameSettings::IsPlayerBatting && flight && flight->RestartBallFromRelease()) EaseInGameTime(1);
}
void GameplayManager::ShowPauseButton(CGameFSM_EGameMode mode) {
    const auto controls = VQ_UIManager::Instance()->GetPage<CNewBowlingControlPage>(Page::BOWLING_CONTROL_PAGE);
    const auto field = controls ? controls->GetCustomFieldingPage() : Ref<CCustomFieldingPage>();
    // the field editor fills the screen, and shows the pause button again when it closes
    if (field && field->Object().IsActiveInScene()) return;
    if (!ModeInfoOf(mode).IsTutorial) Show(Page::PAUSE_BUTTON_PAGE, true);
    if (CGameSettings::m_userPlayedTutorial) Show(MatchPages::ScoreDisplayPage(), true);
}

// Shows the broken stumps in slow motion after the batsman was bowled.
Routine GameplayManager::ShowBrokenWicketInSlowMotion() {
    constexpr float slow = 0.4f, seconds = 0.9f;
    const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler();
    constexpr auto atWicket = CCameraState_StateEvents::CameraFieldingState;
    if (!cameras || !cameras->m_CameraFSM || !cameras->m_CameraFSM->m_DictCameraStates.contains(atWicket)) co_return;
    cameras->ReParent();
    cameras->ChangeStateTo(atWicket);
    // a coach who still waits for the user's stroke would set the game's speed again in each frame
    if (const auto coach = CGameModuleHandler::Instance()->GameAssistModuleHandler(); coach && coach->CanAssist())
        coach->ChangeStateTo(CGameAssistState_StateEvents::AssistNone);
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame() || Time::Scale() != 1) co_return;
    Time::SetScale(slow);
    co_await RealSeconds(seconds);
    if (Time::Scale() == slow) Time::SetScale(1);
}
void GameplayManager::OnStumpsBowledState() {
    const auto hub = CGameModuleHandler::Instance();
    hub->StumpsModuleHandler()->StrikerStumps()->PlayAnimation(CAnimationEnums::StumpsAnimation::Bowled, true);
    hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::BallStumpsBowledState);
    const bool isInNets = CurrentMode().IsPractice, isSafe = CheckNoBallOrFreeBall();
    if (isInNets) {
        CGameSettings::WicketType = CGameSettings::EWicketType::BOWLED;
        Crowd::CheerWicket();
    } else if (isSafe) {
        CGameSettings::TempWicketType = CGameSettings::EWicketType::BOWLED;
        hub->SendStumpingFielderToIdle();
        hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderSlowDownState);
    } else {
        CGameSettings::WicketType = CGameSettings::EWicketType::BOWLED;
        if (const auto striker = hub->GetStriker(); striker && !CGameSettings::ReplayMode) // a replay dismisses nobody
            striker->m_IsBatsmanOut = true;
        hub->StumpsModuleHandler()->Run(SendStrikerOff());
        if (!CGameSettings::ReplayMode) Run(ShowBrokenWicketInSlowMotion());
        if (const auto keepers = hub->WicketKeeperModuleHandler(); keepers && keepers->m_WicketKeeperInstance) {
            auto& keeper = keepers->m_WicketKeeperInstance->Object();
            const Vec3 way = hub->StumpsModuleHandler()->StrikerStumps()->Object().Position() - keeper.Position();
            keeper.SetRotation(LookRotation({way.x, 0, way.z}));
            keepers->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperCelebrationState);
        }
        Crowd::CheerWicket();
    }
    hub->SetGameReadyForReset(false);
}
Routine GameplayManager::SendStrikerOff() {
    co_await Seconds(1);
    const auto hub = CGameModuleHandler::Instance();
    hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::OtherGotRunOut);
    hub->StrikerChangeStateTo(CBatsmanState_StateEvents::Runout);
}

void GameplayManager::OnDirectHitState(bool strikerEnd) {
    const auto hub = CGameModuleHandler::Instance();
    const auto stumps = hub->StumpsModuleHandler();
    hub->WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperRelaxIdleState);
    if (const auto wicket = strikerEnd ? stumps->StrikerStumps() : stumps->NonStrikerStumps())
        wicket->PlayAnimation(CAnimationEnums::StumpsAnimation::DirectHit, strikerEnd);
    hub->CheckIfBatsmanRunOutOrNot(strikerEnd);
    stumps->Run(EndBallAfterDirectHit());
}
Routine GameplayManager::EndBallAfterDirectHit() {
    const auto hub = CGameModuleHandler::Instance();
    if (CGameFSM::S_FSM->IsMultiplayerPeerGame()) // waits until the master's device reports the end of the ball
        co_await Until([hub] { return !hub || hub->m_BallHitByWKOrBowlerOnClientForMultiplayer; });
    if (!hub) co_return;
    hub->SetGameReadyForReset(false);
    hub->StopFieldersLookAtBall();
    hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::BallStumpsDirectHitState);
}
void GameplayManager::PlayBallHitStumpsSound(Vec3 stumps, bool isDirectHit) {
    CGameFSM::S_FSM->PlayIngameEventSounds(isDirectHit ? CSFX_Type::sfx_cricket_inGame_ball_wicket_direct_hit
                                                       : CSFX_Type::sfx_cricket_inGame_ball_wicket_dismantling,
                                           stumps.x, stumps.y, stumps.z);
}

void GameplayManager::BowlingInputDone() {
    const auto hub = CGameModuleHandler::Instance();
    hub->WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperAlertState);
    hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderAlertState);
    if (hub->GetStriker()) hub->StrikerChangeStateTo(CBatsmanState_StateEvents::Alert);
    if (hub->GetNonStriker()) hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::RunAlert);
    hub->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingRunupState);
    if (hub->GetStriker()) hub->LoadBattingAttributesIfTweaked();
}

void GameplayManager::OnWicketkeeperRunState() {
    if (CurrentMode().IsPractice) return; // the wicketkeeper does not field in the nets
    const auto hub = CGameModuleHandler::Instance();
    const auto decision = hub->GetFieldingAIData();
    const auto keepers = hub->WicketKeeperModuleHandler();
    if (!decision || !keepers || !keepers->m_WicketKeeperInstance) return;
    const Vec3 wicket = hub->StumpsModuleHandler()->StrikerStumps()->Object().Position(),
               ball = Normalised(decision->CollisionPoint);
    const float angle = glm::degrees(std::acos(std::clamp(glm::dot(Normalised(wicket), ball), -1.0f, 1.0f)));
    const float across = CGameSettings::m_bBallHit ? hub->m_shot.m_vecDirection.x : ball.x;
    keepers->m_WicketKeeperInstance->SetWicketKeeperAngle();
    using Area = CGameSettings::EWKBallHitArea;
    const bool isLeft = across < 0, isForward = angle >= 125 || (angle <= 45 && CGameSettings::m_vecShotDirection.z < 0);
    CGameSettings::m_eWKBallHitArea = isForward                       ? (isLeft ? Area::FrontLeftArea : Area::FrontRightArea)
                                      : angle <= 45                   ? (isLeft ? Area::BackLeftArea : Area::BackRightArea)
                                      : across >= 0.5f && across <= 1 ? Area::RightSideArea
                                                                      : Area::LeftSideArea;
    keepers->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperRunningState);
}

void GameplayManager::BatsmanSelected(int striker, int nonStriker) {
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    auto& side = *scores->m_UserMatchData;
    const auto& players = side.m_TeamData;
    const auto id = [&](int place) { return players.at(static_cast<size_t>(place))->m_ModelPlayer->m_iID; };
    if (CGameSettings::m_userPlayedTutorial) {
        side.SetCurrentStrikerId(id(striker));
        side.SetCurrentNonStrikerId(id(nonStriker));
        for (const int place : {striker, nonStriker})
            if (players[static_cast<size_t>(place)]->m_BattingIndex == CTeamDataVO::IndexNotYetAssigned)
                side.SetBattingIndex(id(place));
    } else { // in the first lesson the two openers are players who can bat well
        std::vector<int> openers;
        for (const auto& player : players)
            if (const auto type = player->m_ModelPlayer->PlayerType;
                type == CQBModelPlayer::EPlayerType::Batsman || type == CQBModelPlayer::EPlayerType::AllRounder)
                openers.push_back(player->m_ModelPlayer->m_iID);
        if (openers.size() >= 2) {
            side.SetCurrentStrikerId(openers[0]);
            side.SetCurrentNonStrikerId(openers[1]);
        }
    }
    CBowlingModuleHandler::SortTeamByBowlingData(*scores->m_OpponentMatchData);
    BeginInnings(scores->m_OpponentMatchData);
}
Task<> GameplayManager::BeginInnings(std::shared_ptr<CMatchDataVO> bowlingSide) {
    co_await CGameModuleHandler::Instance()->BowlingModuleHandler()->BowlingAI()->GetAIBowlerSelection(bowlingSide);
    CSceneLoadingHandler::Instance()->SwitchToGamePlay();
}

void GameplayManager::ShowCelebrationCutscene() {
    const auto hub = CGameModuleHandler::Instance();
    const auto& side = *CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData;
    // The fielders on the field are the losing side, so they get the looks of the winners.
    if (CGameSettings::IsPlayerBatting) {
        const auto fielders = hub->GetFieldersList();
        for (size_t i = 0; i < fielders.size() && i < side.m_TeamData.size(); ++i) {
            const auto& player = side.m_TeamData[i]->m_ModelPlayer;
            fielders[i]->QBPlayer()->PlayerModelDetail = player->PlayerModelDetail;
            fielders[i]->MakeFielderPlayer(side.m_strDressName, fielders[i]->QBPlayer()->BowlingTier(), true);
        }
    }
    hub->InGameChangeStateTo(Phase::CupceremonyState);
    Show(Page::SCORE_CARD_PAGE, false);
    hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderCupCeremonyState);
    if (const auto cameras = hub->CameraModuleHandler()) cameras->ChangeStateTo(CCameraState_StateEvents::CameraCupCeremonyState);
    // Said only after the ceremony has begun: until then a pressed skip button still silences the commentator.
    Commentary::Say(CGameSoundManager_CommentaryType::tournamentwin);
}

void GameplayManager::SetIsInGameCameraSwitched() {
    CCameraSetting::m_SwitchInGameCamera =
        !CGameSettings::IsPlayerBatting || Preferences::Get("PlayerHasSwitchedInGameCamera", 1) == 1;
}
bool GameplayManager::CheckNoBallOrFreeBall() {
    return CGameSettings::m_EBallType == CGameSettings::EBallType::NO_BALL || CGameSettings::m_bIsFreeHit;
}
void GameplayManager::LoadBowlingMarker() {
    const auto markers = FindAllInScenes<BowlingMarker>();
    NewBowlingMarker = markers.empty() ? Ref<BowlingMarker>() : markers.front();
    bowlingMarkerObject = NewBowlingMarker ? Ref<SceneObject>(&NewBowlingMarker->Object()) : Ref<SceneObject>();
    EnableBowlingMarker(false);
}
void GameplayManager::EnableBowlingMarker(bool enable) {
    if (NewBowlingMarker) NewBowlingMarker->EnableMarker(enable);
}
void GameplayManager::ShowReplay() { CGameModuleHandler::Instance()->ShowReplay(); }
void GameplayManager::SetQueuedRunning() { CGameSettings::m_bQueueContinuousRun = true; }

DESCRIBE(GameplayManager)
