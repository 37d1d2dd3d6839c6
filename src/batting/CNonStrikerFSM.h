#pragma once
#include "batting/CBatsmanFSM.h"

class CNonStrikerFSM : public CBatsmanFSM {
public:
    static Ref<CNonStrikerFSM> Instance;

protected:
    void Awake() override { Instance = this; }
};

class CNonStrikerState : public CBatsmanState {
public:
    void Initialize() override { CNonStrikerFSM::Instance->AddState(this); }
};

class CNonStrikerNone : public CNonStrikerState { // between two balls
public:
    void Initialize() override;
    void OnEnter() override;
};
