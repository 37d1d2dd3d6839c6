#pragma once
#include "foundation/CGameManager.h"
#include "modes/FTUEEnums.h"

class VQ_UIPage;

// Stores how far a new user has come in the introduction (FTUE: first-time user experience). Its hints are switched off, because
// the tutorial match has replaced them.
class CFTUEManager : public QB::CQBGameManager {
public:
    using eFTUEStatus = CFTUEManager_eFTUEStatus;
    using eFTUEState = CFTUEManager_eFTUEState;
    using eFTUEStateStatus = CFTUEManager_eFTUEStateStatus;

    eFTUEStatus m_Status{};
    eFTUEState m_State{};
    eFTUEStateStatus m_StateStatus{};

    void SetFTUEStart();
    void CheckFTUEStatus(); // moves on to the next stage of the introduction
    void CompleteFTUE();    // moves to the end of the current stage
    void EventRaiseForShow();
    void EventRaiseForRemoval() { m_StateStatus = eFTUEStateStatus::Complete; }
    void OnFTUECreated(VQ_UIPage&) { EventRaiseForShow(); }
    void SkipFTUESteps(int count);
    bool TestConditions(eFTUEStatus, eFTUEState, eFTUEStateStatus) const { return false; }

    eFTUEStatus GetStatus() const { return m_Status; }
    eFTUEState GetState() const { return m_State; }
    eFTUEStateStatus GetStateStatus() const { return m_StateStatus; }
    void SetStatus(eFTUEStatus status) { m_Status = status; }
    void SetState(eFTUEState state) { m_State = state; }
    void SetStateStatus(eFTUEStateStatus status) { m_StateStatus = status; }
    void Set(eFTUEStatus status, eFTUEState state, eFTUEStateStatus stateStatus);
};
