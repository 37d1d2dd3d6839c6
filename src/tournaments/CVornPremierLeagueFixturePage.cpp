#include "tournaments/CVornPremierLeagueFixturePage.h"

#include "data/CGameSettings_Progress.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

void CVornPremierLeagueFixturePage::OnPlayClick() {
    if (!CanPayEntryFeeOrWarn()) return; // checked first, so that nobody watches an advert for a match that is too expensive
    if (CGameSettings::GetAdsRemovalStatus() == "OWN" || !CAdsController::Instance) return OnWatchAdComplete(true);
    CAdsController::Instance->ShowRewardedVideoAd("Unlock_VPL", [self = Ref(this)](bool isWatched) {
        if (self) self->OnWatchAdComplete(isWatched);
    });
}
// The match starts even if no advert could be shown.
void CVornPremierLeagueFixturePage::OnWatchAdComplete(bool) {
    DebugUtils::Log("Reward Ad watched!");
    if (LoadTeams()) GameFSM()->ChangeToSwapPlayerState();
}
void CVornPremierLeagueFixturePage::OnNextClickFromPlayerSelection() { StartMatch(); }

DESCRIBE(CVornPremierLeagueFixturePage)
