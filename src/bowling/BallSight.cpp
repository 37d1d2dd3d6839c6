#include "bowling/BallSight.h"
#include "batting/CBatsman.h"
#include "bowling/BallPath.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Shot.h"
#include "match/CGameModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/core/StepInterpolation.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

namespace S = CGameSettings;
using State = CBallState_StateEvents;

float BallSight::CurrentBallWidth = RealBallWidth;

void BallSight::LateUpdate() {
    const auto states = CBallFSM::Instance();
    const auto skin = Object().Get<Renderer>();
    const auto ball = Object().Parent();
    const auto camera = Camera::Main();
    if (!states || !states->CurrentState() || !skin || !ball || !camera) return;
    const auto state = states->CurrentState()->m_stateEvent;
    const bool isHeld = state == State::Idle || state == State::InHand || state == State::FielderInHand ||
                        state == State::WicketKeeperInHandState;
    if (const auto hub = CGameModuleHandler::Instance();
        std::exchange(PreviousState, static_cast<int>(state)) != static_cast<int>(state))
        if (const auto balls = hub ? hub->BallModuleHandler() : Ref<CBallModuleHandler>())
            isHeld ? balls->DisableShadow() : balls->EnableShadow();
    if (state == State::BowlingProjectile || state == State::ThirdProjectile)
        DrawBallAtBat(*ball, state == State::ThirdProjectile);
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

// True if the stroke misses the ball, because the bat comes down only when the ball has passed the stumps.
static bool ComesTooLate(CGameModuleHandler& hub, CBatsman& striker, Vec3 ball) {
    if (const auto replayed = CMatchData::ReplayedBall()) return !replayed->BallCanBeHit;
    const auto timeAt = [&hub](float z) { return hub.GetBallPointInTrajectoryForZ(z).m_time; };
    const float stumps = hub.StumpsModuleHandler()->StrikerStumps()->Object().Position().z;
    const auto bat = striker.m_Animator ? striker.m_Animator->TimeUntilEvent("BallInBatZone") : std::nullopt;
    return !bat || *bat + Time::FixedStep > timeAt(stumps) - timeAt(ball.z);
}
void BallSight::DrawBallAtBat(SceneObject& ball, bool isHit) {
    constexpr float before = 0.05f, after = 0.1f; // seconds before and after the contact in which the ball is drawn at the bat
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub ? hub->GetStriker() : Ref<CBatsman>();
    if (!striker) return;
    const auto ahead = striker->SecondsToContact();
    if (ahead) IsStrokeTooLate = ComesTooLate(*hub, *striker, ball.Position());
    if (IsStrokeTooLate && !isHit) return;
    const float since = static_cast<float>(Time::Now() - striker->m_ShotPlayedTime);
    // true from the contact that the user sees; in an online match the ball only changes its state a little later
    const bool hasMet = striker->ShotPlayed && S::BallCanBeHit && !S::m_GoingToBeWideBall;
    const float share = isHit ? 1 - since / after : ahead ? 1 - *ahead / before : hasMet ? 1 : 0;
    if (share <= 0) return;
    if (std::exchange(LastBatContactTime, striker->m_ShotPlayedTime) != striker->m_ShotPlayedTime || ahead)
        ContactPosition = striker->SweetSpot();
    BlendDrawnPosition(ball, ContactPosition, SmoothStep(0, 1, share));
}

DESCRIBE(BallSight, LeastPart, RimPart, Rim)
