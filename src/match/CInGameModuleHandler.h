#pragma once
#include "match/CBaseModuleHandler.h"
#include "match/CInGameFSM.h"

class CBeforeResetForNextBall;
class CStadiumControl;

class CInGameModuleHandler : public CBaseModuleHandler { // runs the in-match states
public:
    Ref<CInGameFSM> m_InGameFSM;
    Ref<CBeforeResetForNextBall> m_BeforeResetForNextBallstate; // as soon as it has been entered
    Ref<CBeforeResetForNextBall> BeforeResetForNextBallstate() const { return m_BeforeResetForNextBallstate; }
    Ref<CStadiumControl> m_stadium; // of the stadium scene, while one is loaded

    void Initialize() override { m_eModuleHandler = EModuleHandler::InGameModule; }
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void RevokeAllInvokes() override;
    void OverComplete() { RotateStadium(); }
    void RotateStadium(); // after every over
    void ChangeStateTo(CInGameState_StateEvents a_event) { m_InGameFSM->TransitionTo(a_event); }
};
