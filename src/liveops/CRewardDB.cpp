#include "liveops/CRewardDB.h"

#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/rendering/Rendering.h"

void CRewardDB::OnOkClick() {
    if (CGameSettings::m_UsePlayerUpgradeSystem) {
        VQ_UIManager::Instance()->HidePage(m_PageId);
        return CGameFSM::S_FSM->TransitionTo(CGameState_StateEvents::REWARD_POPUP_STATE);
    }
    LeaveMatch([] { CGameFSM::S_FSM->ChangeStateToCareerMode(); });
}

void CRewardDB::LeaveMatch(std::function<void()> next) {
    CGameSettings::careerMatchPlay = true;
    const auto game = CGameFSM::S_FSM;
    for (const auto page : {EUIPageId::CAREERMODE_REWARD_DB, EUIPageId::Loading_PAGE}) VQ_UIManager::Instance()->HidePage(page);
    game->ScoreClickSkipCallback();
    Delay(&game->Object(), 0.5f, [next = std::move(next)] { // this page may be gone by then
        if (const auto camera = Camera::Main()) camera->Object().SetActive(false);
        CSceneLoadingHandler::Instance()->UnloadStadiumScene();
        next();
    });
}

DESCRIBE(CRewardDB)
DESCRIBE_ACTIONS(CRewardDB, OnOkClick)
