#pragma once
#include "batting/CBatsmanFSM.h"
#include "match/CBaseModuleHandler.h"

class CBatsman;

// Both batsmen of a match.
class CBatsmanModuleHandler : public CBaseModuleHandler {
public:
    Ref<CBatsmanFSM> m_StrikerFSM, m_NonStrikerFSM;
    Ref<CBatsman> m_NonStriker, m_Striker;
    int m_ProvisionalRuns = 0;

    void Initialize() override { m_eModuleHandler = EModuleHandler::BatsmanModule; }
    void StrikerChangeStateTo(CBatsmanState_StateEvents a_event);
    void NonStrikerChangeStateTo(CBatsmanState_StateEvents a_event);
    void OnStrikerNoneStateInitialization();
    void OnNonStrikerNoneStateInitialization();
    void OnNonStrikerIdleStateInitialization();
    void OnNonStrikerRunAlertStateInitialization();
    void OnNonStrikerRunReadyToRunStateInitialization();
    void OnNonStrikerRunReturnToCreaseStateInitialization();
    void OnNonStrikerEntry();
    void OnBatsmanEntry();
    void OnBatsmanExit();
    void SetDefaultResourceForBatsman();
    void ChangeBatsmanAttributes();
    void SetGroundShot(bool grounded);
    float GetStrikerStrength();
    float GetStrikerElevationAngle();
    void InitiateBattingAIShots();
    void SetNonStrikerPositionOppositeToBowlerBowlingSide();
};
