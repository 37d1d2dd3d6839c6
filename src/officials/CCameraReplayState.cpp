#include "officials/CCameraReplayState.h"
#include "batting/CBatsman.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsFSM.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Running.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "match/CurrentPlayers.h"
#include "officials/BallFraming.h"
#include "officials/BattingGround.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/ReplayRecording.h"
#include "scoring/ScoringEnums.h"

namespace S = CGameSettings;
using BallState = CBallState_StateEvents;

namespace {
constexpr float NarrowestFieldOfView = 5; // degrees; narrow enough to recognise a fielder who picks up the ball at the boundary
// A boundary's replay cuts to the next camera once the ball is this many metres from the middle of the ground.
constexpr float BallDistanceForSecondCut = 28;
// time scales of a run-out's replay: while a fielder runs for the ball, and for the last metres of the throw
constexpr float ReplayChaseTimeScale = 2, ReplayThrowTimeScale = 0.35f;
// game seconds for which the replay stays on the striker after the contact; the user sees them in slow motion
constexpr float SecondsOnStrikerAfterContact = 0.15f;
bool IsBallInState(BallState state) { return CGameFSM::S_FSM->GetBallFSMCurrentState() == state; }
// For a slow bowler the wicketkeeper stands close behind the stumps, and would hide the stumps from this view.
bool DoesKeeperHideStumps(const CCameraProperties& view) {
    const auto keeper = CurrentWicketKeeper();
    return keeper && keeper->Object().Position().z < view.Position.z;
}
bool IsDirectHit() {
    const auto hub = CGameModuleHandler::Instance();
    const auto hits = [](const auto& machine, CStumpsState_StateEvents event) {
        return machine && machine->m_currentStumpsState && machine->m_currentStumpsState->m_stateEvent == event;
    };
    const auto stumps = hub->StumpsModuleHandler();
    return stumps && (hits(stumps->m_StumpsStrikerFSM, CStumpsState_StateEvents::StrikerDirectHitState) ||
                      hits(stumps->m_StumpsNonStrikerFSM, CStumpsState_StateEvents::NonStrikerDirectHitState));
}
} // namespace

void CCameraReplayState::OnEnter() {
    CCameraState::OnEnter();
    const auto hub = CGameModuleHandler::Instance();
    const auto balls = hub->BallModuleHandler();
    Ball = balls && balls->Ball() ? Ref<SceneObject>(&balls->Ball()->Object()) : Ref<SceneObject>();
    Bowler = hub->BowlingModuleHandler()->Bowler();
    Lastballdata = hub->m_matchdata ? hub->m_matchdata->GetLastBallData() : nullptr;
    State = GameState::None;
    IsCameraAtCatcher = IsCameraAtWicket = false;
    SecondsSinceStroke = 0;
    Run(SetCameraToStart());
    if (CFadeEffect::Instance) CFadeEffect::Instance->FadeIn(1);
}
Vec3 CCameraReplayState::BallPosition() const { return Ball ? ReplayRecording::BallPosition(*Ball) : Vec3(0); }
float CCameraReplayState::BowlerToCreaseDistance() const { return Bowler ? std::abs(Bowler->Object().Position().z + 9) : 0; }
// waits until the delivery has been set up again
Routine CCameraReplayState::SetCameraToStart() {
    co_await Until([] {
        const auto machine = CBowlingFSM::Instance();
        return machine && machine->m_currentState &&
               machine->m_currentState->m_stateEvent == CBowlingState_EStateEvents::BowlingIdleState;
    });
    State = GameState::RunUp;
    BowlerDistanceToCrease = BowlerToCreaseDistance();
    if (!Ball || !Bowler) co_return;
    const auto type = Bowler->QBPlayer()->m_PlayerBowlerType;
    using enum CQBModelPlayer_EBowlerType;
    CurrentCP = type == Fast_RH || type == Fast_LH         ? LFaster
                : type == OffSpin_RH || type == OffSpin_LH ? LOffSpin
                                                           : LLegSpin_MidPace;
    SetProperties(CurrentCP);
}

void CCameraReplayState::FixGameUpdate(float a_fDeltaTime) {
    CCameraState::FixGameUpdate(a_fDeltaTime);
    switch (State) {
    case GameState::None: break;
    case GameState::RunUp: FollowRunUp(); break;
    case GameState::BallThrowing:
        fTimer += a_fDeltaTime;
        if (fTimer < 0.1f || S::ReplayFor == EReplayFor::NONE) break;
        SetReplayCamera(S::ReplayFor);
        fTimer = 0;
        State = GameState::UpdateReplayCamera;
        break;
    case GameState::UpdateReplayCamera:
        if (S::ReplayFor == EReplayFor::STUMPING || S::ReplayFor == EReplayFor::BOWLED) break;
        if (S::ReplayFor == EReplayFor::BOUNDARY && !IsWicketCamSwitched && IsSecondCutDue(a_fDeltaTime)) {
            CutToFieldCamera(true);
            if (DoesReplayStartAtStumps && VirtualCamera && Focus) VirtualCamera->Target = Focus;
            ShouldCameraAimImmediately = true;
        }
        if (S::ReplayFor == EReplayFor::RUNOUT) FollowRunOut(a_fDeltaTime);
        if (S::ReplayFor == EReplayFor::CATCHOUT) CutToCatcherIfDue(a_fDeltaTime);
        if (const auto striker = CGameModuleHandler::Instance()->GetStriker();
            striker && CameraRef && S::ReplayFor == EReplayFor::LBW)
            // hides the bowler, who would stand between the camera and the striker
            Bystanders.Hide(*CameraRef, {&striker->Object()}, -1);
        if (Focus && VirtualCamera && VirtualCamera->Target == Focus) {
            MoveCameraAwayFromBall();
            AimAndZoomAtBall(std::exchange(ShouldCameraAimImmediately, false) ? 1 : a_fDeltaTime);
        }
        StopFollowingAtBoundary();
        break;
    case GameState::FinishUpdating:
        if (VirtualCamera) {
            auto& follower = VirtualCamera->Object();
            follower.SetRotation(Slerp(follower.Rotation(), LastCameraRotation, 0.002f));
        }
        break;
    }
}
// true when it is time to cut from the first camera, which shows the stumps or the stroke, to a camera in the field
bool CCameraReplayState::IsSecondCutDue(float seconds) {
    if (!IsBallInState(BallState::BowlingProjectile)) SecondsSinceStroke += seconds;
    return DoesReplayStartAtStumps ? SecondsSinceStroke >= SecondsOnStrikerAfterContact
                                   : glm::length(BallPosition()) >= BallDistanceForSecondCut;
}
void CCameraReplayState::FollowRunUp() {
    // after a run-out the bowler still stands at the wicket when the replay begins
    if (CBowlingFSM::Instance()->IsInState(CBowlingState_EStateEvents::BowlingIdleState))
        BowlerDistanceToCrease = BowlerToCreaseDistance();
    if (CameraRef && Bowler) {
        const float done =
            BowlerDistanceToCrease > 0
                ? std::clamp((BowlerDistanceToCrease - BowlerToCreaseDistance()) / BowlerDistanceToCrease, 0.0f, 1.0f)
                : 1;
        CameraRef->Object().SetPosition(Slerp(CurrentCP.Position, LBowlingCrease.Position, done));
        CameraRef->Object().SetRotation(Slerp(FromEuler(CurrentCP.Rotation), FromEuler(LBowlingCrease.Rotation), done));
        CameraRef->FieldOfView = SmoothStep(CurrentCP.FOV, LBowlingCrease.FOV, done);
    }
    if (!IsBallInState(BallState::BowlingProjectile)) return;
    State = GameState::BallThrowing;
    fTimer = 0;
}
void CCameraReplayState::AimAndZoomAtBall(float seconds) {
    const auto framing = BallFraming::Compute(VirtualCamera->Object().Position(), BallPosition(), NarrowestFieldOfView);
    // Starts from the main camera's rotation, so that the picture does not jump when `VirtualCamera` turns towards its target.
    if (CameraRef) VirtualCamera->Object().SetRotation(CameraRef->Object().Rotation());
    VirtualCamera->FieldOfView += (framing.FieldOfView - VirtualCamera->FieldOfView) * std::min(1.0f, 4 * seconds);
    Focus->SetPosition(framing.Target);
}
// moves the camera away from a ball that comes near, because it would only show grass or sky
void CCameraReplayState::MoveCameraAwayFromBall() {
    constexpr float behind = 38, height = 6, aside = 35; // all in metres, except `aside`, which is in degrees
    // a view that has only just been chosen needs more room, or the ball would reach it within a few frames
    const float near = ShouldCameraAimImmediately ? 45 : 28;
    auto& eye = VirtualCamera->Object();
    const Vec3 ball = VectorUtils::OnGround(BallPosition()), striker(0, 0, 9);
    if (glm::distance(VectorUtils::OnGround(eye.Position()), ball) > near || glm::distance(ball, striker) < 1) return;
    eye.SetPosition(Vec3(0, height, 0) - behind * (FromEuler({0, aside, 0}) * Normalised(ball - striker)));
    ShouldCameraAimImmediately = true;
}
// True for a catch by the wicketkeeper or a fielder beside him: a single view shows both the edge and the catch.
bool CCameraReplayState::IsCaughtBehindWicket() const {
    // In metres: the catch must be between `wicket` and `farthest` behind the middle of the pitch, and at most `aside` to the
    // side.
    constexpr float wicket = 10, farthest = 24, aside = 4;
    const auto decision = CGameModuleHandler::Instance()->GetFieldingAIData();
    if (S::ReplayFor != EReplayFor::CATCHOUT || !decision) return false;
    const Vec3 place = decision->CollisionPoint;
    return place.z > wicket && place.z < farthest && std::abs(place.x) < aside;
}
// Shows the catch from in front of the fielder, not from behind.
void CCameraReplayState::CutToCatcherIfDue(float deltaTime) {
    // The view changes `ahead` seconds before the catch. The camera is `away` metres from the fielder, `aside` degrees to the
    // side and `eyes` metres above the ground. Catches within `farthest` metres of the striker keep the old view.
    constexpr float ahead = 0.8f, away = 6.5f, aside = 25, eyes = 1.5f, farthest = 20;
    const auto decision = CGameModuleHandler::Instance()->GetFieldingAIData();
    if (!Ball || !VirtualCamera) return;
    const float speed =
        glm::distance(BallPosition(), std::exchange(PreviousBallPosition, BallPosition())) / std::max(deltaTime, 0.001f);
    if (IsCameraAtCatcher || !decision || !IsBallInState(BallState::ThirdProjectile)) return;
    const Vec3 catcher = VectorUtils::OnGround(decision->CollisionPoint), striker(0, 0, 9);
    if (glm::distance(catcher, striker) < farthest) return; // a fielder near the wicket can already be seen well
    if (glm::distance(BallPosition(), decision->CollisionPoint) > speed * ahead) return;
    IsCameraAtCatcher = true;
    VirtualCamera->Target = {};
    const Vec3 place = catcher + away * (FromEuler({0, aside, 0}) * Normalised(striker - catcher)) + Vec3(0, eyes, 0);
    SetVirtualCameraView({place, ToEuler(LookRotation(catcher + Vec3(0, eyes, 0) - place)), 34});
}
void CCameraReplayState::StopFollowingAtBoundary() {
    if (glm::length(BallPosition()) < S::m_BoundaryCheck || !VirtualCamera) return;
    LastCameraRotation = LookRotation(BallPosition() - VirtualCamera->Object().Position());
    VirtualCamera->Target = {}; // without a target the camera only turns slowly to LastCameraRotation
    State = GameState::FinishUpdating;
}

void CCameraReplayState::SetVirtualCameraView(const CCameraProperties& view) {
    VirtualCamera->Object().SetPosition(view.Position);
    VirtualCamera->Object().SetRotation(FromEuler(view.Rotation));
    VirtualCamera->FieldOfView = view.FOV;
}
// Cuts to one of the cameras for the part of the ground that the ball goes to. For a boundary down the ground, the first cut is
// to the view in front of the stumps.
void CCameraReplayState::CutToFieldCamera(bool isSecondCut) {
    const auto hub = CGameModuleHandler::Instance();
    const auto decision = hub->GetFieldingAIData();
    const auto division = BattingGround::Instance && decision
                              ? BattingGround::Instance->GetGroundDivisionByBallPosition(decision->CollisionPoint)
                              : GroundDivision::StraightDrive;
    using enum GroundDivision;
    if (isSecondCut) {
        IsWicketCamSwitched = true;
    } else if (S::ReplayFor == EReplayFor::BOUNDARY &&
               (division == StraightDrive || division == OffDrive || division == OnDrive)) {
        IsWicketCamSwitched = false;
        DoesReplayStartAtStumps = true;
        return SetVirtualCameraView(InFrontOfStumps);
    }
    const auto sector = hub->CameraModuleHandler()->GetReplayCameraByGroundDivision(division);
    if (!sector || sector->Options.empty()) return;
    const int count = static_cast<int>(sector->Options.size());
    int key = Random::Shared().Between(0, count);
    if (!isSecondCut) { // a second replay of the same ball uses another camera, if there is one
        if (key == hub->LastReplayKey) key = (key + 1) % count;
        hub->LastReplayKey = key;
    }
    const auto option = sector->Options.find(std::to_string(key));
    if (option == sector->Options.end() || option->second.Sequence.empty()) return;
    const auto& view = option->second.Sequence.front();
    SetVirtualCameraView({view.Position, view.Rotation, view.FOV_Start});
}

void CCameraReplayState::SetReplayCamera(EReplayFor what) {
    if (!VirtualCamera) return;
    VirtualCamera->Target = Ball;
    VirtualCamera->SetEnabled(true);
    if (const auto driver = CameraRef ? CameraRef->Object().Get<CameraDriver>() : Ref<CameraDriver>()) driver->SetEnabled(true);
    const auto isHeads = [] { return Random::Shared().Between(0, 2) == 0; };
    switch (what) {
    case EReplayFor::STUMPING: return SetVirtualCameraView(Stumping);
    case EReplayFor::BOWLED:
        VirtualCamera->Target = {}; // the camera follows no target, because the stumps must stay in the picture
        if (DoesKeeperHideStumps(BackOfStumps) || !isHeads()) return SetVirtualCameraView(Bowled);
        IsWicketCamSwitched = false;
        return SetVirtualCameraView(BackOfStumps);
    case EReplayFor::CATCHOUT:
    case EReplayFor::BOUNDARY:
        DoesReplayStartAtStumps = false;
        if (IsCaughtBehindWicket()) {
            VirtualCamera->Target = {};
            // The camera stands between the two paths on which the batsmen run.
            return SetVirtualCameraView({{1.2f, 2.4f, -1.5f}, {5, -6, 0}, 30});
        }
        CutToFieldCamera(false);
        if (!Focus) return;
        if (DoesReplayStartAtStumps) { // the camera stays on the stroke, and does not follow the ball down the pitch
            VirtualCamera->Target = {};
            return;
        }
        VirtualCamera->Target = Focus;
        return AimAndZoomAtBall(1);
    case EReplayFor::LBW: VirtualCamera->Target = {}; return SetVirtualCameraView(LBW);
    case EReplayFor::RUNOUT: // first shows the stroke and the fielding that led to the run-out
        ChooseRunOutEnd(isHeads());
        Time::SetScale(1);
        if (!Focus) return CutToWicket();
        CutToFieldCamera(false);
        VirtualCamera->Target = Focus;
        return AimAndZoomAtBall(1);
    case EReplayFor::NONE: return;
    }
}
void CCameraReplayState::ChooseRunOutEnd(bool isFromRight) {
    using enum CGameSettings_EFielderThrowAtEnd;
    const auto end = Lastballdata ? Lastballdata->m_eThrowAt : WicketkeeperInHand;
    RunOutAtStrikerEnd = end == WicketkeeperInHand || end == StrikerEndDirectHit;
    const auto stumps = CGameModuleHandler::Instance()->StumpsModuleHandler();
    const auto wicket = RunOutAtStrikerEnd ? stumps->StrikerStumps() : stumps->NonStrikerStumps();
    RunoutStumps = wicket ? Ref<SceneObject>(&wicket->Object()) : Ref<SceneObject>();
    CurrentACP = RunOutAtStrikerEnd ? (isFromRight ? CameraAtStrikerEnd_Right : CameraAtStrikerEnd)
                                    : (isFromRight ? CameraAtNonStrikerEnd_Right : CameraAtNonStrikerEnd);
}
void CCameraReplayState::CutToWicket() {
    IsCameraAtWicket = true;
    Time::SetScale(1);
    IsRunoutCameraAnimating = false;
    VirtualCamera->Target = {};
    VirtualCamera->SetEnabled(false);
    if (!CameraRef || CurrentACP.Positions.size() < 3) return;
    CameraRef->Object().SetPosition(CurrentACP.Positions[1]);
    CameraRef->Object().SetRotation(LookRotation(RunOutBailsPosition() - CurrentACP.Positions[1]));
    CameraRef->FieldOfView = CurrentACP.FOV_StartAt;
}
// True when the ball is about to reach the stumps, thrown or in a fielder's hand: the camera then cuts to the stumps.
bool CCameraReplayState::IsBallAboutToReachStumps(float seconds) {
    // `ahead`: seconds before a throw arrives; `near`: metres from a fielder with the ball to the stumps
    constexpr float ahead = 0.5f, near = 5;
    if (!Ball || !RunoutStumps) return true;
    const float speed =
        glm::distance(BallPosition(), std::exchange(PreviousBallPosition, BallPosition())) / std::max(seconds, 0.001f);
    const float away = glm::distance(BallPosition(), RunoutStumps->Position());
    if (IsBallInState(BallState::Throw)) return away < speed * ahead;
    return away < near && (IsBallInState(BallState::FielderInHand) || IsBallInState(BallState::WicketKeeperInHandState));
}
Vec3 CCameraReplayState::RunOutBailsPosition() const {
    constexpr Vec3 bails(0, 0.8f, 0);
    return (RunOutAtStrikerEnd ? S::m_StrikerEndCreasePosition : S::m_NonStrikerEndCreasePosition) + bails;
}

// Time stops just before the throw reaches the stumps, while the camera flies past the stumps. Then the replay continues slowly
// until the ball hits the stumps.
void CCameraReplayState::FollowRunOut(float deltaTime) {
    if (!IsCameraAtWicket) {
        if (IsDirectHit() || IsBallAboutToReachStumps(deltaTime)) return CutToWicket();
        SecondsSinceStroke += IsBallInState(BallState::ThirdProjectile) ? deltaTime : 0;
        const bool isHeld = IsBallInState(BallState::FielderInHand) || IsBallInState(BallState::WicketKeeperInHandState) ||
                            IsBallInState(BallState::Throw);
        const float scale = SecondsSinceStroke > 1 && !isHeld ? ReplayChaseTimeScale : 1;
        if (Time::Scale() != scale) Time::SetScale(scale);
        return;
    }
    if (IsDirectHit()) {
        constexpr float seen = 0.4f; // real seconds for which the user sees the broken stumps in slow motion
        fTimer += Time::RealDelta();
        if (Time::Scale() != 1 && fTimer >= seen) Time::SetScale(1);
        return;
    }
    if (IsRunoutCameraAnimating || !IsBallInState(BallState::Throw) || !RunoutStumps || !Ball || !CameraRef ||
        glm::length(BallPosition() - RunoutStumps->Position()) >= TimeFreezeDistFromBallToWicket)
        return;
    IsRunoutCameraAnimating = true;
    Time::SetScale(0);
    const auto& way = CurrentACP.Positions;
    if (way.size() > 3)
        TweenPath(&CameraRef->Object(), {way.begin() + 1, way.end() - 1}, CurrentACP.AnimationInTime)
            .Eased(Ease::InQuad)
            .UsingClock(Clock::Real);
    Run(AnimateCamera());
}
Routine CCameraReplayState::AnimateCamera() {
    Vec3 look = CameraRef->Object().Rotation() * Vec3(0, 0, 1);
    for (float timer = 0; timer < CurrentACP.AnimationInTime;) {
        timer += Time::RealDelta();
        look = Slerp(look, Normalised(RunOutBailsPosition() - CameraRef->Object().Position()), 0.08f);
        CameraRef->Object().SetRotation(LookRotation(look));
        CameraRef->FieldOfView = SmoothStep(CurrentACP.FOV_StartAt, CurrentACP.FOV_EndAt, timer / CurrentACP.AnimationInTime);
        co_await NextFrame();
    }
    Time::SetScale(ReplayThrowTimeScale);
    co_await RealSeconds(3); // if the throw misses, the replay returns to normal speed after three seconds
    if (Time::Scale() == ReplayThrowTimeScale) Time::SetScale(1);
}
void CCameraReplayState::OnExit() {
    CCameraState::OnExit();
    Bystanders.ShowHiddenPeople();
    StopRoutines();
    if (VirtualCamera) VirtualCamera->SetEnabled(false);
    S::ReplayFor = EReplayFor::NONE;
}

DESCRIBE(AnimateCameraProperties, Positions, FOV_StartAt, FOV_EndAt, AnimationInTime)
DESCRIBE(CCameraReplayState, LBowlingCrease, LLegSpin_MidPace, LOffSpin, LFaster, Bowled, BackOfStumps, LBW, Stumping,
         InFrontOfStumps, Focus, CameraAtStrikerEnd, CameraAtStrikerEnd_Right, CameraAtNonStrikerEnd, CameraAtNonStrikerEnd_Right,
         VirtualCamera, TimeFreezeDistFromBallToWicket)
