#pragma once
#include "batting/CBatsmanFSM.h"

class CNonStrikerState;

class CNonStrikerFSM : public CBatsmanFSM {
public:
    static Ref<CNonStrikerFSM> Instance;
    Ref<CBatsman> NonStriker() const;
    Ref<CNonStrikerState> CurrentState() const;

protected:
    void Awake() override { Instance = this; }
};

class CNonStrikerState : public CBatsmanState {
public:
    static constexpr bool IsStriker = false;
    CNonStrikerState();
    void Initialize() override { CNonStrikerFSM::Instance->AddState(this); }
    Ref<CNonStrikerFSM> m_NonStrikerFSM() const { return CNonStrikerFSM::Instance; }
    Ref<CBatsman> NonStriker() const;
    Ref<CBatsman> Batsman() const override { return NonStriker(); }
};
