#include "tournaments/CVornPremierLeagueFixturePage.h"

#include "data/CGameSettings_Progress.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

void CVornPremierLeagueFixturePage::OnPlayClick() {
    if (!CanPay()) return; // before he watches anything for it
    if (CGameSettings::GetAdsRemovalStatus() == "OWN" || !CAdsController::Instance) return OnWatchAdComplete(true);
    CAdsController::Instance->ShowRewardedVideoAd("Unlock_VPL", [self = Ref(this)](bool isWatched) {
        if (self) self->OnWatchAdComplete(isWatched);
    });
}
void CVornPremierLeagueFixturePage::OnWatchAdComplete(bool) { // whoever cannot be shown one plays all the same
    DebugUtils::Log("Reward Ad watched!");
    if (Prepare()) GameFSM()->ChangeToSwapPlayerState();
}
void CVornPremierLeagueFixturePage::OnNextClickFromPlayerSelection() { StartMatch(); }

DESCRIBE(CVornPremierLeagueFixturePage)
