#include "bowling/BallSight.h"
#include "batting/CBatsman.h"
#include "bowling/BallPath.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CWicketKeeper.h"
#include "flow/CGameFSM.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/CurrentPlayers.h"
#include "platform/animation/Animator.h"
#include "platform/application/FramePacing.h"
#include "platform/core/Describe.h"
#include "platform/core/StepInterpolation.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"
#include "scoring/ReplayRecording.h"

namespace S = CGameSettings;
using State = CBallState_StateEvents;

float BallSight::CurrentBallWidth = RealBallWidth;

static bool IsHeld(State state) {
    return state == State::Idle || state == State::InHand || state == State::FielderInHand ||
           state == State::WicketKeeperInHandState;
}
void BallSight::FixedUpdate() {
    const auto states = CBallFSM::Instance();
    // the position of a held ball would be slow to compute, because the holder moves
    if (!states || !states->CurrentState() || IsHeld(states->CurrentState()->m_stateEvent)) return;
    const Vec3 place = Object().Parent()->Position();
    Velocity = (place - std::exchange(PositionInLastStep, place)) / Time::FixedStep;
}
void BallSight::LateUpdate() {
    const auto states = CBallFSM::Instance();
    const auto skin = Object().Get<Renderer>();
    const auto ball = Object().Parent();
    const auto camera = Camera::Main();
    if (!states || !states->CurrentState() || !skin || !ball || !camera) return;
    const auto state = states->CurrentState()->m_stateEvent;
    const bool isHeld = IsHeld(state);
    const int before = std::exchange(PreviousState, static_cast<int>(state));
    if (const auto hub = CGameModuleHandler::Instance(); before != static_cast<int>(state))
        if (const auto balls = hub ? hub->BallModuleHandler() : Ref<CBallModuleHandler>())
            isHeld ? balls->DisableShadow() : balls->EnableShadow();
    // the recording that a replay shows contains what these functions did live
    if (!ReplayRecording::IsShown()) {
        if (state == State::BowlingProjectile || state == State::ThirdProjectile)
            DrawBallAtBat(*ball, state == State::ThirdProjectile);
        if (!isHeld) DrawBallOnWayToCatcher(*ball, state == State::BowlingProjectile);
    }
    constexpr double justTaken = 0.3; // seconds; later the ball moves with the hand
    if (!isHeld) LastFlightTime = Time::Now();
    if (Time::Now() - LastFlightTime < justTaken) KeepBallFromLeaping(*ball);
    float least = 0;
    if (!isHeld) { // a held ball keeps its real size; its position would also be slow to compute, because the holder moves
        const float away = glm::distance(ball->Position(), camera->Object().Position());
        least = LeastPart * 2 * away * std::tan(glm::radians(camera->FieldOfView) / 2);
    }
    CurrentBallWidth = std::max(RealBallWidth, least);
    const bool isLarger = CurrentBallWidth > RealBallWidth * 1.02f;
    skin->SetEnabled(isLarger);
    Object().SetLocalScale(Vec3(CurrentBallWidth / RealBallWidth));
    if (isLarger) { // the enlarged ball is raised, so that it lies on the grass and does not sink into it
        Vec3 place = ball->Position();
        place.y = std::max(place.y, (CurrentBallWidth + RimPart * least) / 2);
        Object().SetPosition(place);
    } else {
        Object().SetLocalPosition(Vec3(0));
    }
    if (const auto own = ball->Get<Renderer>()) {
        own->SetEnabled(!isLarger); // the real ball would be hidden inside the enlarged one
        if (isLarger && !own->Materials.empty()) skin->Materials = own->Materials;
    }
    if (Rim && Rim->IsActive() == isHeld) Rim->SetActive(!isHeld);
    // keeps the rim equally thin on the screen for a near and a far ball
    if (Rim) Rim->SetLocalScale(Vec3(1 + RimPart * least / CurrentBallWidth));
    if (const auto trail = ball->Get<Trail>()) trail->Width = CurrentBallWidth * 0.8f;
}

// True if the stroke will miss, because the ball has passed the stumps when the bat comes down in so many seconds, or is a wide.
static bool WillMiss(CGameModuleHandler& hub, Vec3 ball, float seconds) {
    const auto atStumps = hub.GetBallPointInTrajectoryForZ(hub.StumpsModuleHandler()->StrikerStumps()->Object().Position().z);
    if (seconds > atStumps.m_time - hub.GetBallPointInTrajectoryForZ(ball.z).m_time) return true;
    return AIControl::IsBatting() && !CGameFSM::S_FSM->IsMultiplayerOnlineGame() && S::m_EBallType != S::EBallType::NO_BALL &&
           hub.BallModuleHandler()->IsWideBallByPosition(ball, hub.GetBatsmanPosition(), atStumps.m_position);
}
void BallSight::DrawBallAtBat(SceneObject& ball, bool isHit) {
    constexpr float before = 0.05f, after = 0.1f; // seconds before and after the contact in which the ball is drawn at the bat
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub ? hub->GetStriker() : Ref<CBatsman>();
    if (!striker) return;
    // the bat of a late stroke comes down after the ball has reached the place where they should have met
    const auto ahead =
        striker->SecondsToContact() && striker->m_Animator ? striker->m_Animator->TimeUntilEvent("BallInBatZone") : std::nullopt;
    if (ahead) IsMissForeseen = WillMiss(*hub, ball.Position(), *ahead);
    const float since = static_cast<float>(Time::Now() - striker->m_ShotPlayedTime);
    // true from the contact that the user sees; in an online match the ball only changes its state a little later
    const bool hasMet = striker->ShotPlayed && S::BallCanBeHit && !S::m_GoingToBeWideBall;
    if (!isHit && (IsMissForeseen || (!ahead && !hasMet))) {
        constexpr float near = 4; // metres
        if (glm::distance(ball.Position(), striker->Object().Position()) > near) return;
        const ScopedInterpolation asDrawn;
        return Pass.TurnBatAside(*striker, ball.Position());
    }
    const float share = isHit ? 1 - since / after : ahead ? 1 - *ahead / before : 1;
    if (share <= 0) return;
    if (std::exchange(LastBatContactTime, striker->m_ShotPlayedTime) != striker->m_ShotPlayedTime || ahead)
        ContactPosition = striker->SweetSpot();
    BlendDrawnPosition(ball, ContactPosition - (ahead ? Velocity * std::max(*ahead, 0.0f) : Vec3(0)), SmoothStep(0, 1, share));
}

// The catcher's clip takes the ball at a fixed moment, when the ball may still be a metre or two away from the hand. So its path
// is bent, and it arrives there in time.
void BallSight::DrawBallOnWayToCatcher(SceneObject& ball, bool isBowled) {
    constexpr float longest = 0.3f; // seconds before the catch
    constexpr float reach = 4;      // metres from the hand, beyond which he will not catch it
    const float before = std::exchange(SecondsOfBending, 0.0f);
    const auto hub = CGameModuleHandler::Instance();
    if (!hub) return;
    auto catchers = isBowled ? std::vector<Ref<CFielder>>() : hub->GetFieldersList();
    if (const auto keeper = CurrentWicketKeeper()) catchers.push_back(keeper);
    if (const auto bowler = CurrentBowler(); bowler && !isBowled) catchers.push_back(bowler);
    for (const auto& man : catchers) {
        const auto coming = man ? man->FindComingCatch() : std::nullopt;
        if (!coming || coming->Seconds > longest) continue;
        if (isBowled && ball.Position().z < hub->StumpsModuleHandler()->StrikerStumps()->Object().Position().z)
            return; // the bat may still hit it
        const Vec3 velocity = coming->IsPickedUp ? Vec3(Velocity.x, 0, Velocity.z) : Velocity;
        const Vec3 place = coming->Hand->Position() - velocity * coming->Seconds;
        if (glm::distance(place, ball.Position()) > reach) continue;
        SecondsOfBending = std::max(before, coming->Seconds);
        return BlendDrawnPosition(ball, place, SmoothStep(1, 0, coming->Seconds / std::max(SecondsOfBending, 0.001f)));
    }
}

// Whatever the ball is drawn towards, its way from one picture to the next grows by less than half a metre.
void BallSight::KeepBallFromLeaping(SceneObject& ball) {
    constexpr float most = 0.4f, farthest = 5; // metres; a ball that is further away was brought back for the next delivery
    if (std::exchange(DrawnFrames, DrawnFrameCount()) != DrawnFrameCount()) LastPicture = ThisPicture;
    Vec3 place;
    {
        const ScopedInterpolation asDrawn;
        place = ball.Position();
    }
    const float seconds = static_cast<float>(Time::Now() - LastPicture.Time);
    const bool isNewFlight = seconds > 0.15f; // it may begin at any speed
    const float way = glm::distance(place, LastPicture.Ball), longest = LastPicture.Speed * seconds + most;
    if (!isNewFlight && way > longest && way < farthest) {
        place = Lerp(LastPicture.Ball, place, longest / way);
        BlendDrawnPosition(ball, place, 1);
    }
    const float speed = seconds > 0 ? glm::distance(place, LastPicture.Ball) / seconds : LastPicture.Speed;
    ThisPicture = {place, isNewFlight ? 100 : speed, Time::Now()};
}

DESCRIBE(BallSight, LeastPart, RimPart, Rim)
