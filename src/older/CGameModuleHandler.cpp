#include "match/CGameModuleHandler.h"

#include "batting/CBatsman.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/RelayFields.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using Running = CBatsman::m_eRunningStatus;
using End = CGameSettings::EFielderThrowAtEnd;
namespace S = CGameSettings;
using Phase = CInGameState_StateEvents;
using Innings = CGameSettings_EMatchInnings;

void CGameModuleHandler::InitModuleHandler(EModuleHandler kind) {
    if (const auto handler = GetModuleHandlerFromList(kind)) handler->DoStart();
}

void CGameModuleHandler::setBallStateBeforeReset(int ballState) {
    InGameModuleHandler()->m_BeforeResetForNextBallstate->m_BallState =
        static_cast<CBeforeResetForNextBall::eBeforeBallState>(ballState);
}

void CGameModuleHandler::BowlerPictchData(Vec3& from, Vec3& to) {
    const auto bowling = BowlingModuleHandler();
    const auto& limits = bowling->m_BallPitchingData;
    const bool isPace = bowling->IsCurrentBowlerIsFastBowler();
    from = isPace ? limits.m_pointFrom : limits.m_pointSpinFrom;
    to = isPace ? limits.m_pointTo : limits.m_pointSpinTo;
}

Vec3 CGameModuleHandler::GetPositionByDirectionAndDistance(Vec3 start, Vec3 end, float distance) {
    return end + Normalised(Vec3(end.x - start.x, 0, end.z - start.z)) * std::abs(distance);
}

Vec3 CGameModuleHandler::CalculateLaunchVectorForSimulation(Vec3 start, Vec3 end, float speed) {
    const Vec3 way = end - start;
    const float seconds = std::max(glm::length(Vec2(way.x, way.z)) / std::max(speed, 0.1f), Time::FixedStep);
    return {way.x / seconds, (way.y - CGameSettings::m_GravityVector.y * seconds * seconds / 2) / seconds, way.z / seconds};
}

bool CGameModuleHandler::CheckForValidStumping() {
    const bool strikerEnd =
        CGameSettings::m_eThrowAt == End::WicketkeeperInHand || CGameSettings::m_eThrowAt == End::StrikerEndDirectHit;
    const auto way = strikerEnd ? Running::RunningForStrikerEnd : Running::RunningForNonStrikerEnd;
    for (const auto& batsman : {GetStriker(), GetNonStriker()})
        if (batsman && batsman->ERunningStatus == way) return IsBatsmanRunOut(batsman, strikerEnd);
    return false;
}

float CGameModuleHandler::GetTransformInRunAnimation() { return FieldingModuleHandler()->RunTransform(); }

Ref<SceneObject> CGameModuleHandler::GetDummyBallInstance() { return FieldingModuleHandler()->dummyBall; }

void CGameModuleHandler::AssignGameCharacterInformation() {
    const auto score = MatchScoreManager();
    const auto& batting = score->BattingSide()->m_TeamData;
    const auto& fielding = score->BowlingSide()->m_TeamData;
    const auto become = [](const Ref<CQBPlayer>& avatar, const auto& side, size_t index) {
        if (!avatar || index >= side.size()) return;
        avatar->QBPlayer()->m_iID = side[index]->m_ModelPlayer->m_iID;
        avatar->QBPlayer()->m_strPlayerName = side[index]->m_ModelPlayer->m_strPlayerName;
    };
    become(GetStriker(), batting, 0);
    become(GetNonStriker(), batting, 1);
    become(BowlingModuleHandler()->Bowler(), fielding, 0);
    become(WicketKeeperModuleHandler()->m_WicketKeeperInstance, fielding, 1);
    size_t index = 2;
    for (const auto& fielder : GetFieldersList()) become(fielder, fielding, index++);
}

void CGameModuleHandler::OnHawkeyeSkipClick() {
    InGameChangeStateTo(Phase::OverCompleteIndicator);
    CameraStateCheck();
    S::OverComplete = false;
}

// Switches cut-scenes off shortly before the end of an innings.
void CGameModuleHandler::CheckInningendtoDisableCutscenes(bool, bool) {
    const auto score = MatchScoreManager();
    if (score->GetTotalBalls() > S::MaxBallToLoopAGame - 2 || score->GetTotalWickets() >= S::m_MaxWickets - 1 ||
        (S::ECurrentInning != Innings::FirstInning && score->GetTotalScore() > score->GetTargetScore() - 6))
        S::m_DisableCutscenes = true;
}

Routine CGameModuleHandler::CallBowlerRunupAtBowlingTeam(bool isBallCancelled, float delay) {
    co_await Seconds(delay);
    CRPCManager::Instance->PushRPC("RPC_InitiateBowlerRunForClient", RelayTarget::Others, {{isBallCancelled}});
}

Routine CGameModuleHandler::ExecuteCutSceneStateafterBoundary() {
    S::CutSceneStateExecuted = false;
    StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    InGameChangeStateTo(Phase::CCutSceneState);
    co_await Until([] { return S::CutSceneStateExecuted; });
    S::m_EMajorShot = S::EMajorShot::None;
    ShowCheerLeader();
}

void CGameModuleHandler::SetBowlingSpeed(float speed) { BowlingModuleHandler()->SetBowlingSpeed(speed); }

Vec3 CGameModuleHandler::GetVelocityAfterBounce(Vec3, Vec3, Vec3 velocity, float friction) {
    return {velocity.x * friction, -velocity.y * friction, velocity.z * friction};
}
