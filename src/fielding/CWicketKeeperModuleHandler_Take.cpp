// How the wicketkeeper takes a delivery. The whole path of the ball is known when it leaves the bowler's hand.
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Running.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperFSM.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"

namespace S = CGameSettings;
using Movement = CGameSettings::EWicketkeeperMovement;
using Config = WicketKeeper_Constants::Config;

void CWicketKeeperModuleHandler::CalculateWicketkeeperGrid(Vec3 ball) {
    const auto isIn = [&](FloatMinMax band) { return ball.y >= band.Min && ball.y <= band.Max; };
    const int row = isIn(Config::H0) ? 0 : isIn(Config::H1) ? 1 : isIn(Config::H2) ? 2 : 0;
    const Vec3 keeper = m_WicketKeeperInstance->Object().Position();
    a_BallPos = ball;
    m_RightMax = keeper.x - Config::GrabingWidth;
    m_LeftMax = keeper.x + Config::GrabingWidth;
    S::m_WKStayOnPosition = S::m_bWicketkeeperMissTheBall = false;
    int column = 0;
    if (ball.x < m_RightMax) {
        S::m_eWKSideMovement = Movement::DiveRightSide;
        S::m_bWicketkeeperMissTheBall = ball.x < m_RightMax - Config::BallLostOffset;
    } else if (ball.x > m_LeftMax) {
        column = 3;
        S::m_eWKSideMovement = Movement::DiveLeftSide;
        S::m_bWicketkeeperMissTheBall = ball.x > m_LeftMax + Config::BallLostOffset;
    } else {
        const bool isRight = ball.x <= keeper.x;
        column = isRight ? 1 : 2;
        S::m_eWKSideMovement = isRight ? Movement::RightSideMovement : Movement::LeftSideMovement;
        m_vPositionToMove = {ball.x, keeper.y, keeper.z};
        S::m_WKStayOnPosition = std::abs(keeper.x - ball.x) < Config::StayOnPositionWidth;
    }
    m_Grid = WicketKeeper_Constants::m_WKGrid[row][column];
}

void CWicketKeeperModuleHandler::InitiateWicketkeeping() {
    SetAnimationForWicketkeeper();
    SetWicketKeeperToMove();
    if (!S::m_bBallHit) SetCatchMissedBallLogic();
}
// Chooses the catching clip for the grid cell where the ball arrives. Standing catches have different clips for pace and for
// spin.
void CWicketKeeperModuleHandler::SetAnimationForWicketkeeper() {
    const char* other = CBowlingModuleHandler::IsBowlerFastOrMedium(S::CurrentBowlerType) ? "Spinner" : "Pacer";
    const auto fits = [&](const CWicketKeeperAnimationData& clip) {
        const std::string name = NameOf(clip.m_Animation);
        return name.find(m_Grid) != std::string::npos && name.find(other) == std::string::npos;
    };
    const auto found = std::find_if(m_LstOfAnimations.rbegin(), m_LstOfAnimations.rend(), fits);
    if (found != m_LstOfAnimations.rend())
        m_CatchAnimation = *found;
    else if (!m_LstOfAnimations.empty())
        m_CatchAnimation = m_LstOfAnimations.front();
}

float CWicketKeeperModuleHandler::SecondsFromReleaseToZ(float z) const {
    return GameModuleHandler()->GetBallPointInTrajectoryForZ(z).m_time;
}
void CWicketKeeperModuleHandler::SetWicketKeeperToMove() {
    const auto keeper = m_WicketKeeperInstance;
    const float now = SecondsFromReleaseToZ(GameModuleHandler()->BallModuleHandler()->Ball()->Object().Position().z),
                arrival = SecondsFromReleaseToZ(keeper->Object().LocalPosition().z);
    const float lead = std::max(arrival - now - m_CatchAnimation.CatchTime(), 0.0f); // seconds until the catching clip begins
    const bool isLeft = S::m_eWKSideMovement == Movement::LeftSideMovement;
    const bool isStanding = isLeft || S::m_eWKSideMovement == Movement::RightSideMovement;
    keeper->m_ShotAnimationWeight = 0;
    if (S::m_WKStayOnPosition) {
        keeper->CanMove(false);
        keeper->SetRootMotionInAnimator(false);
        keeper->m_MovementWeight = isLeft ? 0 : 1;
        keeper->m_ShotAnimationWeight = SidewaysReachBlendWeight(m_CatchAnimation, 0);
    } else if (isStanding) { // the wicketkeeper goes on sliding during the catch
        keeper->CanMove(true);
        keeper->m_MovementWeight = isLeft ? 0 : 1;
        keeper->m_ShotAnimationWeight = SidewaysReachBlendWeight(m_CatchAnimation, 3 * lead);
        keeper->MoveWicketKeeper(3 * lead, m_vPositionToMove.x);
        Run(InitiateWKMovement());
    } else if (S::m_eWKSideMovement != Movement::None) {
        keeper->CanMove(false); // the diving clip itself moves the wicketkeeper
    }
}
// How far the gloves must reach to the side at the catch: 0 is straight ahead, 1 is 0.6 m, the widest catch without a dive.
float CWicketKeeperModuleHandler::SidewaysReachBlendWeight(const CWicketKeeperAnimationData& take, float slideSeconds) const {
    constexpr float widest = 0.6f;
    const float done = slideSeconds > 0 ? std::min((slideSeconds / 3 + take.CatchTime()) / slideSeconds, 1.0f) : 0;
    return std::abs(m_vPositionToMove.x - m_WicketKeeperInstance->Object().Position().x) * (1 - done) / widest;
}
Routine CWicketKeeperModuleHandler::InitiateWKMovement() {
    co_await Seconds(0.01f);
    const auto keeper = m_WicketKeeperInstance;
    // true for the fastest balls: the catching clip has already begun, so there is no time for a step
    const bool isTaking = WicketKeeperFSM && WicketKeeperFSM->IsInState(EStateEvents::WicketKeeperCollectMissBallState);
    if (keeper && keeper->m_IsWKLerp && !isTaking) keeper->PlayAnimation(WicketKeeperAnimation::wicket_keeper_moving);
}

void CWicketKeeperModuleHandler::SetCatchMissedBallLogic() {
    const float now = SecondsFromReleaseToZ(GameModuleHandler()->BallModuleHandler()->Ball()->Object().Position().z);
    const float left = SecondsFromReleaseToZ(ConvertToWorldCooardinates(m_CatchAnimation.m_vCatchPosition).z) - now;
    const float catchTime = m_CatchAnimation.CatchTime();
    const bool isLate = left < catchTime;
    m_WicketKeeperInstance->m_AnimationTargetSpeed = isLate ? catchTime / std::max(left, 0.1f) : 1;
    CancelMissedBallCollection();
    if (isLate)
        InvokeCollectMissedBallAnimationTrigger();
    else
        Invoke(&CWicketKeeperModuleHandler::InvokeCollectMissedBallAnimationTrigger, left - catchTime);
}
void CWicketKeeperModuleHandler::InvokeCollectMissedBallAnimationTrigger() {
    if (S::m_bBallHit) return;
    ChangeStateTo(EStateEvents::WicketKeeperCollectMissBallState);
    if (const auto bowler = CBowlingFSM::Instance()) bowler->ChangeStateTo(CBowlingState_EStateEvents::BowlerReturnAfterBowling);
}
void CWicketKeeperModuleHandler::CancelMissedBallCollection() {
    CancelInvoke(&CWicketKeeperModuleHandler::InvokeCollectMissedBallAnimationTrigger);
}
void CWicketKeeperModuleHandler::PlayCatchAnimation() {
    if (m_WicketKeeperInstance) m_WicketKeeperInstance->PlayAnimation(m_CatchAnimation.m_Animation);
}
void CWicketKeeperModuleHandler::CancelMovement() {
    if (!m_WicketKeeperInstance) return;
    m_vPositionToMove = m_WicketKeeperInstance->Object().Position();
    m_WicketKeeperInstance->m_AnimationTargetSpeed = 1;
}
