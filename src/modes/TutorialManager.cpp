#include "modes/TutorialManager.h"
#include "platform/core/Log.h"

void TutorialManager::StartTutorial() { NOT_BUILT(); }
void TutorialManager::OnTutoriaStepComplete() { NOT_BUILT(); }
