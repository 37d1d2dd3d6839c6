#include "batting/NonStrikerStates.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CGameSoundManager.h"

using enum CAnimationEnums::BatsmanAnimation;
namespace S = CGameSettings;

void CNonStrikerNone::Initialize() {
    CNonStrikerState::Initialize();
    m_stateEvent = StateEvents::None;
}
void CNonStrikerNone::OnEnter() { GameFSM()->OnNonStrikerNoneStateInitialization(); }

void CNonStrikerIdle::Initialize() {
    CNonStrikerState::Initialize();
    m_stateEvent = StateEvents::Idle;
}
void CNonStrikerIdle::OnEnter() { GameFSM()->OnNonStrikerIdleStateInitialization(); }

void CNonStrikerRunAlert::Initialize() {
    CNonStrikerState::Initialize();
    m_stateEvent = StateEvents::RunAlert;
}
void CNonStrikerRunAlert::OnEnter() { GameFSM()->OnNonStrikerRunAlertStateInitialization(); }

void CNonStrikerReturnToCreaseState::Initialize() {
    CNonStrikerState::Initialize();
    m_stateEvent = StateEvents::ReturnToCrease;
}
void CNonStrikerReturnToCreaseState::OnEnter() { GameFSM()->OnNonStrikerRunReturnToCreaseStateInitialization(); }

void CNonStrikerReadyToRunState::Initialize() {
    CNonStrikerState::Initialize();
    m_stateEvent = StateEvents::ReadyToRun;
}
void CNonStrikerReadyToRunState::OnEnter() { GameFSM()->OnNonStrikerRunReadyToRunStateInitialization(); }
void CNonStrikerReadyToRunState::GameUpdate(float) {
    using enum CBallState_StateEvents;
    const auto ball = GameFSM()->GetBallFSMCurrentState();
    if (ball != FielderInHand && ball != WicketKeeperInHandState && ball != BallBodyHit && ball != BallStumpsDirectHitState &&
        ball != BallStumpsBowledState)
        return;
    const auto striker = GameModuleHandler()->GetStriker();
    const auto sounds = CGameSoundManager::Instance;
    const bool isTooLate = ball == BallStumpsDirectHitState || ball == BallStumpsBowledState;
    if (sounds && striker && !isTooLate && CGameSoundManager::random.Between(0, 10) < 4)
        sounds->PlayPlayerVocal(CSFX_Type::sfx_player_vo_batter_wait, striker->Object().Position());
    GameFSM()->NonStrikerChangeStateTo(StateEvents::ReturnToCrease);
}

void CNonStrikerCutSceneState::Initialize() {
    CNonStrikerState::Initialize();
    m_stateEvent = StateEvents::StrikerCutSceneState;
}
void CNonStrikerCutSceneState::OnEnter() {
    const auto batsman = NonStriker();
    if (!batsman) return;
    if (S::IsDRSCutscene()) {
        VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::INGAME_SCORE_HUD_PAGE);
        Run(PlayReviewDiscussion({0, 0, -4.15f}));
        return;
    }
    switch (S::currentExecutingcutscene) {
    case CutSceneState::FirstInningsEnded:
    case CutSceneState::DayEnded:
        MoveToSceneMarker("NonStrikerInningsendTransform", false);
        return batsman->PlayAnimation(batsman_walk, false);
    case CutSceneState::BattingTeamWins:
        GameModuleHandler()->BatsmanModuleHandler()->MoveBatToHand(batsman, batsman->m_RightHandBone);
        MoveToSceneMarker("BattingteamWinNonStrikerTransform", true);
        return batsman->PlayAnimation(batsman_celebration2, false);
    default: return;
    }
}
void CNonStrikerCutSceneState::OnExit() {
    const auto batsman = NonStriker();
    if (!batsman) return;
    for (const auto animation : {batsman_walk, batsman_celebration1, batsman_celebration2})
        batsman->ResetAnimatorBoolean(animation);
}

DESCRIBE(CNonStrikerNone)
DESCRIBE(CNonStrikerIdle)
DESCRIBE(CNonStrikerRunAlert)
DESCRIBE(CNonStrikerReadyToRunState)
DESCRIBE(CNonStrikerReturnToCreaseState)
DESCRIBE(CNonStrikerCutSceneState)
