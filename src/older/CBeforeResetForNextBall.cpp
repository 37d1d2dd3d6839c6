#include "match/CBeforeResetForNextBall.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "match/CGameModuleHandler.h"

namespace S = CGameSettings;
using Wicket = CGameSettings_EWicketType;

void CBeforeResetForNextBall::ShowCheerLeader() {
    const auto hub = CGameModuleHandler::Instance();
    if (!S::ReplayMode) hub->ResetGamePlayBall_ReplayState();
    hub->ResetGamePlayBall();
}
bool CBeforeResetForNextBall::IsShowReplayFirst() {
    return S::WicketType == Wicket::RUNOUT && S::ThirdUmpireFor() != Wicket::RUNOUT;
}
Wicket CBeforeResetForNextBall::calledThirdUmpireFor() {
    return S::AfterBall.About == S::UmpireDecision::RunOut ? Wicket::RUNOUT : Wicket::NOT_OUT;
}
bool CBeforeResetForNextBall::Umpire_NotOut_Runout() {
    return S::AfterBall.About == S::UmpireDecision::RunOut && S::WicketType == Wicket::UMPIRE_NOT_OUT;
}
bool CBeforeResetForNextBall::m_InvokeResetBallCalled() { return S::AfterBall.Now > S::AfterBallStep::Referred; }
