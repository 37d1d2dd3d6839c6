// The fielders' reaction to a hit, boundaries, the power play, a new bowler.
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "modes/CCareerModeManager.h"
#include "modes/LiveOpsChallengeManager.h"
#include "officials/CCameraModuleHandler.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CHashId.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

void CGameModuleHandler::FieldingChangeStateTo(CFieldingState_StateEvents a_event) {
    FieldingModuleHandler()->ChangeStateTo(a_event);
}
// Sends the fielders after a hit ball: `decision` names the one who fields it, and the others take their positions.
void CGameModuleHandler::FieldingChangeStateTo(CFieldingState_StateEvents a_event,
                                               std::shared_ptr<QB::CFieldingAIData> decision) {
    const auto fielding = FieldingModuleHandler();
    if (const auto bowling = BowlingModuleHandler()) bowling->m_bBowlerFielding = true;
    decision = CheckIfBowlerIsFielding(decision);
    fielding->ChangeStateTo(a_event, decision);
    SendBowlerToNonStrikerStumps(decision);
    const auto keepers = WicketKeeperModuleHandler();
    if (keepers && keepers->m_WicketKeeperInstance) {
        if (fielding->IsWicketKeeperFielding())
            SendFielderToStrikerStumps(decision);
        else
            RemoveWicketKeeperFromFielderList();
    }
    PutFieldersNotFieldingInIdleAndMakeThemLookAtTheBall(decision);
}
// The bowler has just released the ball, so he runs only for a ball that he fields himself. If he was chosen to help another
// fielder, somebody else helps instead.
std::shared_ptr<QB::CFieldingAIData> CGameModuleHandler::CheckIfBowlerIsFielding(std::shared_ptr<QB::CFieldingAIData> decision) {
    const auto fielding = FieldingModuleHandler();
    const auto bowling = BowlingModuleHandler();
    const auto bowler = bowling ? bowling->Bowler() : Ref<CBowler>();
    if (!bowler) return decision;
    const auto isBowler = [&](int index) {
        const auto fielder = fielding->FielderAt(index);
        return fielder && fielder->PlayerId() == bowler->PlayerId();
    };
    if (isBowler(decision->FielderID)) {
        bowler->DisableAllAttemptTriggers();
        bowling->m_bBowlerFielding = true;
        bowler->PlayAnimationInAnimator(CGameFSM::S_FSM->AnimationHashIDs().FL_sfielder_alert);
        return decision;
    }
    const auto& nearest = decision->RunningFielders;
    if (nearest && std::ranges::any_of(*nearest, [&](const auto& entry) { return isBowler(entry.second); })) {
        int other = 0;
        while (other < static_cast<int>(fielding->ListOfFielder().size()) && (other == decision->FielderID || isBowler(other)))
            ++other;
        *nearest = {{0.0f, other < static_cast<int>(fielding->ListOfFielder().size()) ? other : 0}};
    }
    bowler->EnableTestingForAttempts();
    return decision;
}
void CGameModuleHandler::CalculateRunScored(bool fromRope) {
    const Vec3 ball = BallModuleHandler()->Ball()->Object().Position();
    float away = CGameSettings::DistanceTravelled = glm::length(Vec2(ball.x, ball.z));
    const auto fielders = CFieldingFSM::Instance() ? CFieldingFSM::Instance()->m_currentState : Ref<CFieldingState>();
    const auto does = fielders ? fielders->m_stateEvent : CFieldingState_StateEvents::None;
    using enum CAnimationEnums::FielderAnimation;
    // Metres from the ball to the fielder's hands just before a catch. The hands decide whether the catch is beyond the boundary.
    constexpr float reach = 0.17f;
    if (does == CFieldingState_StateEvents::FielderCatchingState)
        away += std::abs(GetCatchFramePosition(fielder_catch_1).z) + reach;
    if (does == CFieldingState_StateEvents::FielderJumpCatchState)
        away += std::abs(GetCatchFramePosition(fielder_jump_catch).z) + reach;
    if (away < CGameSettings::m_BoundaryCheck && !fromRope) return;
    CGameSettings::m_bBoundaryHit = true;
    CGameSettings::ScoreScored = CGameSettings::IsFirstBounceOutOfBoundry ? 6 : 4;
}
bool CGameModuleHandler::IsPowerPlayOn() {
    if (CurrentMode().IsTestMatch) return false;
    const auto script = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    if (script && script->HasPresetTypes()) return script->IsPowerPlayOn();
    bowlingTeam = CGameFSM::S_FSM->MatchScoreManager->BowlingSide();
    return bowlingTeam && Overs::CompletedIn(bowlingTeam->m_BallsBowled) < CGameSettings::PowerPlayOvers;
}
// Every fielder can bowl: the new bowler leaves the fielders, and the previous bowler joins them.
Ref<SceneObject> CGameModuleHandler::SwapToNewBowler(int currentBowlerId, Ref<SceneObject> previousBowler) {
    const auto fielding = FieldingModuleHandler();
    const auto previous = previousBowler ? previousBowler->Get<CBowler>() : Ref<CBowler>();
    if (previous && previous->PlayerId() == currentBowlerId) return previousBowler;
    auto avatar = fielding->RemoveBowlerFromList(currentBowlerId);
    if (const auto& fielders = fielding->ListOfFielder(); !avatar && !fielders.empty() && fielders.front())
        avatar = fielding->RemoveBowlerFromList(fielders.front()->PlayerId());
    const auto side = CGameFSM::S_FSM->MatchScoreManager->BowlingSide();
    const bool isUsers = CGameFSM::S_FSM->IsUserTeam(side);
    const auto bowler = avatar ? avatar->Get<CBowler>() : Ref<CBowler>();
    if (bowler && side) bowler->MakeBowlerPlayer(side->m_strDressName, bowler->QBPlayer()->BowlingTier(), isUsers);
    if (previous) {
        fielding->AddBowlerToFieldingList(previous);
        fielding->SortFieldersInTeamOrder();
        previousBowler->SetParent(fielding->m_FielderHolder);
        if (side) previous->MakeFielderPlayer(side->m_strDressName, previous->QBPlayer()->BowlingTier(), isUsers);
        previous->PlayAnimationInAnimator(CGameFSM::S_FSM->AnimationHashIDs().FL_sfielder_idle);
        fielding->SetFielderPosition();
    }
    return avatar;
}
void CGameModuleHandler::CameraBallBatHit(std::optional<CCameraBallHitData> hit) {
    const auto drills = CCareerModeManager::InstanceIfInNets();
    // The camera moves 0.2 seconds later, so that the user sees the stroke.
    if (!drills || drills->AllowCameraMovement) BallModuleHandler()->Run(WaitForShiftingCameraFromBatsman(0.2f, hit));
    FieldingChangeStateTo(CFieldingState_StateEvents::FielderFieldingState);
}
Routine CGameModuleHandler::WaitForShiftingCameraFromBatsman(float seconds, std::optional<CCameraBallHitData> hit) {
    co_await Seconds(seconds);
    if (const auto cameras = CameraModuleHandler()) cameras->CameraBallBatHit(hit);
}
void CGameModuleHandler::RemoveWicketKeeperFromFielderList() {
    const auto keepers = WicketKeeperModuleHandler();
    if (!keepers) return;
    if (keepers->m_WicketKeeperInstance)
        FieldingModuleHandler()->RemoveWicketKeeperFromList(keepers->m_WicketKeeperInstance->PlayerId());
    keepers->m_bWicketKeeperFielding = false;
}

// Calls forwarded to the fielding module
std::shared_ptr<QB::CFieldingAIData> CGameModuleHandler::GetFieldingAIData() { return FieldingModuleHandler()->m_FieldingAIData; }
float CGameModuleHandler::GetCatchTimeOfAnimation() { return FieldingModuleHandler()->GetCatchTimeOfAnimation(); }
std::vector<Ref<CFielder>> CGameModuleHandler::GetFieldersList() { return FieldingModuleHandler()->ListOfFielder(); }
std::vector<Ref<SceneObject>> CGameModuleHandler::getFieldersTransform() {
    return FieldingModuleHandler()->getFieldersTransform();
}
Ref<SceneObject> CGameModuleHandler::getThrowTargetTransform() { return FieldingModuleHandler()->getThrowTargetTransform(); }
CFieldingState_StateEvents CGameModuleHandler::GetPreviousFieldingState() {
    return FieldingModuleHandler()->GetPreviousFieldingState();
}
Vec3 CGameModuleHandler::GetCatchFramePosition(CAnimationEnums::FielderAnimation animation) {
    return FieldingModuleHandler()->GetCatchFramePosition(animation);
}
int CGameModuleHandler::GetCatchFrame(CAnimationEnums::FielderAnimation animation) {
    return FieldingModuleHandler()->GetCatchFrame(animation);
}
void CGameModuleHandler::GetBallValuesInSimulationForFieldingAI(const CProjectileDataWithDirectionElevation& shot) {
    FieldingModuleHandler()->GetBallValuesInSimulationForFieldingAI(shot);
}
void CGameModuleHandler::GetBallValuesInSimulationForFieldingAIWhenWKMissTheBall() {
    FieldingModuleHandler()->GetBallValuesInSimulationForFieldingAIWhenWKMissTheBall();
}
void CGameModuleHandler::CreateDummyBall() { FieldingModuleHandler()->CreateDummyBall(); }
void CGameModuleHandler::SendBowlerToNonStrikerStumps(std::shared_ptr<QB::CFieldingAIData> decision) {
    FieldingModuleHandler()->SendBowlerToNonStrikerStumps(*decision);
}
void CGameModuleHandler::SendFielderToStrikerStumps(std::shared_ptr<QB::CFieldingAIData> decision) {
    FieldingModuleHandler()->SendFielderToStrikerStumps(*decision);
}
void CGameModuleHandler::PutFieldersNotFieldingInIdleAndMakeThemLookAtTheBall(std::shared_ptr<QB::CFieldingAIData> decision) {
    FieldingModuleHandler()->PutFieldersNotFieldingInIdleAndMakeThemLookAtTheBall(*decision);
}
void CGameModuleHandler::SendStumpingFielderToIdle() { FieldingModuleHandler()->SendStumpingFielderToIdle(); }
void CGameModuleHandler::SetBallNonStrikerEndFielderReachTime(float seconds) {
    FieldingModuleHandler()->SetBallThrowTimeToReachNonStrikerEndFielder(seconds);
}
void CGameModuleHandler::SetBallStrikerEndFielderReachTime(float seconds) {
    FieldingModuleHandler()->SetBallThrowTimeToReachStrikerEndFielder(seconds);
}
void CGameModuleHandler::ResetFielderPositions() { FieldingModuleHandler()->ResetFielderPositions(); }
void CGameModuleHandler::StopFieldersLookAtBall() { FieldingModuleHandler()->StopFieldersLookAtBall(); }
void CGameModuleHandler::ChangeFieldingPositions() { FieldingModuleHandler()->SetNextFieldingPosition(); }
void CGameModuleHandler::setThrowPosition(Ref<CFielder> fielder) { FieldingModuleHandler()->setThrowPosition(fielder); }
void CGameModuleHandler::PlayFielderAnimation(CAnimationEnums::FielderAnimation animation, const std::vector<int>& fielders) {
    FieldingModuleHandler()->PlayFielderAnimation(animation, fielders);
}
void CGameModuleHandler::PlayFielderAnimationWithSpeed(CAnimationEnums::FielderAnimation animation,
                                                       const std::vector<int>& fielders, float speed) {
    FieldingModuleHandler()->PlayFielderAnimation(animation, fielders, speed);
}
void CGameModuleHandler::PlayFielderAnimationInAnimator(int hash, const std::vector<int>& fielders) {
    FieldingModuleHandler()->PlayFielderAnimationInAnimator(hash, fielders);
}
float CGameModuleHandler::GetNormalisedFielderRunningSpeed(float speed) {
    return FieldingModuleHandler()->GetNormalisedFielderRunningSpeed(speed);
}
float CGameModuleHandler::GetNormalisedFielderRunningAnimationSpeed(float speed) {
    return FieldingModuleHandler()->GetNormalisedFielderRunningAnimationSpeed(speed);
}
void CGameModuleHandler::GetProjectileSpeedAndGravity(float distance, bool isRunOut, float& speed, float& gravity) {
    BallModuleHandler()->GetProjectileSpeedAndGravity(distance, isRunOut, speed, gravity);
}
