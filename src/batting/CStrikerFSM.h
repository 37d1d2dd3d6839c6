#pragma once
#include "batting/CBatsmanFSM.h"

class CStrikerFSM : public CBatsmanFSM {
public:
    static Ref<CStrikerFSM> Instance;

protected:
    void Awake() override { Instance = this; }
};

class CStrikerState : public CBatsmanState {
public:
    void Initialize() override { CStrikerFSM::Instance->AddState(this); }
};

class CStrikerNone : public CStrikerState { // between two balls
public:
    void Initialize() override;
    void OnEnter() override;
};
