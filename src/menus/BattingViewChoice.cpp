/*
 * Lets the user pick the batting camera with two toggles and stores the choice in the preferences.
 * During a match the new view is also applied at once.
 */
#include "menus/BattingViewChoice.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"

static constexpr const char* BowlersEndViewKey = "PlayerHasSwitchedInGameCamera";

void BattingViewChoice::OnEnable() {
    // Without a stored choice the bowler's end counts as chosen.
    const bool isFromBowlersEnd = Preferences::Get(BowlersEndViewKey, 1) == 1;
    // Set silently, because showing the stored state must not run the handlers that save and apply
    // a choice.
    if (m_BowlersEnd) m_BowlersEnd->SetSilently(isFromBowlersEnd);
    if (m_BehindBatsman) m_BehindBatsman->SetSilently(!isFromBowlersEnd);
}
void BattingViewChoice::OnBowlersEndChosen(bool isOn) {
    // Being switched off is ignored; the toggle that goes on does the saving.
    if (isOn) ApplyBattingCamera(true);
}
void BattingViewChoice::OnBehindBatsmanChosen(bool isOn) {
    if (isOn) ApplyBattingCamera(false);
}
void BattingViewChoice::ApplyBattingCamera(bool isFromBowlersEnd) {
    // Saved before the checks below, so a choice made outside a match is kept too.
    Preferences::Set(BowlersEndViewKey, isFromBowlersEnd ? 1 : 0);
    const auto game = CGameFSM::S_FSM;
    if (!game || !game->PauseGame || CurrentMode().IsPractice) return; // practice in the nets has its own camera
    game->SetIsInGameCameraSwitched();
    const auto hub = CGameModuleHandler::Instance();
    if (const auto cameras = hub ? hub->CameraModuleHandler() : Ref<CCameraModuleHandler>()) cameras->ShowChosenView();
}

DESCRIBE(BattingViewChoice, m_BowlersEnd, m_BehindBatsman)
DESCRIBE_ACTIONS(BattingViewChoice, OnBowlersEndChosen, OnBehindBatsmanChosen)
