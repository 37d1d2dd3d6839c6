#include "match_screens/CNewPauseButtonPage.h"
#include "match/GameplayManager.h"
#include "platform/core/Describe.h"
#include "presentation/CGameSoundManager.h"

void CNewPauseButtonPage::OnPauseButtonClicked() {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->SetAudioMute(true);
    if (GameplayManager::Instance()) GameplayManager::Instance()->OnPauseButtonClicked();
}

DESCRIBE(CNewPauseButtonPage, m_PageId)
DESCRIBE_ACTIONS(CNewPauseButtonPage, OnPauseButtonClicked)
