#include "batting/CNewRunningControlPage.h"
#include "platform/core/Describe.h"

void CNewRunningControlPage::SetRunButton(bool) { NOT_BUILT(); }
void CNewRunningControlPage::SetCancelButton(bool) { NOT_BUILT(); }
void CNewRunningControlPage::SetDiveButton(bool) { NOT_BUILT(); }
void CNewRunningControlPage::DisableActionButtons() { NOT_BUILT(); }
void CNewRunningControlPage::SetRunButtonForTutorial(bool) { NOT_BUILT(); }
void CNewRunningControlPage::SetCancelButtonForTutorial(bool) { NOT_BUILT(); }
void CNewRunningControlPage::SetCurrentBatsmanPosition() { NOT_BUILT(); }
void CNewRunningControlPage::UpdateRunningBetweenWicketsHUD() { NOT_BUILT(); }
void CNewRunningControlPage::OnRunButtonClick() { NOT_BUILT(); }
void CNewRunningControlPage::OnCancelRunButtonClick() { NOT_BUILT(); }
void CNewRunningControlPage::OnDiveButtonClick() { NOT_BUILT(); }
void CNewRunningControlPage::Init() { VQ_UIPage::Init(); }
void CNewRunningControlPage::DeInit() { VQ_UIPage::DeInit(); }
void CNewRunningControlPage::Update() {}
void CNewRunningControlPage::FixedUpdate() {}

DESCRIBE(CNewRunningControlPage)
