#include "bowling/CBallBowlingProjectile.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CHitRegionInUse.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "modes/CGameAssistModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/Time.h"
#include "platform/physics/Layers.h"
#include "platform/physics/Physics.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/CommentaryManager.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/ReplayRecording.h"
#include "scoring/ScoringEnums.h"

Listeners<float> CBallBowlingProjectile::UpdateBallSlider;

namespace {
bool IsAIBattingOffline() {
    const auto& game = *CGameFSM::S_FSM;
    return AIControl::IsBatting() && CGameModuleHandler::Instance()->GetStriker() &&
           (game.IsOfflineGame() || game.IsMultiplayerOfflineGame());
}
void PlaySoundAtStriker(CSFX_Type sound) {
    const Vec3 place = CGameModuleHandler::Instance()->GetBatsmanPosition();
    CGameFSM::S_FSM->PlayIngameEventSounds(sound, place.x, place.y, place.z);
}
} // namespace

void CBallBowlingProjectile::OnEnter() {
    CBallState::OnEnter();
    const auto hub = CGameModuleHandler::Instance();
    const auto ball = GetBall();
    randomLocalRotationDirection = Random::Shared().Direction();
    if (CGameSettings::IsPlayerBatting && !CGameSettings::m_userPlayedTutorial) doOnceTutorial = true;
    if (const auto stumps = hub->StumpsModuleHandler(); stumps && stumps->StrikerStumps())
        m_stumpZ = stumps->StrikerStumps()->Object().Position().z;
    ball->m_bBallHitAIDirection = ball->m_bBallHitAI = false;
    m_CheckForBallMissed = true;
    m_bBodyHitOnce = m_IsBallHitGround = m_bShotAnimationTriggered = IsFullTossCommentScheduled = false;
    m_bCheckForWide = m_IsWKActivated = true;
    LoadDeliveryPath();
    ball->m_rigidBody->HasGravity = false;
    ball->m_rigidBody->SetKinematic(true);
    ball->m_collider->SetEnabled(true);
    CGameSettings::NetsModeBoundryType = {}; // clears the result of the previous shot
    CGameSettings::m_TimeForDelivery = Time::SinceSceneLoad();
    CGameSettings::isBowlingProjectileUpdating = true;
    if (const auto bowler = hub->BowlingModuleHandler()->Bowler(); bowler && bowler->m_Animator && bowler->m_Animator->State())
        m_BowlerAtRelease = {bowler->BowlerPosition(), bowler->m_Animator->State()->Name, bowler->m_Animator->Progress()};
    if (const auto coach = hub->GameAssistModuleHandler(); coach && coach->CanAssist()) ball->EnableCircle();
    Balls()->EnableShadow();
    if (IsAIBattingOffline()) ScheduleAIShot();
}

void CBallBowlingProjectile::LoadDeliveryPath() {
    m_TempBallPositionsDicstionary.clear();
    m_enumerator = 0;
    if (const auto replayed = CMatchData::ReplayedBall()) {
        LoadReplayedBallPath(*replayed);
        return;
    }
    if (const auto path = CGameModuleHandler::Instance()->BowlingModuleHandler()->GetBowlingTrajectoryPointsList())
        for (const auto& [z, point] : *path) m_TempBallPositionsDicstionary.push_back(point.m_position);
}
void CBallBowlingProjectile::LoadReplayedBallPath(const CBallDataVO& ball) {
    if (ball.m_bouncePos && GameplayManager::Instance()->bowlingMarkerObject)
        GameplayManager::Instance()->bowlingMarkerObject->SetPosition(
            {ball.m_bouncePos->m_Position_X, ball.m_bouncePos->m_Position_Y, ball.m_bouncePos->m_Position_Z});
    if (ball.m_lstOfPoints)
        for (const auto& point : *ball.m_lstOfPoints)
            m_TempBallPositionsDicstionary.emplace_back(point.m_positionX, point.m_positionY, point.m_positionZ);
    if (!CGameSettings::IsDRSReplay()) Time::SetScale(0.35f);
    if (ball.BallCanBeHit) m_CheckForBallMissed = false;
    if (ball.m_Wicket == CGameSettings::EWicketType::LBW || ball.BallHitTheBatsman) m_CheckForBallLBW_Replay = true;
}

// The AI's shot starts early enough for the bat to meet the ball. If the ball arrives before the animation can reach the contact,
// the animation is played faster.
void CBallBowlingProjectile::ScheduleAIShot() {
    const auto hub = CGameModuleHandler::Instance();
    hub->InitiateBattingAIShots();
    GetBall()->m_bBallHitAIDirection = true;
    const float stroke = static_cast<float>(CGameFSM::S_FSM->GetUpdatedBatsmanHitFrameNumber()) / 30;
    const float arrival = hub->GetBallPointInTrajectoryForZ(CGameSettings::m_ShotWorldContactPoint.z).m_time;
    m_BallTravelTime = arrival - stroke;
    const auto replayed = CMatchData::ReplayedBall();
    m_BallHitTime = replayed ? replayed->m_BallHitTime : hub->BatsmanModuleHandler()->GetAIBatsmanShotTiming();
    CGameSettings::m_BatsmanAnimationTargetSpeed = m_BallTravelTime < 0 && arrival > 0 ? stroke / arrival : 1;
}

void CBallBowlingProjectile::FixGameUpdate(float a_fDeltaTime) {
    CBallState::FixGameUpdate(a_fDeltaTime);
    if (!CGameSettings::isBowlingProjectileUpdating) return;
    const auto ball = GetBall();
    if (m_enumerator < m_TempBallPositionsDicstionary.size()) {
        if (m_enumerator == 0) ReplayRecording::OnFlightBegins();
        const Vec3 point = m_TempBallPositionsDicstionary[m_enumerator++];
        if (!m_CheckForBallMissed) randomLocalRotationDirection = Normalised(point - ball->Object().Position());
        ball->Object().SetPosition(point);
        if (!CGameSettings::m_StopBallOnRegion) UpdateBallSlider(point.z);
        if (!m_IsBallHitGround) PlayBounceSound(point);
        constexpr float turns = 1440; // spin of the ball in degrees a second, for display only
        ball->Object().SetLocalRotation(ball->Object().LocalRotation() *
                                        FromEuler(randomLocalRotationDirection * a_fDeltaTime * turns));
    }
    if (!m_bShotAnimationTriggered && IsAIBattingOffline() && (m_BallHitTime -= a_fDeltaTime) <= 0) {
        m_bShotAnimationTriggered = true;
        ball->PlayShotInitiated();
    }
    const auto keepers = CGameModuleHandler::Instance()->WicketKeeperModuleHandler();
    if (m_IsWKActivated && keepers && keepers->m_WicketKeeperInstance) {
        m_IsWKActivated = false;
        keepers->InitiateWicketkeeping();
    }
}
bool CBallBowlingProjectile::RestartBallFromRelease() {
    const auto ball = GetBall();
    const bool isStruck = CGameSettings::TimingFeedback != CGameSettings::ETimingFeedback::None;
    if (CGameSettings::ReplayMode || isStruck || m_TempBallPositionsDicstionary.empty() ||
        ball->Object().Position().z >= CHitRegionInUse::Instance().m_RegionPerfect.m_ZMax)
        return false;
    m_enumerator = 0;
    m_IsBallHitGround = false;
    const Vec3 hand = m_TempBallPositionsDicstionary.front();
    ball->Object().SetPosition(hand);
    UpdateBallSlider(hand.z);
    const auto hub = CGameModuleHandler::Instance();
    if (const auto bowler = hub->BowlingModuleHandler()->Bowler(); bowler && bowler->m_Animator) {
        // In shares of the clip's length. The clip continues just after the release, because its event at the release would bowl
        // the ball again.
        constexpr float after = 0.001f;
        bowler->SetBowlerPosition(m_BowlerAtRelease.Place);
        bowler->m_Animator->Play(m_BowlerAtRelease.Action, m_BowlerAtRelease.Progress + after);
    }
    // back to waiting, because the wicketkeeper may already have reached for the ball
    if (const auto keepers = hub->WicketKeeperModuleHandler())
        keepers->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperAlertState);
    m_IsWKActivated = true;
    // resets the coach's hint that it is time to tap
    if (const auto coach = hub->GameAssistModuleHandler()) coach->FixGameUpdate(0);
    return true;
}

// There is no replay commentary for stumpings, nor for boundaries that the bat did not hit.
static std::optional<CGameSoundManager_CommentaryType> ReplayCommentaryFor(const CBallDataVO& ball) {
    using enum CGameSoundManager_CommentaryType;
    switch (CGameSettings::ReplayFor) {
    case EReplayFor::CATCHOUT: return caught;
    case EReplayFor::BOWLED: return bowled;
    case EReplayFor::LBW: return lbw;
    case EReplayFor::RUNOUT: return runout;
    case EReplayFor::BOUNDARY:
        if (CMatchScoreManager::IsBallHitByBatsman(ball))
            return ball.m_BoundaryRunType == QB::BOUNDARY_RUN_TYPE::SIX ? six : four;
        break;
    case EReplayFor::STUMPING:
    case EReplayFor::NONE: break;
    }
    return {};
}
static void CommentOnReplay() {
    // the commentary would reveal the third umpire's decision too early
    if (CGameSettings::AfterBall.About == CGameSettings::UmpireDecision::RunOut) return;
    const auto replayed = CMatchData::ReplayedBall();
    const auto words = replayed ? ReplayCommentaryFor(*replayed) : std::nullopt;
    if (const auto speaker = words ? Commentary::Manager() : Ref<CommentaryManager>()) speaker->PlayReplayCommentary(*words);
}
void CBallBowlingProjectile::PlayBounceSound(Vec3 place) {
    const auto sounds = CGameSoundManager::Instance;
    if (place.y <= CGameSettings::m_ballRadius) {
        m_IsBallHitGround = true;
        if (!sounds) return;
        sounds->PlaySound(CBowlingModuleHandler::IsFastBowler(CGameSettings::CurrentBowlerType)
                              ? CSFX_Type::sfx_cricket_inGame_ball_hit_pitch_fast_bowler
                              : CSFX_Type::sfx_cricket_inGame_ball_hit_pitch_01,
                          place);
        if (CGameSettings::ReplayMode) CommentOnReplay();
    } else if (CGameSettings::ReplayMode && !IsFullTossCommentScheduled &&
               CGameSettings::CurrentBallPitchingRegion == CGameSettings::eBallPitchingRegion::Full_Toss) {
        IsFullTossCommentScheduled = true;
        if (!CGameFSM::S_FSM->SkipButtonPress) Invoke(&CBallBowlingProjectile::PlayReplayCommentaryOfFullToss, 1);
    }
}
void CBallBowlingProjectile::PlayReplayCommentaryOfFullToss() {
    const auto bowler = CBowlingFSM::Instance() ? CBowlingFSM::Instance()->m_currentState : Ref<CBowlingState>();
    const bool isOver = bowler && bowler->m_stateEvent == CBowlingState_EStateEvents::BowlingIdleState;
    // The commentary is dropped once the replay is over, because it would seem to describe the next ball.
    if (CGameFSM::S_FSM->SkipButtonPress || isOver || !CGameSettings::ReplayMode) return;
    CommentOnReplay();
}

// In a new user's first match the delivery pauses until the tutorial has shown how to play the shot.
bool CBallBowlingProjectile::PauseForTutorial() {
    if (CGameSettings::m_userPlayedTutorial || !CGameSettings::IsPlayerBatting || !doOnceTutorial) return false;
    pauseTutorialCounter += Time::Delta();
    if (pauseTutorialCounter <= 0.1f) return true;
    doOnceTutorial = false;
    auto& play = *GameplayManager::Instance();
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    (scores && scores->GetTotalBalls() == 1 ? play.bowlingStoppedForLoftedShotTutorial
                                            : play.bowlingStoppedForGroundedShotTutorial) = true;
    if (const auto pages = VQ_UIManager::Instance())
        if (const auto controls = pages->GetPage<CNewBattingControlPage>(VQ_UIPage_EUIPageId::BATTING_CONTROL_PAGE))
            controls->EnableStrokeButton();
    Time::SetScale(0);
    return true;
}
void CBallBowlingProjectile::GameUpdate(float a_fDeltaTime) {
    CBallState::GameUpdate(a_fDeltaTime);
    if (PauseForTutorial()) return;
    const auto ball = GetBall();
    const auto hub = CGameModuleHandler::Instance();
    if (isBallBatHit_Cheat()) {
        hub->InGameChangeStateTo(CInGameState_StateEvents::Idle);
        if (m_fsm->m_currentState == this) {
            CGameSettings::m_bIsShotHit = true;
            ball->PlayShot(ball->Object().Position());
        }
        Balls()->BallHit();
        return;
    }
    const float z = ball->Object().Position().z;
    if (m_bCheckForWide && z > m_stumpZ && CGameFSM::S_FSM->HasAuthority()) {
        m_bCheckForWide = false;
        Balls()->CheckIfWideBall(ball->Object().Position(), hub->GetBatsmanPosition(),
                                 hub->GetBallPointInTrajectoryForZ(m_stumpZ).m_position);
        if (CGameSettings::m_EBallType == CGameSettings::EBallType::WIDE_BALL && CGameSoundManager::Instance)
            CGameSoundManager::Instance->PlayCrowdSound(CSFX_Type::sfx_Stadium_India_Crowd_Cheer_catch_drop1, false);
        CheckForResetForNets();
    }
    if (m_CheckForBallLBW_Replay && z > hub->GetBatsmanPosition().z) {
        m_CheckForBallLBW_Replay = false;
        OnPadHit();
        hub->CheckForLBW();
        CheckForResetForNets();
        PlaySoundAtStriker(CSFX_Type::sfx_cricket_inGame_ball_hit_batsman_01);
    }
    if (m_CheckForBallMissed && z > m_stumpZ + 0.6f && !CGameSettings::m_bBallHit) {
        ball->DisableCircle();
        m_CheckForBallMissed = false;
        hub->BatsmanModuleHandler()->StrikeNotPlayedTheShotAndMissed();
    }
}

void CBallBowlingProjectile::OnPadHit() {
    DebugUtils::Log("ON PAD HIT>>>> CHECKING FOR LBW : CGameSettings.BallCanBeHit : " +
                    std::to_string(CGameSettings::BallCanBeHit) + " Ball Hit : " + std::to_string(CGameSettings::m_bBallHit));
    m_bBodyHitOnce = true;
    if (CGameSettings::BallAndShotInSameRegion) return;
    const auto replayed = CMatchData::ReplayedBall();
    CGameSettings::TimingFeedback = replayed ? replayed->replayTimingFeedback : CGameSettings::ETimingFeedback::Missed;
}
void CBallBowlingProjectile::TriggerEnter(Collider& other) {
    // in an online match only the master's device tests what the ball hits
    if (CGameFSM::S_FSM->IsMultiplayerPeerGame()) return;
    const int layer = other.Object().Layer;
    m_bBatHitOnce = layer == LayerNumber("Bat");
    if (layer != LayerNumber("Body") || CGameSettings::BallCanBeHit || m_bBodyHitOnce) return;
    OnPadHit();
    if (!CGameSettings::m_bBallHit) {
        CGameModuleHandler::Instance()->CheckForLBW();
        if (Balls()->BallFSM->IsInState(StateEvents::BallBodyHit)) {
            // The ball moves half a metre in each step, and may be behind the leg by now. It must fall in front of the pad.
            constexpr float pad = 0.12f; // metres from the middle of the leg
            auto& ball = GetBall()->Object();
            const Vec3 now = ball.Position(), before = GetBall()->m_vecPreviousPosition;
            const float share = (other.Object().Position().z - pad - before.z) / std::max(now.z - before.z, 0.01f);
            ball.SetPosition(Lerp(before, now, std::clamp(share, 0.0f, 1.0f)));
        }
        PlaySoundAtStriker(CSFX_Type::sfx_cricket_inGame_ball_hit_batsman_pad);
    }
    CheckForResetForNets();
}
void CBallBowlingProjectile::CheckForResetForNets() {
    if (CurrentMode().IsPractice) CGameModuleHandler::Instance()->SetGameReadyForReset(false);
}
bool CBallBowlingProjectile::isBallBatHit_Cheat() {
    if (!CDebugSettings::IsOn(&CDebugSettings::UseOnceForFieldingCheat)) return false;
    const float z = GetBall()->Object().Position().z;
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    if (z >= -1 && striker) striker->PlayAnimation(CAnimationEnums::BatsmanAnimation::H2_FrontFoot_StraightShot_Loft, true);
    return z >= 6;
}

void CBallBowlingProjectile::OnExit() {
    const auto ball = GetBall();
    if (ball && ball->Object().Position().z > m_stumpZ && !CGameSettings::ReplayMode && CGameFSM::S_FSM->HasAuthority()) {
        // Checked once more, because nobody calls a wide while a late stroke is under way. Now it has missed.
        CGameSettings::BallCanBeHit = false;
        const auto hub = CGameModuleHandler::Instance();
        const Vec3 atStumps = hub->GetBallPointInTrajectoryForZ(m_stumpZ).m_position;
        Balls()->CheckIfWideBall(atStumps, hub->GetBatsmanPosition(), atStumps);
    }
    CGameSettings::isBowlingProjectileUpdating = false;
    GameplayManager::Instance()->EnableBowlingMarker(false);
    Balls()->DisableShadow();
    if (ball) {
        ball->DisableCircle();
        ball->m_rigidBody->SetKinematic(false);
        ball->m_collider->SetEnabled(true);
    }
    m_BallTravelTime = 0;
    m_TempBallPositionsDicstionary.clear();
    m_CheckForBallMissed = m_CheckForBallLBW_Replay = false;
    CBallState::OnExit();
}
void CBallBowlingProjectile::Initialize() { m_stateEvent = StateEvents::BowlingProjectile; }

DESCRIBE(CBallBowlingProjectile)
