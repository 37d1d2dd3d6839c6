#include "officials/CCutSceneModuleHandler.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/CurrentPlayers.h"
#include "match/Overs.h"
#include "match/SkipAhead.h"
#include "modes/LiveOpsChallengeManager.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CCinematicCutsceneState.h"
#include "officials/CFadeEffect.h"
#include "officials/UmpireSignals.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/Commentary.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Shot = CutSceneState;

namespace {
constexpr float CutSceneTimeout = 30; // seconds after which play continues, even if a cut-scene has not reported its end

enum class Role { None, Batsman, Bowler, Fielder, Wicketkeeper };
enum Participants { Striker = 1, NonStriker = 2, Bowler = 4, Keeper = 8, Fielders = 16, Umpires = 32, OwnCamera = 64 };
struct CutScenePlan {
    Shot CutScene;
    Role MainCharacterRole;
    int Players;
    float Seconds; // how long the cut-scene lasts: until the character has finished the animation or has left the picture
};
constexpr CutScenePlan CutScenePlans[]{
    {Shot::BallhitNorunStrikerFocus, Role::Batsman, Striker | OwnCamera, 3.8f},
    {Shot::BallhitNorunBowlerreaction, Role::Bowler, Bowler | OwnCamera, 4},
    {Shot::BallhitNorunWkreaction, Role::Wicketkeeper, Keeper | OwnCamera, 3.5f},
    {Shot::BallhitNorunFielderreaction, Role::Fielder, Fielders, 2.7f},
    {Shot::BowlerreactionSix, Role::Bowler, Bowler, 2.5f},
    {Shot::StrikerhitSix, Role::Batsman, Striker | OwnCamera, 3.8f},
    {Shot::BowlerreactionFour, Role::Bowler, Bowler, 2.5f},
    {Shot::StrikerhitFour, Role::Batsman, Striker | OwnCamera, 3.8f},
    {Shot::BowledBowlerFocus, Role::Bowler, Bowler | OwnCamera, 1.8f},
    {Shot::BallcancelStriker, Role::Batsman, Striker | OwnCamera, 3.8f},
    {Shot::BallnotHitBatsmanFocus, Role::Batsman, Striker | OwnCamera, 3.2f},
    {Shot::BallnotHitBowlerFocus, Role::Bowler, Bowler | OwnCamera, 4.2f},
    {Shot::BowlerdisappointmentForFieldercatchmiss, Role::Bowler, Bowler | OwnCamera, 2.6f},
    {Shot::BowlerdisappointmentForNoball, Role::Bowler, Bowler | OwnCamera, 2.6f},
    {Shot::DefenseShotBatsmanFocus, Role::Batsman, Striker | OwnCamera, 3.6f},
    {Shot::FirstInningsEnded, Role::None, Striker | NonStriker | Umpires | Fielders | OwnCamera, 5},
    {Shot::BattingTeamWins, Role::None, Striker | NonStriker | Fielders | OwnCamera, 5},
    {Shot::FieldingTeamWins, Role::None, Striker | Fielders | OwnCamera, 5},
    {Shot::BowlerOverEnds, Role::Bowler, Bowler | OwnCamera, 4.2f},
    {Shot::BatsmanSendingBowlerBack, Role::Batsman, Striker | OwnCamera, 2},
    {Shot::BowlerSendBack, Role::Bowler, Bowler | OwnCamera, 2.6f},
    {Shot::DayEnded, Role::None, Striker | NonStriker | Umpires | Fielders | OwnCamera, 5},
};
// True if the next batsman or bowler must be chosen now. The page for this opens at once, and a transition would cover it.
bool IsPlayerSelectionNext() {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    return score.ISWicketOnLastBall() ||
           (S::m_EBallType == S::EBallType::NORMAL_BALL && Overs::IsBetweenOvers(score.GetTotalBalls()));
}
template <class T> const T* RandomElement(const std::vector<T>& list) {
    return list.empty() ? nullptr : &list[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(list.size())))];
}
} // namespace

void CCutSceneModuleHandler::OnEnter() {
    CInGameState::OnEnter();
    CancelInvokes();
    StopCutSceneSteps();
    const auto pages = VQ_UIManager::Instance();
    pages->HidePage(Page::BATTING_PRECISION_TIMER_PAGE);
    pages->HidePage(Page::PAUSE_BUTTON_PAGE);
    S::m_canBatsmenRun = false;
    if (S::DisableCutscenes()) {
        OnExit();
        if (S::IsMultiplayer() && !IsPlayerSelectionNext()) PlayPopUpTransition(false);
        return;
    }
    DecideTheCutSceneType();
    std::erase_if(arrayOfCutScenesToExecute, [this](Shot shot) { return !ProbabilityCalculator(shot); });
    if (arrayOfCutScenesToExecute.empty() || SkipAhead::IsSkippingFollowingScenes())
        return OnExit(); // nothing to show, so no transition is needed
    Invoke(&CCutSceneModuleHandler::OnTimeout, CutSceneTimeout);
    if (arrayOfCutScenesToExecute.front() != Shot::BowlerOverEnds || S::IsPlayerBatting) return PlayPopUpTransition(true);
    // no transition: the user comes from the page where the bowler is chosen, and would see the field between the page and the
    // transition
    StartCutSceneExecution();
    // fades in only now, because the characters took their positions while the screen was dark
    if (CFadeEffect::Instance) CFadeEffect::Instance->FadeIn(0.5f);
}

void CCutSceneModuleHandler::DecideTheCutSceneType() {
    auto& shots = arrayOfCutScenesToExecute;
    shots.clear();
    const auto& game = *CGameFSM::S_FSM;
    const auto& score = *game.MatchScoreManager;
    if (const auto series = game.m_CurrentLiveOpsChallengeManager; series && series->m_WinningTeamForCutscene != Shot::None) {
        shots = {series->m_WinningTeamForCutscene};
        S::IsSecondInningsEnded = S::IsFirstInningsEnded = false;
        return;
    }
    if (S::IsSecondInningsEnded) {
        const int total = score.GetTotalScore(), target = score.GetTargetScore();
        if (total == target) return;
        shots = {total > target ? Shot::BattingTeamWins : Shot::FieldingTeamWins};
    }
    const auto bowling = score.BowlingSide();
    if (bowling && bowling->m_BallsBowled >= Overs::MaxBallsPerInnings()) {
        DebugUtils::Log("Skipping Generic cutscenes for Innings End Cutscene");
        return shots.clear();
    }
    if (std::exchange(S::OverCompleteCutsceneEnded, false)) {
        shots = {Shot::BowlerOverEnds};
        return;
    }
    m_CurrentCutSceneState = Shot::None;
    if (CurrentMode().IsPractice) return;
    switch (S::m_EBallType) {
    case S::EBallType::NORMAL_BALL: return ChooseCutSceneAfterNormalBall();
    case S::EBallType::NO_BALL: ChooseCutSceneAfterBoundary(); return;
    case S::EBallType::DEAD_BALL: shots = {Shot::BallcancelStriker}; return;
    case S::EBallType::WIDE_BALL: return;
    }
}
bool CCutSceneModuleHandler::ChooseCutSceneAfterBoundary() {
    const bool isSix = S::m_EMajorShot == S::EMajorShot::SixHit;
    if (GameModuleHandler()->GetStrikerFSMCurrentState() != CBatsmanState_StateEvents::ShotHit ||
        S::m_EMajorShot == S::EMajorShot::None)
        return false;
    // no cut-scene, because the cinematic for the milestone follows, in which the batsman raises the bat
    if (CCinematicCutsceneState::HasReachedMilestone()) return true;
    switch (Random::Shared().Between(0, 3)) {
    case 0: arrayOfCutScenesToExecute = {isSix ? Shot::StrikerhitSix : Shot::StrikerhitFour}; break;
    case 1: arrayOfCutScenesToExecute = {isSix ? Shot::BowlerreactionSix : Shot::BowlerreactionFour}; break;
    default: arrayOfCutScenesToExecute = {Shot::BatsmanSendingBowlerBack, Shot::BowlerSendBack};
    }
    return true;
}
void CCutSceneModuleHandler::ChooseCutSceneAfterNormalBall() {
    auto& shots = arrayOfCutScenesToExecute;
    if (ChooseCutSceneAfterBoundary()) return;
    const bool isDot = S::ScoreScored == 0 && S::WicketType == S::EWicketType::NOT_OUT;
    if (isDot && std::exchange(S::PlayCutsceneforDefenseShots, false)) {
        shots = {Shot::DefenseShotBatsmanFocus};
        return;
    }
    if (isDot && S::m_bBallHit) {
        const auto bowler = GameModuleHandler()->BowlingModuleHandler()->Bowler();
        const auto player = bowler ? bowler->QBPlayer() : nullptr;
        const bool isRightArmed =
            player && player->PlayerModelDetail && player->PlayerModelDetail->BowlingHand == CPlayerModel::EPlayerHandness::Right;
        switch (Random::Shared().Between(0, 4)) {
        case 0: shots = {Shot::BallhitNorunStrikerFocus}; break;
        case 1:
            if (isRightArmed) shots = {Shot::BallhitNorunBowlerreaction};
            break;
        case 2: shots = {Shot::BallhitNorunFielderreaction}; break;
        default:
            if (!GameModuleHandler()->FieldingModuleHandler()->IsWicketKeeperFielding()) shots = {Shot::BallhitNorunWkreaction};
        }
    } else if (isDot && !std::exchange(S::m_BallnotHitOverEndCheck, false)) {
        shots = {Shot::BallnotHitBowlerFocus};
    }
    if ((S::ScoreScored > 0 || (isDot && S::m_bBallHit)) && std::exchange(S::FielderCatchMissed, false))
        shots = {Shot::BowlerdisappointmentForFieldercatchmiss};
    if (!S::m_bIsFreeHit && S::WicketType == S::EWicketType::BOWLED) shots = {Shot::BowledBowlerFocus};
}

// A transition covers the screen between play and the first cut-scene.
void CCutSceneModuleHandler::PlayPopUpTransition(bool isFollowedByShots) {
    m_arrayOfStepsToExecute = {std::make_shared<EventPopup>(
        CNewIngameEventPopups_eInGamePopUp::SceneTransition,
        [](auto) { VQ_UIManager::Instance()->HidePage(Page::INGAME_EVENT_POPUPS_PAGE); },
        [self = Ref(this)](auto) {
            if (self) --self->m_StepsRemaingToDo;
        })};
    RunCutSceneSteps(StartPopUpExecution(isFollowedByShots));
}
void CCutSceneModuleHandler::RunCutSceneSteps(Routine steps) {
    // `running` is empty if the steps have already ended. The next cut-scene may then have started, and its reference must not be
    // overwritten.
    if (const auto running = Run(std::move(steps))) StartExecutionReference = running;
}
Routine CCutSceneModuleHandler::StartPopUpExecution(bool isFollowedByShots) {
    co_await ExecuteSteps(m_arrayOfStepsToExecute, m_StepsRemaingToDo);
    if (isFollowedByShots) StartCutSceneExecution();
}
Routine CCutSceneModuleHandler::StartCutScene() {
    co_await ExecuteSteps(m_arrayOfStepsToExecute, m_StepsRemaingToDo);
    ++m_currentCutSceneIndex;
    StartCutSceneExecution();
}
void CCutSceneModuleHandler::StartDelay(float seconds) { DelayExecutionReference = Run(DelayHandler(seconds)); }
Routine CCutSceneModuleHandler::DelayHandler(float seconds) {
    co_await Seconds(seconds);
    --m_StepsRemaingToDo;
}

void CCutSceneModuleHandler::StartCutSceneExecution() {
    const auto next = static_cast<size_t>(m_currentCutSceneIndex);
    if (CurrentMode().IsTutorial || next >= arrayOfCutScenesToExecute.size()) return OnExit();
    const Shot shot = m_CurrentCutSceneState = S::currentExecutingcutscene = arrayOfCutScenesToExecute[next];
    using enum CutSceneState;
    if (shot != BallhitNorunFielderreaction && shot != FirstInningsEnded && shot != BattingTeamWins && shot != FieldingTeamWins &&
        shot != DayEnded)
        // called first, because it sets the animation of all fielders; the main character gets another one afterwards
        PlayFieldersTimepassAnimation();
    SetSequenceToExecute(shot);
    if (m_arrayOfStepsToExecute.empty()) return OnExit();
    RunCutSceneSteps(StartCutScene());
}
bool CCutSceneModuleHandler::ProbabilityCalculator(Shot shot) const {
    const auto sequence = std::ranges::find(cutSceneSequences, shot, &CutSceneSequence::cutSceneState);
    if (sequence != cutSceneSequences.end()) S::probabilityofPlayingCutScene = sequence->probabilityofPlayingCutScene;
    return S::probabilityofPlayingCutScene >= static_cast<float>(Random::Shared().Between(1, 100));
}
Ref<SceneObject> CCutSceneModuleHandler::MainCharacter(Shot shot) {
    const auto plan = std::ranges::find(CutScenePlans, shot, &CutScenePlan::CutScene);
    const auto who = plan == std::end(CutScenePlans) ? Role::None : plan->MainCharacterRole;
    const auto of = [](const auto& person) { return person ? Ref<SceneObject>(&person->Object()) : Ref<SceneObject>(); };
    return who == Role::Batsman        ? of(CGameModuleHandler::Instance()->GetStriker())
           : who == Role::Bowler       ? of(CurrentBowler())
           : who == Role::Wicketkeeper ? of(CurrentWicketKeeper())
                                       : Ref<SceneObject>();
}
void CCutSceneModuleHandler::PlayFieldersTimepassAnimation() {
    CGameModuleHandler::Instance()->FieldingModuleHandler()->ChangeStateTo(CFieldingState_StateEvents::FielderCutSceneState);
}

void CCutSceneModuleHandler::SetSequenceToExecute(Shot shot) {
    m_arrayOfStepsToExecute.clear();
    const auto plan = std::ranges::find(CutScenePlans, shot, &CutScenePlan::CutScene);
    if (plan == std::end(CutScenePlans) || (shot == Shot::StrikerhitSix && S::m_bStrikerARunCompleted)) return;
    if (plan->MainCharacterRole != Role::None) SetSequenceParameters(shot);
    const auto hub = GameModuleHandler();
    using Batsman = CBatsmanState_StateEvents;
    if (plan->Players & Striker) hub->BatsmanModuleHandler()->ChangeState(Batsman::StrikerCutSceneState, {});
    if (plan->Players & NonStriker) hub->NonStrikerChangeStateTo(Batsman::StrikerCutSceneState);
    if (plan->Players & Bowler)
        hub->BowlingModuleHandler()->m_BowlerFSM->ChangeStateTo(CBowlingState_EStateEvents::BowlerCutSceneState);
    if (plan->Players & Keeper)
        hub->WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperCutSceneState);
    if (plan->Players & Umpires) hub->UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::CutScene);
    if (plan->Players & Fielders) PlayFieldersTimepassAnimation();
    if (plan->Players & OwnCamera && hub->CameraModuleHandler()) hub->CameraModuleHandler()->SetCameraForCutScene();
    m_arrayOfStepsToExecute = {std::make_shared<DelayedStep>(plan->Seconds, [self = Ref(this)](float seconds) {
        if (self) self->StartDelay(seconds);
    })};
}
void CCutSceneModuleHandler::SetSequenceParameters(Shot shot) {
    const auto sequence = std::ranges::find(cutSceneSequences, shot, &CutSceneSequence::cutSceneState);
    if (sequence == cutSceneSequences.end()) return;
    const auto& choices = sequence->cutSceneAnimations;
    switch (std::ranges::find(CutScenePlans, shot, &CutScenePlan::CutScene)->MainCharacterRole) {
    case Role::None: return;
    case Role::Batsman:
        if (const auto* choice = RandomElement(choices.batsmanAnimations)) {
            S::strikerAnimations = choice->batsmanAnimations;
            AssignCameraValues(choice->cameraSettings);
        }
        return;
    case Role::Bowler:
        if (const auto* choice = RandomElement(choices.bowlerAnimations)) {
            S::bowlerAnimations = choice->bowlerAnimations;
            AssignCameraValues(choice->cameraSettings);
        }
        return;
    case Role::Fielder:
        if (const auto* choice = RandomElement(choices.fielderAnimations)) {
            S::fielderAnimations = choice->fielderAnimations;
            AssignCameraValues(choice->cameraSettings);
        }
        return;
    case Role::Wicketkeeper:
        if (const auto* choice = RandomElement(choices.wicketKeeperAnimations)) {
            S::wicketkeeperAnimations = choice->wicketkeeperAnimations;
            AssignCameraValues(choice->cameraSettings);
        }
    }
}
void CCutSceneModuleHandler::AssignCameraValues(const CutSceneCameraSettings& camera) {
    S::cameraPositionStartAt = camera.cameraPositionStartAt;
    S::cameraRotationStartAt = camera.cameraRotationStartAt;
    S::cameraStartAtFOV = camera.cameraStartAtFOV;
    S::cameraPositionEndAt = camera.cameraPositionEndAt;
    S::cameraRotationEndAt = camera.cameraRotationEndAt;
    S::cameraEndAtFOV = camera.cameraEndAtFOV;
    S::cameraTransitiontime = camera.cameraTransitiontime;
}

void CCutSceneModuleHandler::StopCutSceneSteps() {
    Stop(std::exchange(StartExecutionReference, {}));
    Stop(std::exchange(DelayExecutionReference, {}));
}
void CCutSceneModuleHandler::SkipButtonCalled() {
    Commentary::Stop();
    OnExit();
}
void CCutSceneModuleHandler::OnTimeout() {
    DebugUtils::Warning("a cut-scene has not ended by itself");
    OnExit();
}
// Called at the end of the last cut-scene, too. The state machine then leaves this phase and calls OnExit once more.
void CCutSceneModuleHandler::OnExit() {
    CancelInvokes();
    StopCutSceneSteps(); // a transition that ends late would otherwise end the next cut-scene
    m_arrayOfStepsToExecute.clear();
    arrayOfCutScenesToExecute.clear();
    S::CutSceneStateExecuted = true;
    m_currentCutSceneIndex = 0;
    const auto hub = GameModuleHandler();
    const auto shown = std::exchange(m_CurrentCutSceneState, Shot::None);
    if (shown == Shot::DefenseShotBatsmanFocus) {
        if (const auto partner = hub->GetNonStriker())
            partner->PlayAnimation(CAnimationEnums::BatsmanAnimation::batsman_non_striker_alert, false);
    } else if (shown == Shot::FirstInningsEnded || shown == Shot::DayEnded) {
        hub->UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::Alert);
        hub->UmpireModuleHandler()->ResetUmpirePosition();
    }
    CInGameState::OnExit();
}
void CCutSceneModuleHandler::Initialize() { m_stateEvent = StateEvents::CCutSceneState; }

DESCRIBE(CutSceneCameraSettings, cameraPositionStartAt, cameraRotationStartAt, cameraStartAtFOV, cameraPositionEndAt,
         cameraRotationEndAt, cameraEndAtFOV, cameraTransitiontime)
DESCRIBE(BatsmanCutSceneAnimation, cameraSettings, batsmanAnimations)
DESCRIBE(BowlerCutSceneAnimation, cameraSettings, bowlerAnimations)
DESCRIBE(FielderCutSceneAnimation, cameraSettings, fielderAnimations)
DESCRIBE(WicketKeeperCutSceneAnimation, cameraSettings, wicketkeeperAnimations)
DESCRIBE(CutSceneAnimations, batsmanAnimations, bowlerAnimations, fielderAnimations, wicketKeeperAnimations)
DESCRIBE(CutSceneSequence, cutSceneState, probabilityofPlayingCutScene, cutSceneAnimations)
DESCRIBE(CCutSceneModuleHandler, cutSceneSequences)
