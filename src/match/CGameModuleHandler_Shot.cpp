// Decides whether and how the bat meets the ball.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBattingAI.h"
#include "batting/StrokeNote.h"
#include "bowling/BallPath.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "multiplayer/BatsmanInputRPCModel.h"
#include "multiplayer/CMultiplayerClientModuleHandler.h"
#include "platform/core/Engine.h"
#include "platform/core/Random.h"
#include "platform/input/Input.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using Contact = CGameSettings::EConnectedBallType;
using Edge = CGameSettings::EdgeType;
using Region = CGameSettings::BattingShotTimingRegion;
using Trajectory = CGameSettings::EBattingShotTrajectoryCategory;

namespace {
bool IsCurrentShotLofted() { return CGameSettings::ShotType == CGameSettings::EShotType::Lofted; }
bool IsDrillWithoutBatsman() {
    const auto drills = CCareerModeManager::InstanceIfInNets();
    return drills && drills->CurrentNodeType == NodeType::BowlingTraining && !drills->IsBattingEnabled;
}
} // namespace

void CGameModuleHandler::InitiateBattingInput(bool isGroundShot, Vec3 swipe) {
    const auto& game = *CGameFSM::S_FSM;
    // The batsmen may already be running a bye. The ball has then passed the striker, and a stroke would keep him from running.
    if (!game.HasAuthority() || CGameSettings::m_bBatsmanRunningStarted) return;
    Vec3 ball = BallModuleHandler()->Ball()->Object().Position();
    // Touch events arrive late. The shot counts for the position that the ball had on the screen when the finger came down.
    if (Pointer::Latency != 0) {
        const float sinceDrawn = (1 - Engine::FixedStepFraction()) * Time::FixedStep;
        ball =
            BowlingModuleHandler()->BallPositionAt(GetBallPointInTrajectoryForZ(ball.z).m_time - sinceDrawn - Pointer::Latency);
    }
    CGameSettings::m_IsGroundShot = isGroundShot;
    SetGroundShot(isGroundShot);
    UpdateBallPositionInBattingGrid();
    if (game.IsMultiplayerOnlineGame()) {
        BatsmanInputRPCModel input;
        input.m_bIsGroundShot = isGroundShot;
        input.m_vDirectionalSwipeX = swipe.x;
        input.m_vDirectionalSwipeY = swipe.y;
        input.m_vDirectionalSwipeZ = swipe.z;
        input.m_LastBallHitTime = CGameSettings::m_flastballHitTime;
        input.m_BallPos = ball;
        input.m_BallTargetPos = BatsmanModuleHandler()->GetBallTargetPosition();
        if (const auto striker = GetStriker()) {
            input.m_GridToHit = striker->m_Grid;
            input.m_GridHeight = striker->m_Height;
        }
        MultiplayerClientModuleHandler()->SendData_Others(input);
    }
    OnShotTappedForBatting(ball, swipe, false);
}
void CGameModuleHandler::OnShotTappedForBatting(Vec3 ballPosition, Vec3 swipe, bool updateBallPositionInBattingGrid) {
    const auto batting = BatsmanModuleHandler();
    const auto balls = BallModuleHandler();
    const bool isOnline = CGameFSM::S_FSM->IsMultiplayerOnlineGame();
    CGameSettings::m_vDirectionalSwipe = swipe;
    if (!AIControl::IsBatting() || isOnline) {
        CGameSettings::m_vecShotDirection = swipe;
        batting->SetShotDirection(swipe);
    }
    balls->Ball()->SetShotDirection(CGameSettings::m_vecShotDirection);
    // the message about the other user's shot may arrive at any time, even after the ball has passed
    const bool isOthers = CGameFSM::S_FSM->IsMultiplayerPeerGame();
    if (balls->IsBallInBowlingState() || isOthers) {
        balls->Ball()->PlayShot(ballPosition);
        BallInBatZone(updateBallPositionInBattingGrid);
    }
    if (!isOnline && AIControl::IsBatting()) {
        auto& ai = batting->m_BattingAI();
        if (!IsCurrentShotLofted() && ai.m_CanDefeanceBall && !CGameSettings::ReplayMode)
            ai.SetDefensiveShotElevation();
        else if (const auto striker = GetStriker())
            ai.SetEdgeCaseShotAffection(striker->m_ShotDirection);
    }
    // in spite of its name, this call does not hit the ball yet: it adapts the speed of the stroke to the ball
    batting->CalculateAndHitTheShot(isOthers ? ballPosition : balls->Ball()->Object().Position());
    if (CGameSettings::m_ShotStrategy != CGameSettings::EShotStrategy::LeaveBall)
        StrikerChangeStateTo(CBatsmanState_StateEvents::ShotHit);
}

void CGameModuleHandler::BallInBatZone(bool updateBallPositionInBattingGrid) {
    const bool isCheating = CDebugSettings::IsOn(&CDebugSettings::CheatForEdge);
    if (isCheating) {
        CGameSettings::m_eEdgeParam = CDebugSettings::Instance->CheatWithBatEdge;
        CalculateEdgeProbability();
    }
    if (AIControl::IsBatting() && !CGameFSM::S_FSM->IsMultiplayerOnlineGame()) {
        CGameSettings::BallCanBeHit = !isCheating;
        if (!isCheating) DecideAIContactByShotTiming();
    } else if (!CGameSettings::m_userPlayedTutorial) {
        PlayInLineShot();
    } else if (!isCheating) {
        const auto region = CGameSettings::m_shotData.type;
        if ((region == Region::EarlyMiss || region == Region::LateMiss) && !CGameSettings::BallCanBeHit)
            CGameSettings::m_eMissedProbability = false;
        else
            DecideContactByShotAngle(updateBallPositionInBattingGrid);
    }
    SetShotInline();
    SetShotTrajectoryType();
}
void CGameModuleHandler::DecideContactByShotAngle(bool updateBallPositionInBattingGrid) {
    auto& isInLine = CGameSettings::BallAndShotInSameRegion;
    if (CGameSettings::ReplayMode)
        isInLine = CGameSettings::replayBallAndShotInSameRegion;
    else
        CGameSettings::replayBallAndShotInSameRegion = isInLine;
    if (updateBallPositionInBattingGrid) UpdateBallPositionInBattingGrid();
    const auto batting = BatsmanModuleHandler();
    const auto striker = GetStriker();
    const std::string grid = striker ? striker->m_Grid : "";
    float percentage = 0;
    auto contact =
        batting->GetConnectedBallType(grid, batting->GetShotAngleInDegree(CGameSettings::m_vecShotDirection), percentage);
    if (grid.starts_with('D')) { // the ball passes out of the striker's reach
        CGameSettings::ShotProbability = CGameSettings::BattingShotProbability::Bad_Shot_Selection;
        contact = Contact::Miss;
    }
    isInLine = contact == Contact::InLine;
    if (!CGameSettings::ReplayMode) StrokeNote::FindFailureReason(*this, contact, percentage);
    if (contact == Contact::Miss)
        PlayMissShot();
    else if (contact == Contact::Edge)
        PlayEdgeShot(percentage);
    else
        PlayInLineShot();
}
void CGameModuleHandler::DecideAIContactByShotTiming() {
    const auto replayed = CMatchData::ReplayedBall();
    if (!CGameSettings::m_userPlayedTutorial) { // in the first lesson the user's first ball always beats the AI batsman
        CGameSettings::BallCanBeHit = false;
        CGameSettings::ShotTrajectoryCategory = Trajectory::MissedShot;
        return;
    }
    const bool letsItGo =
        CGameSettings::m_GoingToBeWideBall || CGameSettings::m_ShotStrategy == CGameSettings::EShotStrategy::LeaveBall;
    switch (replayed ? replayed->m_shotData.type : CGameSettings::m_shotData.type) {
    case Region::Perfect:
        if (letsItGo) CGameSettings::BallCanBeHit = false;
        CGameSettings::ShotTrajectoryCategory = IsCurrentShotLofted() ? Trajectory::PerfectLofted : Trajectory::PerfectGrounded;
        break;
    case Region::Early:
    case Region::Late:
        if (letsItGo) CGameSettings::BallCanBeHit = false;
        CGameSettings::ShotTrajectoryCategory =
            IsCurrentShotLofted() ? Trajectory::ImperfectLofted : Trajectory::ImperfectGrounded;
        break;
    case Region::EarlyMiss:
    case Region::LateMiss:
        CGameSettings::BallCanBeHit = false;
        CGameSettings::ShotTrajectoryCategory = Trajectory::MissedShot;
        break;
    case Region::TooEarly:
    case Region::TooLate: CGameSettings::BallCanBeHit = false; break;
    default: break;
    }
}

void CGameModuleHandler::CalculateEdgeProbability() {
    CGameSettings::BallCanBeHit = true;
    auto& category = CGameSettings::ShotTrajectoryCategory;
    switch (CGameSettings::m_eEdgeParam) {
    case Edge::UpperOrInsideEdge:
        if (!CGameSettings::ReplayMode || edged.empty()) edged = Random::Shared().Between(0, 2) ? "2" : "1";
        category = edged == "1" ? Trajectory::OutUpperEdge : Trajectory::OutInsideEdge;
        break;
    case Edge::UpperEdge: category = Trajectory::OutUpperEdge; break;
    case Edge::InsideEdge: category = Trajectory::OutInsideEdge; break;
    case Edge::OutsideEdge: category = Trajectory::OutOutsideEdge; break;
    case Edge::ElevatedMistimedShot: category = Trajectory::OutMistimedEdge; break;
    default: break;
    }
}
void CGameModuleHandler::PlayInLineShot() {
    CGameSettings::m_eEdgeParam = Edge::NoEdge;
    CGameSettings::BallCanBeHit = true;
}
void CGameModuleHandler::PlayEdgeShot(float shotAffectPercentage) {
    if (const auto striker = GetStriker())
        striker->m_Power.NormalizedPower = GetReducedShotPowerBy(striker->m_Power.NormalizedPower, shotAffectPercentage);
    CGameSettings::BallCanBeHit = true;
}
void CGameModuleHandler::PlayMissShot() {
    CGameSettings::BallCanBeHit = false;
    CGameSettings::TimingFeedback = CGameSettings::ETimingFeedback::Missed;
    CGameSettings::ShotProbability = CGameSettings::BattingShotProbability::Bad_Shot_Selection;
    CGameSettings::m_eMissedProbability = true;
    if (const auto striker = GetStriker()) striker->m_ShotAnimationWeight = 0.5f;
}

void CGameModuleHandler::UpdateBallPositionInBattingGrid() {
    SetBallTargetPosition();
    if (const auto striker = GetStriker()) striker->SetGridAndRegionCalculations();
}
void CGameModuleHandler::SetBallTargetPosition() {
    const auto striker = GetStriker();
    if (striker && !IsDrillWithoutBatsman())
        BatsmanModuleHandler()->SetBallTargetPosition(GetBallPositionAsPerBatingGrid(striker->Object().Position().z));
}
Vec3 CGameModuleHandler::GetBatsmanPosition() {
    const auto striker = GetStriker();
    if (!striker) return Vec3(0);
    return striker->m_FootSteps ? striker->m_FootSteps->Position() : striker->Object().Position();
}
void CGameModuleHandler::CheckIfWideBall() {
    if (IsDrillWithoutBatsman()) {
        CGameSettings::m_GoingToBeWideBall = false;
        return;
    }
    const auto stumps = StumpsModuleHandler()->StrikerStumps();
    if (!stumps || !GetStriker()) return;
    const Vec3 ball = GetBallPointInTrajectoryForZ(stumps->Object().Position().z).m_position;
    if (BallModuleHandler()->IsWideBallByPosition(ball, GetBatsmanPosition(), ball) &&
        CGameSettings::m_ExpectedBattingGridName.empty())
        CGameSettings::m_GoingToBeWideBall = true;
}
// These two functions are empty: the score display shows neither whether a shot was in line nor its trajectory.
void CGameModuleHandler::SetShotInline() {}
void CGameModuleHandler::SetShotTrajectoryType() {}
