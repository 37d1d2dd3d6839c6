#pragma once
#include "match/CBaseModuleHandler.h"
#include "match/CInGameFSM.h"

class CStadiumControl;

class CInGameModuleHandler : public CBaseModuleHandler {
public:
    Ref<CInGameFSM> m_InGameFSM;
    Ref<CStadiumControl> m_stadium; // of the stadium scene, while one is loaded

    void Initialize() override { m_eModuleHandler = EModuleHandler::InGameModule; }
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void RevokeAllInvokes() override;
    void RotateStadium(); // after every over
    void ChangeStateTo(CInGameState_StateEvents a_event) { m_InGameFSM->TransitionTo(a_event); }
};
