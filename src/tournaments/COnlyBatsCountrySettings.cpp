#include "tournaments/COnlyBatsCountrySettings.h"

#include "flow/CSceneLoadingHandler.h"
#include "foundation/VQ_UIPage.h"
#include "platform/core/Describe.h"

void COnlyBattingTournamentMapState::OnPageLoaded(Ref<VQ_UIPage>) { CSceneLoadingHandler::Instance()->DeletionOfLoadingScene(); }

DESCRIBE(COnlyBattingTournamentMapState)
