// The first match is skipped or over.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::skipTutorial() { NOT_BUILT(); }
void CGameModuleHandler::NavigateToMainmenuAfterskipTutorial() { NOT_BUILT(); }
void CGameModuleHandler::NavigateToMainmenuAfterCompletingTutorial() { NOT_BUILT(); }
void CGameModuleHandler::DisplayWelcomePopUp() { NOT_BUILT(); }
