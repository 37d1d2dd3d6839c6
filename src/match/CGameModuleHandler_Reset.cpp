// Ends a ball and returns all players to their positions.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CNewBowlingControlPage.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Shot.h"
#include "data/ResettableVariables.h"
#include "data/SavedMatchVariable.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/WeeklyGoalsManager.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/Overs.h"
#include "match/SavedToss.h"
#include "modes/LiveOpsChallengeManager.h"
#include "multiplayer/CRPCManager.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/UmpireSignals.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/services/Relay.h"
#include "platform/storage/WriteInBackground.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

using Phase = CInGameState_StateEvents;
using EWicketType = CGameSettings::EWicketType;

namespace {
bool IsAnybodyOut() {
    return CGameSettings::WicketType != EWicketType::NOT_OUT && CGameSettings::WicketType != EWicketType::UMPIRE_NOT_OUT;
}
// True while cut-scenes or reviews follow a ball that the score already contains. Late animations or throws, even those of a
// skipped replay, must not end this ball a second time.
bool IsBallAlreadyInScore() {
    const auto phases = CInGameFSM::InGameFSM();
    return phases && (phases->IsCurrentState(Phase::CCutSceneState) || phases->IsCurrentState(Phase::CinematicCutsceneState) ||
                      phases->IsCurrentState(Phase::DRSState));
}
} // namespace

void CGameModuleHandler::SetGameReadyForReset(bool a_StartCoroutine, std::source_location caller) {
    const auto& game = *CGameFSM::S_FSM;
    // A ball that is already in the score has ended. The peer's device is an exception: it may still show the cut-scene of that
    // ball when the master's device has already ended the next one.
    if (IsBallAlreadyInScore() && !game.IsMultiplayerPeerGame()) return;
    if (game.IsMultiplayerGame() && (CGameSettings::IsMatchCompleted || !CGameSettings::IsMultiplayerMatchNotCompleted)) return;
    // The peer's device ends the ball only after the master's device has sent the outcome.
    if (game.IsMultiplayerPeerGame() && !CGameSettings::ReplayMode && !CBeforeResetForNextBall::MarkBallOverOnThisDevice())
        return;
    if (game.IsMultiplayerOnlineGame() && game.IsMultiplayerMasterGame())
        CRPCManager::Send("RPC_SetClientRunOutBool", RelayTarget::Others, true);
    if (!CGameSettings::m_userPlayedTutorial && CGameSettings::isBowlingTutorials) {
        const auto page = VQ_UIManager::Instance()->GetPage<CNewBowlingControlPage>(VQ_UIPage_EUIPageId::BOWLING_CONTROL_PAGE);
        // `TutorialCompleted` calls this function again after the user has read the text
        if (page) return page->TutorialCompleted();
    }
    DebugUtils::Log(std::string("The ball is ended by ") + caller.function_name());
    FieldingModuleHandler()->CancelNonStrikerStumpingInvokes();
    CGameFSM::S_FSM->UnLoadRunningControlPage();
    if (a_StartCoroutine) {
        BallModuleHandler()->Run(DelayResetOfBallBy(0.4f));
    } else if (CGameSettings::ReplayMode) {
        Delay(&BallModuleHandler()->Object(), 1, [this] { AfterReplayCompleted(); });
    } else {
        LastReplayKey = -1;
        if (BallModuleHandler()->Ball()) InGameChangeStateTo(Phase::BeforeResetForNextBall);
    }
    if (game.IsMultiplayerPeerGame()) m_BallHitByWKOrBowlerOnClientForMultiplayer = false;
}
// Ends all delays and routines of fielders, bowler, ball and wickets, and all delays of the hub, so that none of them reaches the
// next ball. What another object starts for one ball, it starts there: `BallModuleHandler()->Run(..)`.
void CGameModuleHandler::EndTimersOfBall() {
    CancelInvokes();
    FieldingModuleHandler()->RevokeAllInvokes();
    WicketKeeperModuleHandler()->RevokeAllInvokes();
    BowlingModuleHandler()->RevokeAllInvokes();
    BallModuleHandler()->RevokeAllInvokes();
    StumpsModuleHandler()->RevokeAllInvokes();
}
Routine CGameModuleHandler::DelayResetOfBallBy(float seconds) {
    co_await Seconds(seconds);
    InGameChangeStateTo(Phase::BeforeResetForNextBall);
}
// Stops the fielders, because their later animations and throws would end the ball a second time.
void CGameModuleHandler::EndBallAfterWinningRun() {
    const auto decision = GetFieldingAIData();
    if (decision && decision->IsGonnaCatchAfterProbability) return; // a catch cancels the run, so the match is not won yet
    if (const auto chosen = decision ? FieldingModuleHandler()->FielderAt(decision->FielderID) : Ref<CFielder>())
        chosen->m_amIFieldingTheBall = false;
    FieldingChangeStateTo(CFieldingState_StateEvents::FielderSlowDownState);
    WicketKeeperModuleHandler()->RevokeAllInvokes();
    WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperRelaxIdleState);
    if (BallModuleHandler()->BallFSM->IsInState(CBallState_StateEvents::Throw))
        BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::InHand);
    // ends the ball one frame later, because the other device must receive the winning run first
    Delay(&BallModuleHandler()->Object(), 0, [this] { SetGameReadyForReset(false); });
}
void CGameModuleHandler::CheckScoreHUDAndShowUmpire() {
    if (CGameSettings::m_bBoundaryHit && CGameSettings::ScoreScored == 4)
        CGameSettings::m_EMajorShot = CGameSettings::EMajorShot::FourHit;
    if (CGameSettings::m_bBoundaryHit && CGameSettings::ScoreScored == 6)
        CGameSettings::m_EMajorShot = CGameSettings::EMajorShot::SixHit;
    SetGameReadyForReset(false);
}

void CGameModuleHandler::PlayRunCommentary() {
    using Line = CGameSoundManager_CommentaryType;
    switch (CGameSettings::ScoreScored) {
    case 0: {
        if (CGameSettings::IsMatchCompleted || CGameSettings::ReplayMode || CGameSettings::FielderCatchMissed) return;
        const auto score = CGameFSM::S_FSM->MatchScoreManager;
        const auto side = score->BowlingSide();
        // In an online match the master's message may have booked this ball already.
        const bool isBooked = CGameFSM::S_FSM->IsMultiplayerOnlineGame() && score->m_NewBallDataAdded;
        const bool isNewOver = side && Overs::IsBetweenOvers(side->m_BallsBowled - isBooked);
        Commentary::Say(isNewOver                                                                        ? Line::firstBall
                        : CGameSettings::IsBowlerSpinner && CGameSoundManager::random.Between(0, 10) > 5 ? Line::aboutSpinner
                                                                                                         : Line::dotball);
        break;
    }
    case 1: Commentary::Say(Line::onerun); break;
    case 2: Commentary::Say(Line::tworun); break;
    default: Commentary::Say(Line::treerun); break;
    }
}

namespace {
// A set-up that appears in the account after this match has begun belongs to another match: the user has paid for it on another
// device.
bool IsOwnSetUpDeleted = false;
const SavedMatchVariable SavedIsOwnSetUpDeleted{"IsSetUpDeleted", IsOwnSetUpDeleted};
// Deletes the saved set-up of the match that has just begun, and uses up a ground that was rented for this match only.
void DeleteSetUpAndConsumeRental() {
    const auto close = [](auto mode) {
        if (CGameSettings::GetData(CGameSettings::GetCheckPointKey(mode)).empty()) return;
        // the saved match must be on disk before its set-up is deleted, because the user may close the game at any time
        WaitForBackgroundWrites();
        const auto point = CGameSettings::GetCheckPointData(mode);
        if (point && !point->m_SelectedStadiumItemID.empty()) CGameSettings::ConsumeInventoryItem(point->m_SelectedStadiumItemID);
        CGameSettings::ResetCheckPointData(mode);
    };
    if (SavedToss::Load()) {
        WaitForBackgroundWrites();
        SavedToss::Delete(CGameSettings::GetMatchFileName());
    }
    if (const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager)
        series->ForgetPaidEntryFee(series->m_CurrentMatchId);
    if (std::exchange(IsOwnSetUpDeleted, true)) return;
    if (const auto* cup = Tournaments::CurrentCup())
        close(cup->Tournament);
    else if (!CurrentMode().MatchSetUpKey.empty()) // a mode without its own key would delete the set-up of a quick match
        close(CurrentMode().Mode);
}
} // namespace

void CGameModuleHandler::ResetGamePlayBall() {
    // If the user paused just as the ball was reset, the pause ends here, because the next ball waits for the user anyway.
    if (auto& game = *CGameFSM::S_FSM; std::exchange(game.PauseGame, false)) {
        if (VQ_UIManager::Instance()) VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::PAUSE_PAGE);
        Time::SetScale(1);
        if (CGameSoundManager::Instance) CGameSoundManager::Instance->SetAudioMute(false);
    }
    EndTimersOfBall();
    CGameSettings::ResumeMatch = false; // a ball has been played since the match was resumed
    OnBeforeBallResetDone();
    // weekly goals come after the match's own goal, which `OnBeforeBallResetDone` has judged
    if (const auto goals = WeeklyGoalsManager::Instance) goals->OnBallResetDone();
    if (!CGameSettings::IsLastBallStateDeadBall) CGameFSM::S_FSM->MatchScoreManager->TestOverComplete();
    // Resets the players and the variables for this ball. The next phase must not begin earlier, because it sets some of these
    // variables again.
    AfterEveryBallWicketKeeperRest();
    AfterEveryBallBowlerRest();
    AfterEveryBall_BallRest();
    AfterEveryBallFielderRest();
    CGameSettings::AfterBall = {}; // if the umpires still saw a review, they would change ends one ball late
    AfterEveryBallUmpireRest();
    AfterEveryBallStumpRest();
    UmpireModuleHandler()->ResetUmpirePosition();
    ResetGameSettingAllVariables();
    AfterEveryBallBatsmanRest();
    SavingLogic();
    DeleteSetUpAndConsumeRental();
    GameplayManager::Instance()->autoTapToContinueOn = true;
    OnBallResetDone();
}

void CGameModuleHandler::AfterEveryBallWicketKeeperRest() {
    const auto keepers = WicketKeeperModuleHandler();
    if (const auto keeper = keepers->m_WicketKeeperInstance) keeper->ResetCounters();
    RemoveWicketKeeperFromFielderList();
    keepers->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperIdleState);
    keepers->CancelMovement();
}
void CGameModuleHandler::AfterEveryBallBowlerRest() {
    RemoveBowlerFromFielderList();
    const auto bowling = BowlingModuleHandler();
    bowling->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
    bowling->m_currentSpeed = 0;
}
void CGameModuleHandler::AfterEveryBall_BallRest() { BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle); }
void CGameModuleHandler::ResetStriker() {
    const auto striker = GetStriker();
    if (!striker) return;
    striker->DisableAllColliders();
    striker->SetAnimatorSpeed(1);
}
void CGameModuleHandler::ResetBatsmen() { // a dismissed batsman is not reset, but walks off
    if (IsAnybodyOut()) return;
    StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    SetDefaultResourceForBatsman();
}
// Resets the batsmen, and then starts the next ball, over or innings, or shows the result.
void CGameModuleHandler::AfterEveryBallBatsmanRest() {
    ResetStriker();
    if (!CGameSettings::IsLastBallStateDeadBall) return MoveToNextBallLogic();
    // a dead ball is bowled again by the same bowler, even if the match is resumed from a save
    MatchScoreManager()->BowlingSide()->isNextBowlerSelected = true;
    if (VQ_UIManager::Instance()) VQ_UIManager::Instance()->HideAllpages();
    CGameFSM::S_FSM->PauseGame = false;
    Time::SetScale(1);
    ResetBatsmen();
    InGameChangeStateTo(CGameSettings::IsPlayerBatting ? Phase::BattingControlState : Phase::BowlingControlState);
}
void CGameModuleHandler::AfterEveryBallFielderRest() {
    const auto fielding = FieldingModuleHandler();
    fielding->CancelNonStrikerStumpingInvokes(); // after a skipped replay a fielder may still run to the stumps
    StopFieldersLookAtBall();
    fielding->CheckForFieldingUpdate();
    fielding->ResetCustomPresetOnPowerPlay();
    ResetFielderPositions();
    FieldingChangeStateTo(CFieldingState_StateEvents::FielderIdleState);
}
void CGameModuleHandler::AfterEveryBallUmpireRest() { UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::Alert, {}); }
void CGameModuleHandler::AfterEveryBallStumpRest() { StumpsModuleHandler()->ResetStumps(); }
void CGameModuleHandler::RemoveBowlerFromFielderList() {
    const auto bowling = BowlingModuleHandler();
    if (!std::exchange(bowling->m_bBowlerFielding, false)) return;
    if (const auto bowler = bowling->Bowler()) FieldingModuleHandler()->RemoveBowlerFromList(bowler->PlayerId());
}

void CGameModuleHandler::ResetGamePlayBall_ReplayState() {
    EndTimersOfBall();
    AfterOverComplete_MoveToNextBallLogic();
    CGameFSM::S_FSM->UnLoadRunningControlPage();
    if (CGameSettings::IsPlayerBatting && !CGameSettings::isMultiplayerMatchWithBot) {
        CGameSettings::m_canBatsmenRun = false;
        InGameChangeStateTo(Phase::BattingControlState);
    }
    ResetGameSettingAllVariables();
    if (const auto cameras = CameraModuleHandler()) cameras->SetCamera();
    AfterEveryBall_BallRest();
}
void CGameModuleHandler::AfterOverComplete_MoveToNextBallLogic() {
    AfterEveryBallWicketKeeperRest();
    AfterEveryBallStumpRest();
    StopFieldersLookAtBall();
    ResetFielderPositions();
    FieldingChangeStateTo(CFieldingState_StateEvents::FielderIdleState);
    ResetStriker();
    ResetBatsmen();
    AfterEveryBallBowlerRest();
}

void CGameModuleHandler::ResetGameSettingAllVariables() {
    BowlingData()->isNoBall = false; // otherwise every later ball would count as a no-ball
    ResettableVariables::ResetForNextBall();
    BatsmanModuleHandler()->m_ProvisionalRuns = 0;
}
