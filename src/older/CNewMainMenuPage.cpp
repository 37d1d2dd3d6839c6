#include "older/CNewMainMenuPage.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "platform/core/Describe.h"
#include "presentation/CGameSoundManager.h"

void CNewMainMenuPage::OnClickQuickMatch() {
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(CSFX::Type::old_button_over_effect);
    CGameFSM::S_FSM->QuickMatchODIButonPressed();
}
void CNewMainMenuPage::OnLiveScenario() { SetCurrentMode(CGameFSM::EGameMode::LiveScenario); }

DESCRIBE(CNewMainMenuPage, m_PageId)
DESCRIBE_ACTIONS(CNewMainMenuPage, OnClickQuickMatch, OnLiveScenario)
