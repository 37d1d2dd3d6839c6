#include "match_screens/CNewPauseButtonPage.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/GameplayManager.h"
#include "platform/core/Describe.h"
#include "presentation/CGameSoundManager.h"

void CNewPauseButtonPage::OnPauseButtonClicked() {
    const auto sounds = CGameSoundManager::Instance;
    if (sounds) sounds->SetAudioMute(true);
    if (GameplayManager::Instance()) GameplayManager::Instance()->OnPauseButtonClicked();
    const auto menu = VQ_UIManager::Instance()->GetPagebyID(VQ_UIPage_EUIPageId::PAUSE_PAGE);
    if (sounds && !(menu && menu->Active)) sounds->SetAudioMute(false); // not now: there is no RESUME that would do it
}

DESCRIBE(CNewPauseButtonPage, m_PageId)
DESCRIBE_ACTIONS(CNewPauseButtonPage, OnPauseButtonClicked)
