#include "bowling/BowlingPhases.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/Overs.h"
#include "match_screens/CNewBowlingSelection.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchScoreManager.h"

using PageId = VQ_UIPage_EUIPageId;

void CBowlingSelectionState::OnEnter() {
    CInGameState::OnEnter();
    if (AIControl::IsBowling()) {
        const auto hub = CGameModuleHandler::Instance();
        hub->BowlingModuleHandler()
            ->BowlingAI()
            ->GetAIBowlerSelection(hub->MatchScoreManager()->BowlingSide())
            .Then([](const Task<int>& choice) { NextPressed(choice.Result()); });
        return;
    }
    auto& pages = *VQ_UIManager::Instance();
    pages.ShowPage(PageId::BOWLING_ORDER_SELECTION_PAGE);
    pages.HidePage(PageId::PAUSE_BUTTON_PAGE);
    if (const auto page = pages.GetPage<CNewBowlingSelectionPage>(PageId::BOWLING_ORDER_SELECTION_PAGE))
        page->FillData(CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData, &CBowlingSelectionState::NextPressed);
}
void CBowlingSelectionState::NextPressed(int bowlerId) { CGameFSM::S_FSM->OnBowlerSelectionByUser(bowlerId); }
void CBowlingSelectionState::OnExit() {
    CInGameState::OnExit();
    VQ_UIManager::Instance()->HidePage(PageId::BOWLING_ORDER_SELECTION_PAGE);
}

void CBowlingControlState::Init() {
    CInGameState::Init();
    const auto pages = VQ_UIManager::Instance();
    const auto page =
        pages && !CGameSettings::IsPlayerBatting ? pages->GetPagebyID(PageId::BOWLING_CONTROL_PAGE) : Ref<VQ_UIPage>();
    if (page) page->Init();
}
void CBowlingControlState::OnEnter() {
    CInGameState::OnEnter();
    if (AIControl::IsBowling()) return Invoke(&CBowlingControlState::StartAIBowling, 2);
    auto& game = *CGameFSM::S_FSM;
    const auto bowler = CBowlingFSM::Instance() ? CBowlingFSM::Instance()->m_currentState : Ref<CBowlingState>();
    if (!IsResumingPausedDelivery() && (!bowler || bowler->m_stateEvent != CBowlingState_EStateEvents::BowlingRunupState))
        VQ_UIManager::Instance()->ShowPage(PageId::BOWLING_CONTROL_PAGE);
    game.ShowPauseButton();
    GameplayManager::Instance()->isBowlerBowlling = false;
    if (game.IsMultiplayerGame() && Overs::IsBetweenOvers(game.MatchScoreManager->GetTotalBalls()))
        CGameModuleHandler::Instance()->EnableCustomFieldingForMP();
}
bool CBowlingControlState::IsResumingPausedDelivery() {
    using enum CBowlingState_EStateEvents;
    const auto bowler = CBowlingFSM::Instance() ? CBowlingFSM::Instance()->m_currentState : Ref<CBowlingState>();
    const auto before = CInGameFSM::InGameFSM() ? CInGameFSM::InGameFSM()->m_previousInGameState : Ref<CInGameState>();
    return bowler && before && before->m_stateEvent == CInGameState_StateEvents::PauseState &&
           bowler->m_stateEvent != BowlingIdleState && bowler->m_stateEvent != BowlerCutSceneState;
}
void CBowlingControlState::StartAIBowling() {
    GameplayManager::Instance()->isBowlerBowlling = false;
    const auto hub = CGameModuleHandler::Instance();
    hub->LoadBattingAttributesIfTweaked();
    hub->OnBatsmanReadyEvent();
}
void CBowlingControlState::OnExit() {
    CInGameState::OnExit();
    CancelInvoke(&CBowlingControlState::StartAIBowling);
    auto& pages = *VQ_UIManager::Instance();
    if (!CGameFSM::S_FSM->PauseGame) pages.HidePage(PageId::BOWLING_CONTROL_PAGE);
    pages.HidePage(PageId::PAUSE_BUTTON_PAGE);
}

void CBowlingNoBallControlState::OnEnter() {
    CInGameState::OnEnter();
    const auto hub = CGameModuleHandler::Instance();
    const auto& action = hub->BowlingModuleHandler()->CurrentBowlingAnimData;
    m_bStopUpdate = false;
    m_state = InternalState::Idle;
    m_startDepth = hub->GetBowlerFootPosition().z;
    m_percentDeadZone = action ? static_cast<float>(action->m_PercentRegionDeadZone) : 20;
    m_deadZoneStartDepth = m_greenStartDepth - (m_greenStartDepth - m_startDepth) * m_percentDeadZone / 100;
}
void CBowlingNoBallControlState::GameUpdate(float a_fDeltaTime) {
    CInGameState::GameUpdate(a_fDeltaTime);
    if (m_bStopUpdate || m_state == InternalState::Idle || m_state == InternalState::DeActive) return;
    m_BowlerPosition = CGameModuleHandler::Instance()->GetBowlerFootPosition();
    if (m_state == InternalState::CancelZone && m_BowlerPosition.z > m_deadZoneStartDepth)
        m_state = InternalState::DeadZone;
    else if (m_state == InternalState::DeadZone && m_BowlerPosition.z > m_greenStartDepth)
        m_state = InternalState::Green;
}
void CBowlingNoBallControlState::NoBallControlPressed() {
    m_bStopUpdate = true;
    if (m_state != InternalState::CancelZone) return;
    CGameSettings::m_EBallType = CGameSettings::EBallType::DEAD_BALL;
    CGameModuleHandler::Instance()->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingCancelState);
}
float CBowlingNoBallControlState::GetPercentage(int zone, float depth) const {
    const float ends[]{m_startDepth, m_deadZoneStartDepth, m_greenStartDepth, m_greenEndDepth, m_endDepth};
    return zone < 1 || zone > 4 ? 0 : CUtilities::NormaliseInRange(depth, ends[zone - 1], ends[zone], 0, 100);
}
void CBowlingNoBallControlState::OnExit() {
    CInGameState::OnExit();
    m_state = InternalState::Idle;
}
void CBowlingSelectionState::Initialize() { m_stateEvent = StateEvents::BowlingSelectionState; }
void CBowlingControlState::Initialize() { m_stateEvent = StateEvents::BowlingControlState; }
void CBowlingNoBallControlState::Initialize() { m_stateEvent = StateEvents::BowlingNoBallControlState; }

DESCRIBE(CBowlingSelectionState)
DESCRIBE(CBowlingControlState)
DESCRIBE(CBowlingNoBallControlState)
