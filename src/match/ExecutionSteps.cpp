#include "match/ExecutionSteps.h"
#include "data/CGameSettings_CutScenes.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/UmpireSignals.h"

void UmpireAnimationStep::ExecuteStep() {
    const auto hub = CGameModuleHandler::Instance();
    const auto umpires = hub->UmpireModuleHandler();
    // the third umpire's decision is awaited even if the camera does not turn to the umpire
    const bool isDecision = a_StateEvents == CUmpireState_StateEvents::ThirdUmpire;
    // the umpire signals outside the picture, so the next step need not wait for the end of the animation
    if (!CGameSettings::m_SwitchCameraToUmpire && !isDecision) {
        umpires->ChangeState(a_StateEvents);
        if (aCallBack) aCallBack(a_StateEvents);
        return;
    }
    umpires->ChangeState(a_StateEvents, aCallBack);
    if (CGameSettings::m_SwitchCameraToUmpire && hub->CameraModuleHandler()) hub->CameraModuleHandler()->SetCameraForUmpire();
}

void EventPopupStep::ExecuteStep() {
    const auto pages = VQ_UIManager::Instance();
    pages->HideAllpages();
    const auto popups = pages->GetPage<CNewIngameEventPopups>(VQ_UIPage_EUIPageId::INGAME_EVENT_POPUPS_PAGE);
    if (!popups) { // without the page nothing would report the end of this step
        if (a_OnVFXCompletedCallBack) a_OnVFXCompletedCallBack(a_PopupToShow);
        if (a_OnNextStepExecuteCallBack) a_OnNextStepExecuteCallBack(a_PopupToShow);
        return;
    }
    popups->InitializeEventPopUp(a_PopupToShow, a_OnVFXCompletedCallBack, a_OnNextStepExecuteCallBack);
    popups->ShowPage();
}

Routine ExecuteSteps(ExecutionSteps steps, int& left) {
    const int count = left = static_cast<int>(steps.size());
    bool waitsOneFrame = false;
    for (int i = 0; i < count; ++i) {
        steps[i]->ExecuteStep();
        waitsOneFrame |= steps[i]->m_delayEndByOneFrame;
        if (steps[i]->m_startNextStepToo) continue;
        co_await Until([&left, remaining = count - i] { return left < remaining; });
        if (std::exchange(waitsOneFrame, false)) co_await NextFrame();
    }
}
