#pragma once
#include "batting/CBatsmanFSM.h"

class CStrikerState;

class CStrikerFSM : public CBatsmanFSM {
public:
    static Ref<CStrikerFSM> Instance;
    Ref<CBatsman> Striker() const;
    Ref<CStrikerState> CurrentState() const;

protected:
    void Awake() override { Instance = this; }
};

class CStrikerState : public CBatsmanState {
public:
    static constexpr bool IsStriker = true;
    CStrikerState();
    void Initialize() override { CStrikerFSM::Instance->AddState(this); }
    Ref<CStrikerFSM> m_StrikerFSM() const { return CStrikerFSM::Instance; }
    Ref<CBatsman> Striker() const;
    Ref<CBatsman> Batsman() const override { return Striker(); }
};
