#include "menus/BattingViewChoice.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "flow/ModePlan.h"
#include "match/CGameModuleHandler.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"

static constexpr const char* Kept = "PlayerHasSwitchedInGameCamera";

void BattingViewChoice::OnEnable() {
    const bool isFromBowlersEnd = Preferences::Get(Kept, 1) == 1;
    if (m_BowlersEnd) m_BowlersEnd->SetSilently(isFromBowlersEnd);
    if (m_BehindBatsman) m_BehindBatsman->SetSilently(!isFromBowlersEnd);
}
void BattingViewChoice::OnBowlersEndChosen(bool isOn) {
    if (isOn) Choose(true);
}
void BattingViewChoice::OnBehindBatsmanChosen(bool isOn) {
    if (isOn) Choose(false);
}
void BattingViewChoice::Choose(bool isFromBowlersEnd) {
    Preferences::Set(Kept, isFromBowlersEnd ? 1 : 0);
    const auto game = CGameFSM::S_FSM;
    if (!game || !game->PauseGame || Playing().IsPractice) return; // practice modes have a camera of their own
    game->SetIsInGameCameraSwitched();
    const auto hub = CGameModuleHandler::Instance();
    if (const auto cameras = hub ? hub->CameraModuleHandler() : Ref<CCameraModuleHandler>()) cameras->SetCamera();
}

DESCRIBE(BattingViewChoice, m_BowlersEnd, m_BehindBatsman)
DESCRIBE_ACTIONS(BattingViewChoice, OnBowlersEndChosen, OnBehindBatsmanChosen)
