/*
 * Removes the loading scene as soon as the map page of the batting series has loaded, and
 * registers its page state.
 */
#include "tournaments/COnlyBatsCountrySettings.h"

#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/VQ_UIPage.h"
#include "platform/core/Describe.h"

void COnlyBattingTournamentMapState::OnPageLoaded(Ref<VQ_UIPage>) { CSceneLoadingHandler::Instance()->DeletionOfLoadingScene(); }

DESCRIBE_PAGE_STATE(COnlyBattingTournamentMapState, ONLY_BATTING_TOURNAMENT_MAP_STATE)
