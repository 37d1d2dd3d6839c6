#pragma once

class CGameFSM;
class CGameModuleHandler;

class CState : public Behaviour {
public:
    std::string m_stateName = "State";
    virtual std::string ToString() const { return "State"; }
    virtual void Init() {}
    virtual void OnEnter() {}
    virtual void GameUpdate(float a_fDeltaTime) {}
    virtual void LateGameUpdate(float a_fDeltaTime) {}
    virtual void FixGameUpdate(float a_fDeltaTime) {}
    virtual void OnExit() {}
    Ref<CGameFSM> GameFSM() const;                     // the state machine of the whole program; may be null
    Ref<CGameModuleHandler> GameModuleHandler() const; // the object that connects the parts of a match; may be null
};
