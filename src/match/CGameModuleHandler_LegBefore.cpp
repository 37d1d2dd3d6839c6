#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "modes/CFTUEManager.h"
#include "multiplayer/CMultiplayerClientModuleHandler.h"
#include "multiplayer/LBWDecisionRPCModel.h"
#include "platform/core/Random.h"
#include "platform/core/Tween.h"
#include "presentation/Commentary.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using Verdict = CBallModuleHandler_eLBWStates;
using EWicketType = CGameSettings::EWicketType;

void CGameModuleHandler::CheckForLBW() {
    const auto& game = *CGameFSM::S_FSM;
    const auto lessons = game.FTUEManager();
    if ((lessons && lessons->GetStatus() == CFTUEManager::eFTUEStatus::Batting) || CurrentMode().IsPractice) return;
    if (CGameSettings::ReplayMode) {
        const auto ball = m_matchdata ? m_matchdata->GetLastBallData() : nullptr;
        if (!ball || (ball->m_Wicket != EWicketType::LBW && !ball->BallHitTheBatsman)) return;
        CGameSettings::m_bBallBodyHit = true;
        BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::BallBodyHit);
        if (!CGameSettings::IsDRSReplay()) FieldingChangeStateTo(CFieldingState_StateEvents::FielderAppealState);
        Delay(&BallModuleHandler()->Object(), 1, [this] { AfterReplayCompleted(); });
        return;
    }
    if (game.IsMultiplayerOnlineGame() && !game.IsMultiplayerMasterGame()) return;
    const Verdict verdict = BallModuleHandler()->CheckForLBW();
    DecideLBW(verdict);
    if (!game.IsMultiplayerOnlineGame()) return;
    LBWDecisionRPCModel decision; // sent to the other device, where the ball would otherwise fly through the batsman
    decision.m_eLBWState = verdict;
    decision.m_BallPos = BallModuleHandler()->Ball()->Object().Position();
    decision.m_bBallHit = CGameSettings::m_bBallHit;
    decision.m_bBallCanBeHit = CGameSettings::BallCanBeHit;
    MultiplayerClientModuleHandler()->SendData_Others(decision);
}

void CGameModuleHandler::DecideLBW(Verdict verdict) {
    CGameSettings::m_bBallBodyHit = true;
    const auto isOut = [this] {
        CGameSettings::WicketType = EWicketType::LBW;
        if (const auto striker = GetStriker(); striker && !CGameSettings::ReplayMode) striker->m_IsBatsmanOut = true;
    };
    const auto& game = *CGameFSM::S_FSM;
    const bool isClose = verdict == Verdict::Close, isAppeal = isClose || verdict == Verdict::Out;
    if (isAppeal) {
        if (game.CheckNoBallOrFreeBall())
            CGameSettings::TempWicketType = EWicketType::LBW;
        else if (!isClose || !game.IsOfflineGame() || Random::Shared().Between(0, 100) <= 50)
            isOut();
        else
            CGameSettings::WicketType = EWicketType::UMPIRE_NOT_OUT;
    }
    BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::BallBodyHit);
    if (isAppeal) FieldingChangeStateTo(CFieldingState_StateEvents::FielderAppealState);
    BallModuleHandler()->Run(WaitBeforeGameResetInLBWDecision());
}
Routine CGameModuleHandler::WaitBeforeGameResetInLBWDecision() {
    co_await Seconds(1);
    if (CGameSettings::WicketType == EWicketType::UMPIRE_NOT_OUT) Commentary::Say(CGameSoundManager_CommentaryType::LBWCloseCall);
    if (!CGameSettings::m_bBallHit) SetGameReadyForReset(false);
}
