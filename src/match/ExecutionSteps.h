// The steps that present the outcome of a ball: pauses, umpires' signals and banners. Each step reports when it is over, and then
// the next one begins.
#pragma once
#include "match_screens/CNewIngameEventPopups.h"
#include "officials/CUmpireModuleHandler.h"

class BaseExecutionStep {
public:
    bool m_startNextStepToo = false;   // the next step does not wait for this one
    bool m_delayEndByOneFrame = false; // one more frame passes after this step
    virtual ~BaseExecutionStep() = default;
    virtual void ExecuteStep() {}
};
using ExecutionSteps = std::vector<std::shared_ptr<BaseExecutionStep>>;
// Runs the steps one after the other. `left` is the number of unfinished steps: every step must reduce it by 1 when it ends, and
// the caller must keep the variable alive.
Routine ExecuteSteps(ExecutionSteps steps, int& left);

class DelayStep : public BaseExecutionStep {
public:
    using CoroutineStarter = std::function<void(float)>;
    float m_Delay;
    CoroutineStarter FunctionStarter;
    DelayStep(float delay, CoroutineStarter starter) : m_Delay(delay), FunctionStarter(std::move(starter)) {}
    void ExecuteStep() override { FunctionStarter(m_Delay); }
};

class UmpireAnimationStep : public BaseExecutionStep {
public:
    using Completed = CUmpireModuleHandler::UmpireAnimationForStateCompleted;
    CUmpireState_StateEvents a_StateEvents;
    Completed aCallBack;
    UmpireAnimationStep(CUmpireState_StateEvents signal, Completed completed)
        : a_StateEvents(signal), aCallBack(std::move(completed)) {}
    void ExecuteStep() override;
};

class EventPopupStep : public BaseExecutionStep {
public:
    using Popup = CNewIngameEventPopups_eInGamePopUp;
    using Completed = CNewIngameEventPopups::IngamePopupDelegate;
    Popup a_PopupToShow;
    Completed a_OnVFXCompletedCallBack, a_OnNextStepExecuteCallBack;
    EventPopupStep(Popup popup, Completed over, Completed next)
        : a_PopupToShow(popup), a_OnVFXCompletedCallBack(std::move(over)), a_OnNextStepExecuteCallBack(std::move(next)) {}
    void ExecuteStep() override;
};
