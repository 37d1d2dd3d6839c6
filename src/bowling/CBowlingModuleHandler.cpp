#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingAIRegionData.h"
#include "bowling/CBowlingFSM.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "match/AIControl.h"
#include "platform/core/Describe.h"

Listeners<> CBowlingModuleHandler::OnBowlerDataLoaded;

std::shared_ptr<CBowlingAI> CBowlingModuleHandler::BowlingAI() {
    if (!m_bowlingAI) m_bowlingAI = std::make_shared<CBowlingAI>();
    return m_bowlingAI;
}
Ref<CBowler> CBowlingModuleHandler::Bowler() const {
    return m_bowlerInstance ? m_bowlerInstance->Get<CBowler>() : Ref<CBowler>();
}

void CBowlingModuleHandler::Initialize() {
    CBaseModuleHandler::Initialize();
    LoadBowlingAIData();
}
void CBowlingModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    if (const auto bowler = Bowler()) bowler->DoStart();
    if (CGameSettings::ECurrentInning == CGameSettings::EMatchInnings::FirstInning || CGameSettings::ResumeMatch) {
        m_bowlerDefaultPosition = Vec3(0);
        if (m_BowlerFSM) m_BowlerFSM->Init();
        if (m_BowlingAIRegionData) m_BowlingAIRegionData->DoStart();
    }
    itemXMLFile.clear();
    LoadBowlingAnimationData();
    if (AIControl::IsBowling()) BowlingAI()->Init();
}
void CBowlingModuleHandler::OnStop() {
    CBaseModuleHandler::OnStop();
    m_bBowlerFielding = false;
    if (m_bowlerInstance) Destroy(m_bowlerInstance);
}

// In an online match the bowler's character model may be loaded only after the match has begun.
static bool IsWaitingForBowlerModel(const CBowlingModuleHandler& module) {
    return !module.Bowler() && CGameFSM::S_FSM && CGameFSM::S_FSM->IsMultiplayerOnlineGame();
}
void CBowlingModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnGameUpdate(a_fDeltaTime);
    if (IsWaitingForBowlerModel(*this)) return;
    if (m_BowlerFSM) m_BowlerFSM->GameUpdate(a_fDeltaTime);
    if (const auto bowler = Bowler()) bowler->GameUpdate(a_fDeltaTime);
}
void CBowlingModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnLateGameUpdate(a_fDeltaTime);
    if (m_BowlerFSM && !IsWaitingForBowlerModel(*this)) m_BowlerFSM->LateGameUpdate(a_fDeltaTime);
}
void CBowlingModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnFixGameUpdate(a_fDeltaTime);
    if (m_BowlerFSM && !IsWaitingForBowlerModel(*this)) m_BowlerFSM->FixGameUpdate(a_fDeltaTime);
}
void CBowlingModuleHandler::ChangeStateTo(CBowlingState_EStateEvents a_event) {
    if (!m_bBowlerFielding && m_BowlerFSM) m_BowlerFSM->TransitionTo(a_event);
}

DESCRIBE(CBowlingModuleHandler, m_BowlerFSM, m_BowlingAIRegionData, m_bowlerHolder, m_PitchInfo, m_AiOversPaceProbabilityInfo,
         m_bOverriddingBallData, m_BallBounceObject, m_UseBallBounceObject)
