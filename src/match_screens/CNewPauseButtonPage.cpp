#include "match_screens/CNewPauseButtonPage.h"
#include "foundation/EUIPageId.h"
#include "match/GameplayManager.h"
#include "platform/core/Describe.h"

void CNewPauseButtonPage::OnPauseButtonClicked() {
    if (GameplayManager::Instance()) GameplayManager::Instance()->OnPauseButtonClicked();
}

DESCRIBE(CNewPauseButtonPage, m_PageId)
DESCRIBE_ACTIONS(CNewPauseButtonPage, OnPauseButtonClicked)
