#pragma once

class CGameFSM;
class CGameModuleHandler;

// The base of every state. Each family of states belongs to one machine.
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
    Ref<CGameFSM> GameFSM() const;                     // the top-level machine
    Ref<CGameModuleHandler> GameModuleHandler() const; // the in-match hub; both may be missing
};
