#pragma once
#include "match/CBaseModuleHandler.h"
#include "match/CInGameFSM.h"

class CBeforeResetForNextBall;
class CStadiumControl;

class CInGameModuleHandler : public CBaseModuleHandler { // runs the phases of a match, and turns the stadium after each over
public:
    Ref<CInGameFSM> m_InGameFSM;
    Ref<CBeforeResetForNextBall> m_BeforeResetForNextBallstate; // null before the end of the first ball
    Ref<CBeforeResetForNextBall> BeforeResetForNextBallstate() const { return m_BeforeResetForNextBallstate; }
    Ref<CStadiumControl> m_stadium; // null while no stadium scene is loaded

    void Initialize() override { m_eModuleHandler = EModuleHandler::InGameModule; }
    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void RevokeAllInvokes() override;
    void OverComplete() { RotateStadium(); }
    void RotateStadium(); // the next over is bowled from the other end, so the stadium turns instead of the players
    void ChangeStateTo(CInGameState_StateEvents a_event) { m_InGameFSM->TransitionTo(a_event); }
};
