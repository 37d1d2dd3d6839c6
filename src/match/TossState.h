#pragma once
#include "flow/CGameState.h"

class CTossState : public CGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};

class CToss : public Behaviour { // creates the characters who perform the toss
public:
    Ref<SceneObject> m_Template, m_TossObject;

protected:
    void Start() override;
    void OnDestroy() override;
};
class TossSceneController : public Behaviour {}; // marks the scene object that holds the characters of the toss
