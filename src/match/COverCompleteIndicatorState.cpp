#include "match/COverCompleteIndicatorState.h"
#include "bowling/CBowler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameStateEnums.h"
#include "match/Overs.h"
#include "match_screens/CNewOverCompleteIndicator.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Style = CQBModelPlayer_EBowlerType;

std::string COverCompleteIndicatorState::GetType(Style type, CPlayerModel_EPlayerHandness hand) {
    const std::string side = NameOf(hand);
    switch (type) {
    case Style::LegSpin:
    case Style::LegSpin_RH:
    case Style::LegSpin_LH: return side + " Arm Leg Spin";
    case Style::OffSpin:
    case Style::OffSpin_RH:
    case Style::OffSpin_LH: return side + " Arm Off Spin";
    case Style::Fast:
    case Style::Fast_RH:
    case Style::Fast_LH: return side + " Arm Fast";
    case Style::Medium:
    case Style::Medium_RH:
    case Style::Medium_LH: return side + " Arm Medium";
    default: return "Medium Arm Medium";
    }
}
Task<> COverCompleteIndicatorState::SetOldBowlerData(Ref<CBowler> bowler) {
    if (!bowler || !bowler->QBPlayer()) co_return;
    const auto player = bowler->QBPlayer();
    const Ref<COverCompleteIndicatorState> self(this);
    m_OldBowlerName = player->m_strPlayerDisplayName;
    m_OldBowlerType = GetType(player->m_PlayerBowlerType, player->PlayerModelDetail->BowlingHand);
    SetOverData(); // read now, because these counts restart with the next over
    const float level = co_await S::GetPlayerBowlingCurrentLevel(player->m_iID);
    if (!self) co_return;
    m_OldBowlerLevel = static_cast<int>(Round(level));
    Refresh();
}
Task<> COverCompleteIndicatorState::SetNewBowlerData(Ref<CBowler> bowler) {
    if (!bowler || !bowler->QBPlayer()) co_return;
    const auto player = bowler->QBPlayer();
    const Ref<COverCompleteIndicatorState> self(this);
    m_NewBowlerName = player->m_strPlayerDisplayName;
    m_NewBowlerType = GetType(player->m_PlayerBowlerType, player->PlayerModelDetail->BowlingHand);
    Refresh();
    const float level = co_await S::GetPlayerBowlingCurrentLevel(player->m_iID);
    if (!self) co_return;
    m_NewBowlerLevel = static_cast<int>(Round(level));
    Refresh();
}
void COverCompleteIndicatorState::SetOverData() {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    m_OverNumber = Overs::CompletedIn(score->m_OpponentMatchData->m_BallsBowled);
    m_RunsThisOver = score->GetRunsThisOver();
    m_WicketsThisOver = score->GetWicketsThisOver();
    m_NoBallsThisOver = score->GetNoBallsThisOver();
    m_WideBallsThisOver = score->GetWideThisOver();
    m_ByesThisOver = score->GetByesThisOver();
    m_TotalRunsInThisOver = m_ByesThisOver + m_RunsThisOver + m_NoBallsThisOver * PenaltyRunsOf(S::EBallType::NO_BALL) +
                            m_WideBallsThisOver * PenaltyRunsOf(S::EBallType::WIDE_BALL);
}

void COverCompleteIndicatorState::OnEnter() {
    CInGameState::OnEnter();
    const auto game = CGameFSM::S_FSM;
    const auto pages = VQ_UIManager::Instance();
    if (!game->IsMultiplayerOnlineGame()) {
        pages->ShowPage(Page::OVER_COMPLETE_INDICATOR_PAGE);
        Refresh();
    } else if (S::IsPlayerBatting) {
        pages->ShowPage(Page::BOWLING_ORDER_SELECTION_PAGE);
    }
    pages->HidePage(CurrentMode().ScoreDisplayPage);
    pages->HidePage(Page::BATTING_PRECISION_TIMER_PAGE);
    pages->HidePage(Page::PAUSE_BUTTON_PAGE);
}
// Updates the open page, because the next bowler and the bowlers' levels may arrive after it has been shown.
void COverCompleteIndicatorState::Refresh() {
    const auto page = VQ_UIManager::Instance()->GetPage<CNewOverCompleteIndicator>(Page::OVER_COMPLETE_INDICATOR_PAGE);
    if (!page || !page->Active) return;
    const auto close = [self = Ref<COverCompleteIndicatorState>(this)] {
        if (self) self->OnCloseClicked();
    };
    page->SetValues(close, m_OverNumber, m_OldBowlerName, m_OldBowlerType, m_RunsThisOver, m_WicketsThisOver, m_NoBallsThisOver,
                    m_WideBallsThisOver, m_NewBowlerName, m_NewBowlerType, m_TotalRunsInThisOver, m_ByesThisOver,
                    m_OldBowlerLevel, m_NewBowlerLevel);
}
void COverCompleteIndicatorState::GameUpdate(float a_fDeltaTime) {
    CInGameState::GameUpdate(a_fDeltaTime);
    MatchPages::HideScoreDisplay();
}
void COverCompleteIndicatorState::OnExit() {
    CInGameState::OnExit();
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame()) return;
    VQ_UIManager::Instance()->HidePage(Page::OVER_COMPLETE_INDICATOR_PAGE);
    if (!CGameFSM::S_FSM->PauseGame) VQ_UIManager::Instance()->ShowPage(Page::PAUSE_BUTTON_PAGE);
}
void COverCompleteIndicatorState::OnCloseClicked() { TransitionTo(StateEvents::BattingControlState); }
void COverCompleteIndicatorState::Initialize() { m_stateEvent = StateEvents::OverCompleteIndicator; }

DESCRIBE(COverCompleteIndicatorState)
