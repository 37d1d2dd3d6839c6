/*
 * Turns two team ids and a number of overs into a started career match, after unloading the
 * stadium scene.
 */
#include "modes/CCareerModeCompleteMatch.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/MatchSetUp.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "platform/core/Describe.h"
#include "presentation/MenuSounds.h"

void CCareerModeCompleteMatch::SetupCompleteMatch(int userTeamId, int opponentTeamId, const COvers& overs) {
    DebugUtils::Log(">>> User has selected " + std::to_string(userTeamId));
    MenuSounds::PlayClick();
    CSceneLoadingHandler::Instance()->UnloadStadiumScene();
    MatchSetUp match;
    match.Mode = CGameFSM_EGameMode::CareerModeCompleteMatch;
    match.UserTeamId = userTeamId;
    match.OpponentTeamId = opponentTeamId;
    match.Overs = overs;
    // The set-up must be filled in completely before `StartMatch`, because nothing is added to it
    // afterwards.
    match.SetDefaultPitchAndTime();
    match.StartMatch();
}

DESCRIBE(CCareerModeCompleteMatch)
