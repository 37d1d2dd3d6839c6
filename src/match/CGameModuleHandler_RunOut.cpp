#include "batting/CBatsman.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Running.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "multiplayer/CRPCManager.h"
#include "platform/services/Relay.h"
#include "presentation/Crowd.h"

using EWicketType = CGameSettings::EWicketType;
using Running = CBatsman::m_eRunningStatus;
using End = CGameSettings::EFielderThrowAtEnd;

namespace {
constexpr float StrikersCreaseZ = 9; // in metres along the pitch: the striker's crease is at 9, the other one at -9

float MetresShortOfCrease(const CBatsman& batsman, bool strikerEnd) { // negative if the bat is safe behind the line
    const float bat = (batsman.m_BatBoneTip ? *batsman.m_BatBoneTip : batsman.Object()).Position().z;
    return strikerEnd ? StrikersCreaseZ - bat : bat + StrikersCreaseZ;
}
void Appeal(CGameModuleHandler& hub) {
    hub.WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperAppealState);
    hub.FieldingChangeStateTo(CFieldingState_StateEvents::FielderAppealState);
}
} // namespace

void CGameModuleHandler::SetBallStrikerEndStumpsReachTime(float seconds) {
    Invoke(&CGameModuleHandler::InvokeSetStumpsStrikerEndDirectHitState, std::max(seconds, 0.0f));
}
void CGameModuleHandler::SetBallNonStrikerEndStumpsReachTime(float seconds) {
    Invoke(&CGameModuleHandler::InvokeSetStumpsNonStrikerEndDirectHitState, std::max(seconds, 0.0f));
}
void CGameModuleHandler::InvokeSetStumpsStrikerEndDirectHitState() {
    CGameSettings::m_bOnWKStumped = true;
    StumpsModuleHandler()->ChangeStrikerStateTo(CStumpsState_StateEvents::StrikerDirectHitState);
}
void CGameModuleHandler::InvokeSetStumpsNonStrikerEndDirectHitState() {
    CGameSettings::m_bOnWKStumped = true;
    StumpsModuleHandler()->ChangeNonStrikerStateTo(CStumpsState_StateEvents::NonStrikerDirectHitState);
}

void CGameModuleHandler::CheckIfBatsmanRunOutOrNot(bool strikerEnd) {
    // A throw that comes after the end of the ball must not change its result.
    if (CGameSettings::AfterBall.Now != CGameSettings::AfterBallStep::InPlay && !CGameSettings::ReplayMode) return;
    const auto endangered = IsMatchWonByThisBall() || CheckIfBatsmanReachedCrease(strikerEnd)
                                ? Ref<CBatsman>()
                                : GetBatsmanNearTheDangerEnd(strikerEnd);
    if (!endangered || !CheckRunoutCrease(endangered, strikerEnd)) CGameSettings::WicketType = EWicketType::NOT_OUT;
}
bool CGameModuleHandler::CheckIfBatsmanReachedCrease(bool strikerEnd) {
    const auto striker = GetStriker(), nonStriker = GetNonStriker();
    const auto is = [](const Ref<CBatsman>& batsman, Running status) { return batsman && batsman->ERunningStatus == status; };
    if (is(striker, Running::Idle) && is(nonStriker, Running::Idle)) return true;
    const auto there = strikerEnd ? Running::ReachedStrikerEnd : Running::ReachedNonStrikerEnd;
    return is(striker, there) || is(nonStriker, there);
}
Ref<CBatsman> CGameModuleHandler::GetBatsmanNearTheDangerEnd(bool strikerEnd) {
    const auto striker = GetStriker(), nonStriker = GetNonStriker();
    if (!striker || !nonStriker) return striker ? striker : nonStriker;
    return std::abs(MetresShortOfCrease(*striker, strikerEnd)) < std::abs(MetresShortOfCrease(*nonStriker, strikerEnd))
               ? striker
               : nonStriker;
}

// A close run out goes to the third umpire in offline matches. For a clearer one the fielders appeal, and for an obvious one they
// celebrate.
bool CGameModuleHandler::CheckRunoutCrease(Ref<CBatsman> batsman, bool strikerEnd) {
    const auto& game = *CGameFSM::S_FSM;
    const float shortBy = MetresShortOfCrease(*batsman, strikerEnd);
    BatsmenRunningModuleHandler()->UpdateCrossing(); // the batsmen may have crossed since the last frame
    CGameSettings::IsRunout = shortBy > 0;
    const bool isClose = shortBy > 0 && shortBy <= CGameSettings::m_RunoutCloseCallCloseEndRange;
    if (shortBy <= 0) {
        if (shortBy >= -CGameSettings::m_RunoutCloseCallCloseStartRange)
            CGameSettings::WicketType = EWicketType::NOT_OUT;
        else
            CGameSettings::IsRunoutCloseCall = false;
        return false;
    }
    if (isClose && game.IsOfflineGame()) {
        CGameSettings::IsRunoutCloseCall = true;
        return UmpireConfusedCall(batsman, true, shortBy);
    }
    if (!isClose) {
        if (shortBy <= CGameSettings::m_RunoutCloseCallCloseRange)
            CGameSettings::m_CloseCallRange = true;
        else
            CGameSettings::IsRunoutCloseCall = false;
    }
    if (!game.IsMultiplayerOnlineGame())
        SetRunout(batsman);
    else if (game.IsMultiplayerMasterGame()) // sent to both devices, so that they agree
        CRPCManager::Send("RPC_SetBatsmanRunOut", RelayTarget::All, batsman == GetStriker(), CGameSettings::IsRunoutCloseCall,
                          CGameSettings::IsRunout, CGameSettings::m_CloseCallRange);
    return true;
}
bool CGameModuleHandler::UmpireConfusedCall(Ref<CBatsman> batsman, bool isOut, float) {
    CallThirdUmpireFor(EWicketType::RUNOUT, isOut, batsman);
    return false;
}
void CGameModuleHandler::CallThirdUmpireFor(CGameSettings_EWicketType wicket, bool isOut, Ref<CBatsman> batsman) {
    if (CGameSettings::ReplayMode) {
        Appeal(*this);
        return;
    }
    if (wicket == EWicketType::RUNOUT) CGameSettings::AfterBall.About = CGameSettings::UmpireDecision::RunOut;
    CGameSettings::AfterBall.IsOut = isOut;
    CGameSettings::OutBatsman = batsman;
}
void CGameModuleHandler::SetRunout(Ref<CBatsman> batsman) {
    if (CGameSettings::ReplayMode) { // a replay does not change the result
        if (std::exchange(CGameSettings::m_CloseCallRange, false)) {
            Appeal(*this);
        } else {
            WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperCelebrationState);
            FieldingChangeStateTo(CFieldingState_StateEvents::FielderCelebrationState);
        }
        return;
    }
    if (batsman) batsman->m_IsBatsmanOut = true;
    CGameSettings::WicketType = CGameSettings::TempWicketType = EWicketType::RUNOUT;
    Crowd::CheerWicket();
}

bool CGameModuleHandler::IsBatsmanRunOut(Ref<CBatsman> batsman, bool strikerEnd) {
    return batsman && MetresShortOfCrease(*batsman, strikerEnd) > 0;
}
