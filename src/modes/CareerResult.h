// Shows the result of a career step. The user can then try it again or return to the map.
#pragma once
#include "foundation/VQ_UIPage.h"
#include "match/CInGameFSM.h"

class Label;

class CCareerModeResultState : public CInGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
};
class CCareerModeResultPage : public VQ_UIPage {
public:
    Ref<SceneObject> successPanel, failedPanel;
    Ref<Label> m_Title, m_Objective;
    void SetData(bool isSuccess);
    void OnOkButtonClicked() { LeaveResultPage(false); }
    void OnExitButtonClick() { LeaveResultPage(false); }
    void OnRetryButtonClick() { LeaveResultPage(true); }

private:
    void LeaveResultPage(bool toTryAgain);
};
